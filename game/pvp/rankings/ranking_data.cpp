/*
 * Shows one page of a chart as plain rows, with buttons to get in touch with the chosen player. A
 * tab asks for its chart, and ShowPage rebuilds the list from the answer. A tap on a row travels
 * from OnClick to the panel's Select, which reads the place off the row. Places count from 1; at 0
 * nobody is chosen and the buttons are hidden, because their handlers index the list by the place.
 */
#include "pvp/rankings/ranking_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

void RankData::init(const Ref<Node>& target)
{
    mtarget = target;
}

void RankData::show(int32_t itsPlace, const RankedPlayer& ranked)
{
    place = itsPlace;
    rankOrder->setText(std::to_string(place));
    playerName->setText(StringHelper::GetShortName(ranked.player.name));
    playerClasses->setText(Global::GetJobString(ranked.player.portrait.job));
    level->setText(Global::GetTotalLevelString(ranked.player.level));
}

void RankData::Select()
{
    BG1->setActive(true);
}

void RankData::UnSelect()
{
    BG1->setActive(false);
}

void RankData::OnClick()
{
    if (mtarget)
        mtarget->send("Select", node());
}

void RankingData::onCreate()
{
    OperatePanel->setActive(false);
    listen(InterMsg::InterProtocol::cResGetChartInfo, &RankingData::ShowPage);
}

void RankingData::onStart()
{
    ask(QYRANK);
}

void RankingData::RankingName_Click(const Ref<Node>& tab)
{
    // The node's name is the chart's number as text: the tab "102" asks for chart 102. The marking
    // in ask compares the same text.
    ask(BQUtil::ParseInt(tab->name()));
}

void RankingData::ask(int32_t type)
{
    // Stored before the request, because ShowPage compares the client's chart type with it and
    // drops the page if they differ, as after a quick change of tabs.
    chart = type;
    for (const Ref<Sprite>& tab : tabs)
        markTab(tab, tab->node()->name() == std::to_string(chart));
    rows_sv->resetPosition();
    Global::mInterClient->GetChartInfo(chart, 0);
}

void RankingData::ShowPage(const List<ValueMap>& page)
{
    if (Global::mInterClient->mChartType != chart)
        return;
    players.clear();
    for (const ValueMap& row : page)
        players.push_back(RankedPlayer::of(row));
    const auto rows = showRows(grid, rankPref, int32_t(players.size()));
    for (int32_t i = 0; i < rows.size(); ++i) {
        // Without this target a tap on the row would do nothing, as OnClick checks for it.
        rows[i]->init(node());
        rows[i]->show(i + 1, players[size_t(i)]);
    }
    MyPoint->setText(Ranking3DUtil::ownPlaceText("Rank3DPanel_selfRankTips"));
    // The old place may now belong to someone else, so a new page always starts without a choice.
    choose(0);
}

void RankingData::Select(const Ref<Node>& row)
{
    choose(row->component<RankData>()->place);
}

void RankingData::choose(int32_t place)
{
    chosenPlace = place;
    const auto rows = shownRows<RankData>(grid);
    // Visits all shown rows, so the earlier choice is unmarked as well. Place 0 matches no row and
    // clears the marks.
    for (int32_t i = 0; i < rows.size(); ++i)
        i + 1 == place ? rows[i]->Select() : rows[i]->UnSelect();
    // The test for place > 0 has to come first, since size_t(0) - 1 wraps around to a huge index.
    // For the hero himself the buttons stay hidden.
    OperatePanel->setActive(place > 0 && !players[size_t(place) - 1].player.isHero());
}

void RankingData::PrivateChat()
{
    // Needs a chosen place. At place 0 the index wraps around, and at() throws instead of reading
    // outside the list.
    players.at(size_t(chosenPlace) - 1).player.openPrivateChat();
}

// The button can't call AddFriend itself: the tapped node would be taken for a name.
void RankingData::ClickAddFriend()
{
    AddFriend();
}

void RankingData::AddFriend()
{
    MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, players.at(size_t(chosenPlace) - 1).player.role,
                         true);
}

void RankingData::AddFriend(const Text& name)
{
    MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, name);
}

void RankingData::Close()
{
    UIManager::Close("rankingpanel");
}
