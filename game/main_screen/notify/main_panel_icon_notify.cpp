/*
 * Runs the row of notification icons on the main screen. Server messages, local events and named
 * events arrive at handlers that mostly end in show, which switches one icon and asks for a new
 * layout. Layout requests are gathered for a moment; Reposition then arranges the row and
 * announces how many icons are shown. ReSetAll brings the row to its starting state and has to run
 * before the icons can be relied on.
 */
#include "main_screen/notify/main_panel_icon_notify.h"

#include "boot/login/login_controller.h"
#include "boot/sdk/interface_pc_sdk.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/list.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/FlowerSystem.h"
#include "messages/MarrySystem.h"
#include "messages/Plugin.h"
#include "messages/RedPacket.h"
#include "messages/SlaveMine.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "social/horn/chat_horn_item_data.h"
#include "world/map/current_map.h"

// The lowest height of the row: its start where no PC SDK is in use, and the limit when the chat
// box shrinks.
static constexpr float lowestBar = 2;

void MainPanelIconNotify::onCreate()
{
    findBagFullButtons();
    ReSetAll();

    using Bar = MainPanelIconNotify;
    using Server = InterMsg::InterProtocol;
    using Local = LocalMsgType;
    // clang-format off
    listen(Server::cResCommonLuaMsg,               &Bar::CommonLuaMsg);
    listen(Server::S_C_Be_Invite_Group,            &Bar::S_C_Be_Invite_Group);
    listen(Server::S_C_Someone_Want_To_Join_Group, &Bar::S_C_Someone_Want_To_Join_Group);
    listen(Server::S_C_Been_Friend_By,             &Bar::FriendNode);
    listen(Server::cResFriendChange,               &Bar::endFriendRequest);
    listen(Server::S_C_GM_Chat_Ntfy,               &Bar::ShowGMBtnIcon);
    listen(Server::cNotifyGuildChat,               &Bar::processGuildChat);
    listen(Server::cResGuildChat,                  &Bar::processGuildChat);
    listen(Server::cNotifySlaveState,              &Bar::cNotifySlaveState);
    listen(Server::cNotifyItemChange,              &Bar::cNotifyItemChange);
    listen(Server::cNotifyDeleteMessages,          &Bar::forgetMails);
    listen(106, 1,                                 &Bar::takeFriendRequests);

    // From here on the events come from the client itself. The ones above are server messages,
    // given by name or by a pair of numbers.
    listen(Local::ENTER_GAME_OVER,                 &Bar::OnEnterGameOver);
    listen(Local::BACKLOGIN,                       &Bar::OnBackLogin);
    listen(Local::BACKSELECTCHAR,                  &Bar::OnBackLogin);
    listen(Local::LITTLECHATSIZECHANGE,            &Bar::ChatSizeChange);
    listen(Local::PRIVATEMESSAGE,                  &Bar::ShowPrivateMessageIcon);
    listen(Local::UPDATE_EMAIL_NUM,                &Bar::UpdateEmailTips);
    listen(Local::UPDATE_FRIEND_TIP,               &Bar::ColseFriendTipOrNot);
    listen(Local::UPDATE_MARRY_PROPOSE_NOTIFY,     &Bar::onProposalAnswered);
    listen(Local::IF_SHOW_FIFTEENDAYNOTIC_BTN,     &Bar::ShowFifteenDayNoticeBtn);
    listen(Local::IF_SHOW_FAIRYLAND_BTN,           &Bar::UpdateFairylandBtn);
    listen(Local::SHOW_SINGLE_BTN,                 &Bar::ShowSingleBtnIcon);

    listen("GamePanelController_btnDownLoad",      &Bar::IconStateChange);
    listen("Msg_S_C_Notify_Kill_Record",           &Bar::ShowKillRecordIcon);
    listen("Msg_S_C_GM_HIDE",                      &Bar::HideGMBtnIcon);
    listen("MarrySystemLogic_SET_PROPOSE_STATUS",  &Bar::SET_PLAYER_PROPOSE_INFO_MINE);
    // clang-format on
}

void MainPanelIconNotify::onEnable()
{
    // Icons may have changed while the row was disabled, so it is laid out afresh.
    IconStateChange();
}

// Hides the icons and ends their count-downs, which must not answer for the next character. A hero
// who goes on keeps the icons for what he hasn't read, because the server doesn't tell him again.
void MainPanelIconNotify::ReSetAll()
{
    const bool goesOn = LoginController::doesHeroGoOn();
    const List<Ref<Node>> unread = {mPrivateMessageIcon, mFlowerNotify, mKillRecord, mGmBtn};
    for (const Ref<Node>& icon : otherGrid->node()->children())
        if (!goesOn || !unread.contains(icon))
            icon->setActive(false);
    // Goes together with mGmBtn: if that icon is kept for a hero who goes on, its messages must be
    // kept too.
    if (!goesOn)
        mGMChatParam = ValueList();
    proposeCo.stop();
    proposals.clear();
    confirmations.clear();
    openedProposal = nullptr;
    checkFourSysEquipNumCor.cancel();
    cNotifySlaveState(0);
    // Must follow the loop above, which hides this icon as well. Friend requests that still wait
    // bring it back.
    ShowFriendIcon(!Global::uiMsgReceive->mAllReqFriendInfoDic.empty());
    IconStateChange();

    if (const Ref<ChatHornItemData> horn = Global::uiMsgReceive->GetChatHornItemData())
        horn->ClearData();
    const bool isOnPc = GamePCSDK::InterfacePCsdk::PCSdkType != GamePCSDK::PCSdkTypeEnum::Defult;
    // With a PC SDK the row starts at another place and higher up; ChatSizeChange moves it from
    // there.
    otherGrid->node()->setLocalPosition(isOnPc ? Vec3{32, 118, 0} : Vec3{-164, lowestBar, 0});
}

void MainPanelIconNotify::show(const Ref<Node>& icon, bool shown)
{
    // An icon that is already in the wanted state causes no new layout, so callers may repeat
    // themselves freely.
    if (icon->active() == shown)
        return;
    icon->setActive(shown);
    IconStateChange();
}

void MainPanelIconNotify::hideAfter(CountdownSlot& timer, const Ref<Node>& icon, int32_t duration)
{
    // The icon is hidden through show, so the remaining icons close the gap when the time is over.
    // The empty callback means that nothing happens in between.
    timer.start(duration, Callback<int32_t>(), [this, icon] { show(icon, false); });
}

void MainPanelIconNotify::IconStateChange()
{
    // Each change restarts the wait, so a burst gives a single layout. Changes at 0 and 0.05 s
    // lead to one Reposition at 0.15 s.
    cancelCalls("Reposition");
    callLater("Reposition", 0.1f);
}

void MainPanelIconNotify::Reposition()
{
    otherGrid->reposition();
    // Sent with the number of visible icons, so that listeners can place themselves by the size of
    // the row.
    MsgDispatch::SendMsg("ChangeSittingMsgPos", GetActivityNum());
}

int32_t MainPanelIconNotify::GetActivityNum()
{
    int32_t shown = 0;
    // active() adds 1 for a shown icon and 0 for a hidden one.
    for (const Ref<Node>& icon : otherGrid->node()->children())
        shown += icon->active();
    return shown;
}

void MainPanelIconNotify::ChatSizeChange(int32_t delta)
{
    const Ref<Node> bar = otherGrid->node();
    // A row at height 10 that is moved by -20 stops at 2 rather than at -10. Only the height
    // changes, so the icons need no new layout among themselves.
    TransformUtil::SetY(bar, std::max(bar->localPosition().y + float(delta), lowestBar));
    MsgDispatch::SendMsg("ChangeSittingMsgPos", GetActivityNum());
}

void MainPanelIconNotify::CommonLuaMsg(const ValueMap& news)
{
    // A reply is told apart by two numbers, and the first branch that fits ends the search.
    // Proposals arrive under two pairs: 102, 3 for one received and 102, 15 for the player's own,
    // which the flag passed to takeProposal keeps apart.
    const WindowReply reply = WindowReply::fromValue(news);
    constexpr int32_t mineIsFull = 2, mineIsEmpty = 3;
    if (const auto packets = reply.as<::RedPacket::Msg_S2C_RedPacket_Have>(48, 6))
        takeRedPackets(packets->nPacketType, packets->nNum > 0);
    else if (const auto hook = reply.as<Plugin::Msg_S2C_Hook_Send_Info>(57, 2)) {
        // The exchange clears the flag, so one reply after entering the game decides about the
        // icon. Later ones leave it alone, even if the remaining time is 0.
        if (std::exchange(isFirstLoginToShowGuaJi, false))
            show(mGuaji, hook->nRemainTime == 0);
    } else if (const auto mine = reply.as<SlaveMine::operateFlag>(80, 7)) {
        // Flag 2 shows the icon and 3 hides it; other flags leave it as it is.
        if (mine->nFlag == mineIsFull || mine->nFlag == mineIsEmpty)
            show(ShouKuangBT, mine->nFlag == mineIsFull);
    } else if (reply.is(99, 4)) {
        // Kept because the click on the icon comes later and passes this message to the panel.
        S_C_InformReceIcon = reply.as<FlowerSystem::S_C_InformReceIcon>(99, 4);
        show(mFlowerNotify, true);
    } else if (const auto received = reply.as<MarrySystem::S_C_RecPropose>(102, 3))
        takeProposal(received->RecInfo, false);
    else if (const auto wedding = reply.as<MarrySystem::S_C_Ntfy_DisWeddingIcon>(102, 5))
        takeWedding(wedding->nWeddingCountdown);
    else if (const auto own = reply.as<MarrySystem::S_C_SendProposeInfo>(102, 15))
        takeProposal(own->RecInfo, true);
    else if (reply.is(102, 16))
        onProposalOver();
}

// From some level on, the player is reminded when his time of offline combat is used up.
void MainPanelIconNotify::OnEnterGameOver()
{
    constexpr int32_t fromLevel = 60;
    // Stands before the level test, because bags can be full at any level.
    RefreshBreakDownIcon();
    if (!world::self() || world::self()->mLevel < fromLevel)
        return;
    // Set before the request goes out, so that the reply handled in CommonLuaMsg finds it.
    isFirstLoginToShowGuaJi = true;
    Global::SendLuaMsg("plugin", 105);
}

void MainPanelIconNotify::OnBackLogin(const Value&) {}
