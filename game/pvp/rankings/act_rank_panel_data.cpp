/*
 * Shows one chart, which arrives in two pages. Init stores the chart's type, sets the heading and
 * asks for page 0. ShowPage gathers the rows, asks for page 1 after page 0, and draws what has
 * come so far. Each row keeps its player, so that a tap can open the card.
 */
#include "pvp/rankings/act_rank_panel_data.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/list.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterProtocol;

static const char* headingOf(int32_t chart)
{
    switch (chart) {
    case 100: return "R_DD_4";
    case 107: return "p_10189";
    case 110: return "p_10190";
    case 111: return "p_10192";
    case 115: return "A_R_P_D_11384";
    default: return nullptr;
    }
}

void ActRankPanelData::onCreate()
{
    listen(InterProtocol::cResGetChartInfo, &ActRankPanelData::ShowPage);
}

void ActRankPanelData::Init(const Value& param)
{
    chart = numberIn(param);
    // A chart without a heading here leaves the label as it is.
    if (const char* heading = headingOf(chart))
        fightingname_lbl->setText(Global::GetTip(heading));
    Global::mInterClient->GetChartInfo(chart, 0);
}

void ActRankPanelData::ShowPage(const List<ValueMap>& page)
{
    constexpr int32_t lastPage = 1;
    // An empty page or one of another chart is ignored, and no further page is requested. The
    // first row speaks for the whole page.
    if (page.empty() || page[0].at("DDType") != Value(chart))
        return;
    const auto number = page[0].at("DDPage").to<int32_t>();
    // Page 0 replaces the old rows and page 1 is added to them. The clone keeps those additions
    // out of the message's own list.
    if (number == 0)
        rows = page.clone();
    else
        for (const ValueMap& row : page)
            rows.add(row);
    if (number < lastPage)
        Global::mInterClient->GetChartInfo(chart, number + 1);

    sprite_headIconBg_spr->setSpriteName(Global::GetSelfHeadIconBgName());
    sprite_headIcon_spr->setSpriteName(Global::GetSelfHeadIconName(false));
    label_myRank_lbl->setText(Ranking3DUtil::ownPlaceText("F_Z_S_P_3"));
    showRows(grid_grid, ActRanktiao, rows,
             [this](ActRanktiaoData& row, const ValueMap& ranked, int32_t index) {
                 // The index counts from 0, the place from 1.
                 row.SetInfo(chart, index + 1, RankedPlayer::of(ranked));
             });
}

void ActRankPanelData::CloseRankPanel()
{
    UIManager::Close("actrankpanel");
}

void ActRanktiaoData::SetInfo(int32_t chart, int32_t place, const RankedPlayer& ranked)
{
    player = ranked.player;
    bgcolor_spr->setSpriteName(place % 2 == 0 ? "btn_bkdi2" : "btn_bkdi1");
    Ranking3DUtil::showPlace(place, top3_spr, label_toprank_lbl);
    showPerson({s_headIcon_spr, s_headIconBg_spr, juesename_lbl}, player);
    // Chart 100 shows the text made from the player's level, the others the plain value.
    label_fighting_lbl->setText(
        ranked.text(chart == Chart::Level ? Chart::Levels : Chart::Number, place));
}

void ActRanktiaoData::ClickT()
{
    player.openCard();
}
