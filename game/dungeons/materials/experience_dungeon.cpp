/*
 * Runs the page of the experience dungeon: its pages of ten floors, its reward boxes and its
 * sweeps. Every action is a numbered request to the server, and the replies come back through the
 * listeners set in onCreate. A full reply fills the progress, then the boxes, then the pages,
 * which are counted by the boxes. A claim brings a shorter reply that renews only the boxes and
 * the open box panel. The offers for a sweep are worked out from a reply of their own.
 */
#include "dungeons/materials/experience_dungeon.h"

#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "engine/animation/tween.h"
#include "engine/platform/input.h"
#include "guides/guide_to.h"
#include "messages/JingYanFuBen.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/jyfb_configDB.h"
#include "tables/vipfuncDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::ExperiencePanelLogic;

static constexpr int32_t dreamWindow = 29;
static constexpr int32_t floorsOnPage = 10;
static constexpr float pageDistance = 217;

static void askDream(int32_t request, const Text& text = "")
{
    Global::mInterClient->LuaMsg("jyfb", request, text);
}

static Ref<jyfb_configDB> dreamSettings()
{
    // All settings are in the row with id 1. The callers use it without a check, so the table must
    // contain it.
    return JsonDB::Get_jyfb_configDB(1);
}

// Reads the items in a box, such as "4001,2#19011,500": each type with its count.
static Rewards boxContent(const Text& box)
{
    Rewards content;
    for (const auto& [type, count] : TableText::pairs(box, '#', ','))
        content.entries.push_back({type, count});
    return content;
}

// Turns the experience into a whole number. The server sends it as a double, which may be more than
// the count of an item can hold.
static int64_t wholeExperience(double experience)
{
    constexpr double most = INT32_MAX;
    // The bounds are tested before the cast, since casting a double that is too large is
    // undefined. 3000000000 becomes 2147483647, 12.9 becomes 12, and a negative number or NaN
    // becomes 0.
    return experience >= most ? INT32_MAX : experience > 0 ? int64_t(experience) : 0;
}

// Returns the offers for a sweep: the best rate that the player's VIP level gives, and the next two
// rates, which need a higher VIP level.
static Ref<OldSweepParam> sweepOffers(const List<Ref<JingYanFuBen::SaoDang>>& options)
{
    // The list must not be empty, as the best option is read in any case. A list of fewer than
    // four options carries no rates, and then only the free offer is filled.
    constexpr int32_t withRates = 4;
    const int32_t vip = world::self()->mVip;
    int32_t best = 0;
    // The options have to be in ascending order of VIP level, because the search stops at the
    // first one that is too high. With levels 0, 2, 5 and 8 and a player at VIP 3, index 1 is the
    // best, and 5 and 8 are the next offers.
    while (options.size() >= withRates && best + 1 < options.size() &&
           options[best + 1]->nVip <= vip)
        ++best;
    const auto offer = [&](int32_t index) {
        SweepOffer found;
        // Index 0 is the plain sweep, which has no rate and no VIP name. An index past the end
        // leaves these fields at their defaults too.
        if (index > 0 && index < options.size()) {
            found.scale = options[index]->nRate;
            found.tip = Global::GetVipName(options[index]->nVip, false);
            found.needGrey = options[index]->nVip > vip;
        }
        // The index is copied, since the action runs long after this function has returned. The
        // second request follows the sweep, so that the page learns the new state.
        found.action = [index] {
            askDream(400, std::to_string(index));
            askDream(100);
        };
        return found;
    };
    const auto param = make<OldSweepParam>();
    param->award = {{InterMsg::InterItemDef::ITEM_EXP_ID, wholeExperience(options[best]->nExp)}};
    param->free = offer(best);
    if (options.size() >= withRates) {
        param->first = offer(best + 1);
        param->second = offer(best + 2);
    }
    return param;
}

void RewardItemData::show(const FloorReward& reward)
{
    mNum->setText(Global::GetTip("A_P_L_10561") + reward.floor + ExperiencePanelLogic::UNIT_DREAM);
    // A box that isn't earned yet shows neither the sign nor the grey look.
    get_go->setActive(reward.state == Award::ToClaim);
    stateBg_go->setActive(reward.state == Award::Claimed);
    Global::SetGrey(mBaoxiang, reward.state == Award::Claimed);
}

void JingYanItemData::SetData(int32_t page, int32_t, int32_t state)
{
    constexpr int32_t pagesOfPicture = 3, pictures = 3;
    const List<Text> levels = TableText::entries(dreamSettings()->_need_level);
    // Each page takes two entries of the list and the first is its level, so page 3 reads entry 6.
    // A page without an entry needs no level.
    const int32_t needLevel = 2 * page < levels.size() ? BQUtil::ParseInt(levels[2 * page]) : 0;
    // Pages count from 0 and floors from 1: page 2 covers floors 21 to 30.
    const int32_t first = page * floorsOnPage + 1;
    mTitle_lbl->setText(
        fmt::format("{}-{}{}", first, first + floorsOnPage - 1, ExperiencePanelLogic::UNIT_DREAM));
    // Three pages in a row share a picture, and three pictures take turns. Pages 0 to 2 use number
    // 1, pages 3 to 5 number 2, pages 6 to 8 number 3, and page 9 number 1 again.
    UITextureManager::Instance().show(bg_tex, fmt::format("{}img_llmap0{}",
                                                          AssetsManager::data_CommonTexPath,
                                                          page / pagesOfPicture % pictures + 1));
    // The state is that of the box with the same index, so the mark appears once the box is
    // earned, claimed or not.
    mGongGuanIcon_go->setActive(awardOf(state) != Award::NotYet);
    level_go->setActive(world::self()->mLevel < needLevel);
    level_lbl->setText(Global::GetTip("No_enough_level"));
}

void JingYanItemData::ChangeSize(bool isCurrent)
{
    constexpr float aside = 0.9f, seconds = 0.3f;
    Tweens::scale(node(), Vec3(1, 1, 1) * (isCurrent ? 1 : aside), seconds);
}

void JingYanPanelData::onCreate()
{
    listen(dreamWindow, 1, &JingYanPanelData::showInfo);
    listen(dreamWindow, 3, &JingYanPanelData::updateBoxes);
    listen(dreamWindow, 4, &JingYanPanelData::SetSweepPanel);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &JingYanPanelData::askAgain);
    // The VIP level matters for the sweeps, so a change of it asks for the info again just as a
    // new level does.
    listen(InterMsg::InterProtocol::cNotifyVipChange, &JingYanPanelData::askAgain);
    showChallengeTip();
    RewaerdPanel->setActive(false);
}

void JingYanPanelData::onStart()
{
    if (isLedHere(GuideIdentify::GuideExperienceSelf, GuideIdentify::GuidePanelDream))
        guideTo(GuideIdentify::GuideExperienceSelfInDreamChallenge, challenge_btn,
                {this, &JingYanPanelData::ChallengeClick}, After::Pause);
}

void JingYanPanelData::Init(const Value&)
{
    requestEachDay(this, [] { askDream(100); });
}

void JingYanPanelData::askAgain()
{
    repeatRequest(this);
}

void JingYanPanelData::HelpClick()
{
    constexpr int32_t experienceDungeon = 41;
    Global::ShowHelp(experienceDungeon);
}

// Tells the first VIP level that multiplies the rewards.
void JingYanPanelData::showChallengeTip()
{
    // The table gives the multiple in tenths: 15 means 1.5 times, and 10 is the normal reward,
    // which is passed over. The first match wins, so this relies on the table going through the
    // VIP levels upwards.
    constexpr float single = 10;
    for (const auto& vip : JsonDB::vipfuncDBDict)
        if (const float multiple = float(vip.value->_pass_times) / single; multiple > 1)
            return challengeTip_lbl->setText(Global::GetTip(
                "TIP_EXPERIENCE_BUYSCALEENTER", Global::GetVipName(vip.key, false), multiple));
    challengeTip_lbl->setText("");
}

void JingYanPanelData::showInfo(const Ref<JingYanFuBen::Jyfb>& info)
{
    enum { HighestFloor, Unused, SweepsLeft, AllNumbers };
    // Entries 0 and 2 are read below. A reply with fewer than three numbers is dropped as a whole,
    // and the page stays as it was.
    if (info->windowparam.size() < AllNumbers)
        return;
    showProgress({.everCleared = info->windowparam[HighestFloor],
                  .clearedToday = info->nDailyPassFloor,
                  .sweepsLeft = info->windowparam[SweepsLeft]},
                 ExperiencePanelLogic::UNIT_DREAM);
    // In this dungeon, 0 doesn't mean that the player has swept today.
    if (info->windowparam[SweepsLeft] == 0)
        sweepName_lbl->setText(Global::GetTip("J_Y_P_1"));
    highestSectionLabel->setText(Global::GetTip("JingYanPanel_highest_section", allMaxLayer));
    ranking->show(info->rank, ExperiencePanelLogic::UNIT_DREAM);
    // The boxes go first, because showPages makes one page for each of them.
    showBoxes(info->mRecode->recode);
    showPages(info->mRecode->recode);
}

void JingYanPanelData::updateBoxes(const Ref<JingYanFuBen::AwardRecode>& record)
{
    claiming.answered();
    showBoxes(record->recode);
    // An open panel is filled again from the new states, so that its button changes as soon as the
    // reward is claimed.
    if (RewaerdPanel->active())
        ShowTipPanel(openBox);
}

void JingYanPanelData::showBoxes(const List<int32_t>& states)
{
    const List<Text> floors = StringHelper::SplitString(dreamSettings()->_first_award_floor, '|');
    const List<Text> contents = StringHelper::SplitString(dreamSettings()->_awards, '|');
    boxes = {};
    // The two lists belong together by position, and an entry without a partner is left out. A box
    // for which the server sends no state is treated as state 0.
    for (int32_t i = 0; i < std::min(floors.size(), contents.size()); ++i)
        boxes.add({floors[i], boxContent(contents[i]), awardOf(i < states.size() ? states[i] : 0)});
    showRows(mRewardParent, mRewardItem, boxes,
             [this](RewardItemData& row, const FloorReward& reward, int32_t index) {
                 row.show(reward);
                 // The click keeps only the index. ShowTipPanel looks the box up when it is
                 // clicked, and so finds its latest state.
                 row.ground_btn->events().click = {this, [this, index] { ShowTipPanel(index); }};
             });
    // The bar moves to the first box that can be claimed, and stays where it is if there is none.
    for (int32_t i = 0; i < boxes.size(); ++i)
        if (boxes[i].state == Award::ToClaim)
            return rewardScrollBar->setValue(
                Global::GetScrollBarValue(mRewardParent, mRewardList, shownRows(mRewardParent)[i]));
}

// Shows a page of ten floors for each box, beginning with the page that holds the next floor.
void JingYanPanelData::showPages(const List<int32_t>& states)
{
    const auto pages = showRows(mItemParent, mItem, boxes.size());
    for (int32_t i = 0; i < pages.size(); ++i) {
        // Page 2 stands at x = 434, and turnTo moves the parent to -434 to bring it into view.
        pages[i]->node()->setLocalPosition({pageDistance * float(i), 0, 0});
        pages[i]->SetData(i, allMaxLayer, i < states.size() ? states[i] : 0);
    }
    // After 9 floors the next is floor 10, on page 0. After 10 floors it is floor 11, and 10 / 10
    // gives page 1. If the last page is complete, turnTo holds the result in range. A refresh that
    // the page asked for by itself doesn't turn the page.
    turnTo(hasAskedByItself(this) ? mNowPage : allMaxLayer / floorsOnPage);
}

void JingYanPanelData::turnTo(int32_t page)
{
    constexpr float seconds = 0.3f;
    const auto pages = shownRows<JingYanItemData>(mItemParent);
    // The inner max keeps the upper bound at 0 or more when there are no pages, as std::clamp
    // needs bounds in the right order.
    mNowPage = std::clamp(page, 0, std::max(pages.size() - 1, 0));
    // Quick clicks may come while the parent is still sliding. The old movement is stopped, so
    // that two of them don't pull at it.
    Tweens::kill(mItemParent);
    Tweens::moveLocalX(mItemParent, -pageDistance * float(mNowPage), seconds);
    for (int32_t i = 0; i < pages.size(); ++i)
        pages[i]->ChangeSize(i == mNowPage);
    left_btn->setActive(mNowPage > 0);
    right_btn->setActive(mNowPage + 1 < pages.size());
}

void JingYanPanelData::LeftButtonClick()
{
    // The index may become -1 here if the player drags at the first page, and turnTo corrects it.
    turnTo(mNowPage - 1);
}

void JingYanPanelData::RightButtonClick()
{
    turnTo(mNowPage + 1);
}

void JingYanPanelData::On_DragStart()
{
    StartDragPosX = Ui::currentTouch().position.x;
}

void JingYanPanelData::On_DragEnd()
{
    const float x = Ui::currentTouch().position.x;
    // Dragging to the right uncovers the page on the left. The smallest movement is enough, and a
    // touch that ends at the same x turns nothing.
    if (x > StartDragPosX)
        LeftButtonClick();
    else if (x < StartDragPosX)
        RightButtonClick();
}

void JingYanPanelData::ShowTipPanel(int32_t box)
{
    if (box < 0 || box >= boxes.size())
        return CloseTipPanel();
    // ReceiveClick and updateBoxes rely on this index, so it is set only after the range check.
    openBox = box;
    const FloorReward& reward = boxes[box];
    boxTitle_lbl->setText(reward.floor + ExperiencePanelLogic::UNIT_DREAM +
                          Global::GetTip("P_I_D_11350"));
    showRewards(boxItems_grid, reward.content);
    showAward({receive_btn, receiveRedPoint_go, yilingqu_go}, reward.state);
    RewaerdPanel->setActive(true);
    UIManager::ChangeSpecificLayer(RewaerdPanel, UILayerType::Foreground);
    // The list may still be scrolled from the box shown before.
    boxItems_sv->resetPosition();
}

void JingYanPanelData::ReceiveClick()
{
    // The server is told the box by its floor, as written in the table, and not by its index. The
    // slot is released in updateBoxes.
    if (claiming.ask())
        askDream(500, boxes[openBox].floor);
}

void JingYanPanelData::CloseTipPanel()
{
    RewaerdPanel->setActive(false);
}

void JingYanPanelData::GoRecharge()
{
    SystemOpenUtil::OpenPanel(FunctionId::recharge);
}

// The sweep opens at a certain level. If the table names a VIP level as well, either of the two
// will do.
bool JingYanPanelData::isSweepUnlocked(bool needAlert) const
{
    // The last entry of the condition isn't read here. With 60, 4 and one more number, level 60 or
    // VIP 4 opens the sweep; with 60 and one more, only the level counts. Fewer than two numbers
    // leave the level at 0, so that there is no lock.
    const List<int32_t> condition = TableText::numbers(dreamSettings()->_sd_condition);
    const int32_t level = condition.size() >= 2 ? condition[0] : 0;
    const int32_t vip = condition.size() >= 3 ? condition[1] : 0;
    if (world::self()->mLevel >= level || (vip > 0 && world::self()->mVip >= vip))
        return true;
    // The text is put together here, so it goes with false, whereas the keys of tips elsewhere go
    // with true.
    if (needAlert)
        Global::Alert(
            Global::GetTotalLevelString(level, true) +
                (vip > 0 ? Global::GetTip("J_Y_P_D_11651") + Global::GetVipName(vip, true) : "") +
                Global::GetTip("A_Activite_true"),
            false);
    return false;
}

void JingYanPanelData::offerSweep()
{
    // This only sends the request. The panel opens in SetSweepPanel when the offers arrive.
    askDream(800);
}

void JingYanPanelData::enter()
{
    askDream(300);
}

// Shows the offers for a sweep, unless the player has gone on to another page before they came.
void JingYanPanelData::SetSweepPanel(const Ref<JingYanFuBen::listSaoDangInfo>& options)
{
    // The check for an empty list also protects sweepOffers, which reads an option without looking
    // at the size.
    if (!options->listInfo.empty() && node()->activeInTree())
        sweepPanel().OldInit(ExperiencePanelLogic::dream, 1, sweepPanelTrans_tf,
                             sweepOffers(options->listInfo), allMaxLayer);
}
