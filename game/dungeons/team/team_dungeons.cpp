/*
 * Lists the team dungeons of the table and adds the entries, prices and passes that the server
 * reports. Ask requests them, takeDungeons joins both by place, fills the rows and decides which
 * one is selected, and ItemSelectClick brings counts, rewards and arrows in line with it. A click
 * or an arrow sets hasChosen, and from then on new answers keep the player's selection until Init
 * clears the flag.
 */
#include "dungeons/team/team_dungeons.h"

#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "guides/guide_to.h"
#include "messages/Zdfb.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/zdfb_configDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;

static bool isHighEnoughFor(const zdfb_configDB& dungeon)
{
    return world::self()->mLevel >= dungeon._need_level;
}

void ZuDuiItemData::GetData(const Ref<zdfb_configDB>& row, const Ref<ZuDuiPanelData>&, int32_t)
{
    constexpr bool onDark = true;
    data = row;
    const bool isHighEnough = isHighEnoughFor(*row);
    // The colour is added only if the level is too low; otherwise the label keeps its own.
    needlevel_lbl->setText(
        (isHighEnough ? "" : ColorFormatHelper::GetEnoughColorHex(false, onDark)) +
        Global::GetTotalLevelString(row->_need_level, true));
    LevelTip->setActive(!isHighEnough);
    mName->setText(row->_name);
    mPower->setText(std::to_string(row->_recommend_power));
    if (!row->_pic.empty())
        UITextureManager::Instance().show(bg_tex, AssetsManager::data_CommonTexPath + row->_pic);
}

void ZuDuiItemData::BuyPanel()
{
    constexpr int32_t buy = 300, enter = 400;
    const auto choose = [this](int32_t request) -> Callback<> {
        // The id is copied when the offer is made, so the answer concerns that dungeon even if the
        // row has been filled with another since. Request 400 is the one that TeamPage::enter
        // sends as well.
        return {this, [request, dungeon = std::to_string(data->_id)] {
                    Global::mInterClient->LuaMsg("zdfb", request, dungeon);
                }};
    };
    const auto offer =
        ask(Global::GetTip("TIP_ANCIENTBLOOD_BUYTIMES", mfreetime, mheaptime, mPrice),
            choose(enter), choose(buy));
    offer->LButtonFont = Global::GetTip("Z_D_I_D_11656");
    offer->RButtonFont = Global::GetTip("Z_D_I_D_11657");
}

void ZuDuiPanelData::onCreate()
{
    listen(teamWindow, 1, &ZuDuiPanelData::takeDungeons);
    listen(teamWindow, 4, &ZuDuiPanelData::takeLack);
    // The level decides which dungeons are open and which get a red point, so a change asks for
    // everything again.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &ZuDuiPanelData::Ask);
}

void ZuDuiPanelData::onStart()
{
    if (isLedHere(GuideIdentify::GuideExperienceTeamInRight, GuideIdentify::GuidePanelAncientBlood))
        guideTo(GuideIdentify::GuideExperienceTeamInAncientBlood, challengeButton_btn,
                {this, &ZuDuiPanelData::ChallengeButtonClick}, After::Pause);
}

void ZuDuiPanelData::Init(const Value&)
{
    hasChosen = false;
    Ask();
    tip_lbl->setText(Global::GetTip("TIP_TEAM_ANCIENTBLOOD"));
}

void ZuDuiPanelData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("zdfb", 100, ""); });
}

// Shows the dungeons. The lists in the message run in the order of the dungeons' ids.
void ZuDuiPanelData::takeDungeons(const Ref<Zdfb::Teamfuben>& news)
{
    const List<Ref<zdfb_configDB>> dungeons = JsonDB::zdfb_configDBDict.values();
    // The place in this order is the index into the message's lists. Without the sorting, a row
    // could show another dungeon's entries and price.
    dungeons.sort([](const auto& a, const auto& b) { return a->_id < b->_id; });
    const auto hasPassed = [&](int32_t place) {
        // Places outside the list count as not passed, so the caller may ask for place - 1 even at
        // the first row.
        return place >= 0 && place < news->bPass.size() && news->bPass[place];
    };
    assists = news->windowparam.size() > 1 ? news->windowparam[1] : 0;

    Ref<ZuDuiItemData> invited;
    showRows(fuBenParent_grid, mFuBenItem, dungeons,
             [&](ZuDuiItemData& row, const Ref<zdfb_configDB>& dungeon, int32_t place) {
                 const int32_t free = place < news->mFree.size() ? news->mFree[place] : 0;
                 row.mfreetime = free;
                 row.GetData(dungeon, this, place);
                 row.mheaptime = assists;
                 row.mPrice = place < news->mPrice.size() ? news->mPrice[place] : 0;
                 row.itemButton_btn->events().click = {this, [this, chosen = &row] {
                                                           hasChosen = true;
                                                           ItemSelectClick(chosen);
                                                       }};
                 // A dungeon invites if it has entries left, the level suffices, and it or the one
                 // before it has been passed. With passes {true, false, false} and the rest
                 // fulfilled, places 0 and 1 get the red point. The first dungeon gets none until
                 // it has been passed.
                 const bool isInvited = free > 0 && isHighEnoughFor(*dungeon) &&
                                        (hasPassed(place) || hasPassed(place - 1));
                 row.mRedPoint_go->setActive(isInvited);
                 // Later rows overwrite earlier ones, so the last dungeon that invites is the one
                 // to select.
                 if (isInvited)
                     invited = &row;
             });
    if (dungeons.empty())
        return;
    // There is a first row, since an empty table has already returned above.
    if (!invited)
        invited = shownRows<ZuDuiItemData>(fuBenParent_grid)[0];
    // Selecting the same row again refreshes its counts and rewards from the new answer. At the
    // first answer selected is still null and so differs from invited, which leads to the
    // scrolling branch.
    if (hasChosen || invited == selected)  // the list stays where the player has scrolled it
        ItemSelectClick(selected);
    else
        selectInSight(invited);
}

void ZuDuiPanelData::ItemSelectClick(const Ref<ZuDuiItemData>& row)
{
    selected = row;
    showCounts(row->mfreetime, assists);
    showAwards(Global::ParseAwardMsg(row->data->_front_awards));
    const auto rows = shownRows<ZuDuiItemData>(fuBenParent_grid);
    for (const auto& other : rows)
        other->select->setActive(other == row);
    // Each arrow disappears where there is no row further on its side.
    left_btn->setActive(row != rows.front());
    right_btn->setActive(row != rows.back());
}

void ZuDuiPanelData::LeftButtonClick()
{
    selectBeside(-1);
}

void ZuDuiPanelData::RightButtonClick()
{
    selectBeside(1);
}

void ZuDuiPanelData::selectBeside(int32_t step)
{
    const auto rows = shownRows<ZuDuiItemData>(fuBenParent_grid);
    const int32_t place = rows.indexOf(selected) + step;
    // Covers a missing selection and both ends: with four rows, a step of 1 from place 3 gives 4,
    // and nothing happens.
    if (!selected || place < 0 || place >= rows.size())
        return;
    hasChosen = true;
    selectInSight(rows[place]);
}

void ZuDuiPanelData::selectInSight(const Ref<ZuDuiItemData>& row)
{
    // Used where the row may be out of sight, after an arrow or an automatic choice. A click on a
    // row skips the scrolling, as the player already sees it.
    ItemSelectClick(row);
    list_sbar->setValue(Global::GetScrollBarValue(fuBenParent_grid, list_sv, row->node()));
}

void ZuDuiPanelData::TeamButtonClick()
{
    if (selected)
        findTeam(ExperiencePanelLogic::teamCopy, selected->data->_small_type);
}

void ZuDuiPanelData::ChallengeButtonClick()
{
    // The id names the dungeon to enter, while _small_type is the kind of team whose least level
    // is checked first.
    if (selected)
        enter(selected->data->_id, selected->data->_small_type);
}

void ZuDuiPanelData::HelpClick()
{
    constexpr int32_t ofTeamDungeons = 40;
    Global::ShowHelp(ofTeamDungeons);
}
