/*
 * Counts down to the next gift for time online and lets the player claim it. OnlineRewardWatch
 * asks the server for the states of the gifts, picks one and hands its id, time and button state
 * to ZaiXianJiangLiLogic, which draws them on the view and sends the claim. When the countdown
 * ends, the logic turns the button to Ready by itself, without a new answer. The icon is shown
 * only while a gift is unclaimed and the function is open.
 */
#include "activities/welfare/online/online_icon.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/animation/tween.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "items/cells/item_cells.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/game_panel_controller.h"
#include "messages/OnLineReward.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/online_rewardDB.h"
#include "ui/color_format_helper.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using Id = InterMsg::InterProtocol;
using LogicLibrary::ZaiXianJiangLiLogic;

static constexpr int32_t onlineRewards = 1116;  // the function

void ZaiXianJiangLiData::onCreate()
{
    pairWith("ZaiXianJiangLiLogic", "ZaiXianJiangLi_Awake");
}

void ZaiXianJiangLiData::ICON_Click()
{
    // Unlike the other two presses, this one goes through the main screen's controller instead of
    // straight to the logic.
    Global::uiMsgReceive->_GamePanelController->OnLineClick();
}

void ZaiXianJiangLiData::Button_Click()
{
    tellLogic("ZaiXianJiangLi_Button_Click");
}

void ZaiXianJiangLiData::Close_Click()
{
    tellLogic("ZaiXianJiangLi_Close_Click");
}

void OnlineRewardWatch::onCreate()
{
    listen(56, 1, &OnlineRewardWatch::TellAll);
    listen(Id::cNotifyCharacterLoad, &OnlineRewardWatch::ask);
    listen(NewDay::begins, &OnlineRewardWatch::ask);
    // Both events may change whether the function is open, which showIcon checks anew; the gifts
    // needn't be asked for again.
    listen(Id::cNotifyWindowIcon, &OnlineRewardWatch::showIcon);
    listen(Id::cNotifyLevelChange, &OnlineRewardWatch::showIcon);
    // The icon stays hidden until an answer sets hasGift.
    icon->ICONObj->setActive(false);
}

void OnlineRewardWatch::ask()
{
    Global::SendLuaMsg("OnLineReward", 100);
}

void OnlineRewardWatch::TellAll(
    const Ref<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>& states)
{
    const auto isCounting = [](const auto& reward) {
        return reward->nState == ZaiXianJiangLiLogic::Counting;
    };
    // The clone keeps removeIf from changing the message's own list.
    const auto rewards = states->OnLineRewardAllInfo.clone();
    // Gifts without a table row are dropped along with the claimed ones, since setMID couldn't
    // show them.
    rewards.removeIf([](const auto& reward) {
        return reward->nState == ZaiXianJiangLiLogic::Claimed ||
               !JsonDB::online_rewardDBDict.has(reward->nIndex);
    });
    hasGift = !rewards.empty();
    showIcon();
    if (!hasGift)
        return;
    // False sorts before true, so gifts that aren't counting come first, and the lowest index
    // decides among equals. With 1 counting and 2 and 3 ready it picks 2; with 1 and 4 both
    // counting it picks 1. The list must not be empty here, which the return above ensures.
    const auto next = *std::ranges::min_element(rewards.view(), {}, [&](const auto& reward) {
        return std::pair(isCounting(reward), int32_t(reward->nIndex));
    });
    const auto logic = icon->GetLogic<ZaiXianJiangLiLogic>();
    logic->setMID(next->nIndex);
    logic->setMTime(isCounting(next) ? int32_t(next->nCountTime) : 0);
    // The button comes last, so that the state told by the server stands, whatever the calls
    // before it did.
    logic->SetButton(next->nState);
}

void OnlineRewardWatch::showIcon()
{
    const bool isShown = hasGift && isFunctionOpen(onlineRewards);
    icon->ICONObj->setActive(isShown);
    // Losing the icon also closes its panel, but getting it back doesn't open the panel.
    if (!isShown)
        icon->PanelObj->setActive(false);
}

ZaiXianJiangLiLogic::ZaiXianJiangLiLogic() : ViewLogic("ZaiXianJiangLi_Awake") {}

void ZaiXianJiangLiLogic::bind()
{
    using Logic = ZaiXianJiangLiLogic;
    // clang-format off
    // The main screen and tabbed windows send some of these events, too.
    listen("ZaiXianJiangLi_ICON_Click",     &Logic::ICON_Click);
    listen("ZaiXianJiangLi_Button_Click",   &Logic::Button_Click);
    listen("ZaiXianJiangLi_Close_Click",    &Logic::ClosePanel);
    listen(Id::cNotifyWindowIcon,           &Logic::WindowIcon);
    // Close also stops the countdown and the pulsing, for when the session ends. ClosePanel just
    // hides the panel, so the countdown runs on through talks and map changes.
    listen(Id::cNotifySessionClosed,        &Logic::Close);
    listen(Id::cResConnetSta,               &Logic::DisConnect);
    listen(LocalMsgType::BACKLOGIN,         &Logic::Close);
    listen(LocalMsgType::BACKSELECTCHAR,    &Logic::Close);
    listen(LocalMsgType::ON_NPC_TALK_SHOW,  &Logic::ClosePanel);
    listen(Id::cNotifyMapLeave,             &Logic::ClosePanel);
    // clang-format on
    Close();
}

int32_t ZaiXianJiangLiLogic::mTime() const
{
    return shownTime;
}

void ZaiXianJiangLiLogic::setMTime(int32_t seconds)
{
    if (seconds > 0)
        return timeLeft.start(seconds, {this, &ZaiXianJiangLiLogic::ShowTime},
                              {this, [this] { SetButton(Ready); }});
    // A running countdown must be stopped first, or its next tick would overwrite the 0.
    timeLeft.stop();
    ShowTime(0);
}

void ZaiXianJiangLiLogic::ShowTime(int32_t seconds)
{
    // The countdown can outlive the view, and then it ends here.
    if (!Data)
        return timeLeft.stop();
    // The exchange stores the new time and yields the old one. Pulse runs when the gift is ready
    // or has just ceased to be: going from 0 to 90 stills the icon, while a tick from 90 to 89
    // leaves it alone.
    const bool wasReady = std::exchange(shownTime, seconds) < 1, isReady = seconds < 1;
    // 125 seconds give "02" and "05". Hours aren't split off, so 3900 seconds give "65" and "00".
    Data->TimeLabel->setText(isReady ? Global::GetTip("B_X_I_2")
                                     : Global::GetTip("Z_X_J_L_L_10708",
                                                      fmt::format("{:02}", seconds / 60),
                                                      fmt::format("{:02}", seconds % 60)));
    Data->TimeLabel->setColor(ColorFormatHelper::GetColor(isReady ? "white" : "red"));
    if (isReady || wasReady)
        Pulse(isReady);
}

void ZaiXianJiangLiLogic::Pulse(bool isReady)
{
    const Ref<Node> icon = Data->ICONObj;
    // The old animation must end before the scale is set, or it would go on changing it. It may
    // have stopped at any size, hence the reset.
    Tweens::kill(icon);
    icon->setLocalScale(isReady ? Vec3{0.9f, 0.9f, 1} : Vec3{1, 1, 1});
    if (isReady)
        Tweens::scale(icon, {1.1f, 1.1f, 1}, 0.4f)
            ->ease(Ease::Linear)
            ->loops(-1, Loop::BackAndForth);
}

int32_t ZaiXianJiangLiLogic::mID() const
{
    return shownReward;
}

void ZaiXianJiangLiLogic::setMID(int32_t id)
{
    constexpr int32_t minute = 60;
    const Ref<online_rewardDB> row = JsonDB::Get_online_rewardDB(id);
    // An id already on show is skipped, so repeated answers don't rebuild the rewards. An unknown
    // id leaves the former gift in place.
    if (!row || shownReward == id)
        return;
    shownReward = id;
    Data->DespLabel->setText(Global::GetTip("O_L_R_D_11395", row->_time / minute));
    showRewards(Data->ItemGrid, row->_reward);
}

void ZaiXianJiangLiLogic::SetButton(int32_t state)
{
    // Each new state drops the pending claims, so the button can send again.
    claims.clear();
    // Only a claimed gift blocks presses. While counting, the button is grey but can still be
    // pressed.
    Data->ButtonBG->node()->component<BoxCollider>()->setEnabled(state != Claimed);
    Data->ButtonFont->setSpriteName(state == Claimed ? "yilingqu" : "lingqu");
    Global::SetGreyRecursively(Data->ButtonBG->node(), state == Counting);
}

void ZaiXianJiangLiLogic::ICON_Click()
{
    // Opening the panel also asks for the states anew, so the answer may change the gift shown.
    Global::mInterClient->LuaMsg("OnLineReward", 100, "");
    Data->PanelObj->setActive(true);
}

// If the gift isn't due yet, the server says so.
void ZaiXianJiangLiLogic::Button_Click()
{
    if (!claims[shownReward].ask())
        return;
    Global::mInterClient->LuaMsg("OnLineReward", 101, std::to_string(shownReward));
    // After a press that came too early the panel closes; after a claim of a ready gift it stays
    // open.
    if (shownTime > 0)
        ClosePanel();
}

void ZaiXianJiangLiLogic::WindowIcon()
{
    if (!isFunctionOpen(onlineRewards))
        ClosePanel();
}

void ZaiXianJiangLiLogic::DisConnect(int32_t reason)
{
    if (reason != 0)
        Close();
}

void ZaiXianJiangLiLogic::Close()
{
    if (!Data)
        return;
    // This ends in ShowTime(0), which makes the icon pulse, so Pulse(false) has to follow it.
    setMTime(0);
    Pulse(false);
    ClosePanel();
}

void ZaiXianJiangLiLogic::ClosePanel()
{
    if (Data)
        Data->PanelObj->setActive(false);
}

void ZaiXianJiangLiLogic::Process_ENTER_GAME(const Value& param)
{
    constexpr int32_t entered = 100;
    // For a first entry the icon becomes all but invisible, at 0.001, until CloseNewPlayerTip
    // fades it in; otherwise it's fully visible at once.
    if (param.is<int32_t>() && param.exact<int32_t>() == entered)
        Data->ICONWidget->setAlpha(DisplayMap::mIsFirstInGame ? 0.001f : 1);
}

void ZaiXianJiangLiLogic::CloseNewPlayerTip()
{
    Tweens::fade(Data->ICONWidget, 1, 0.33f)->ease(Ease::Linear);
}
