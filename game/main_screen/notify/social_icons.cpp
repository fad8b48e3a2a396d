/*
 * Tells the player about other people: team invitations, friend requests, private messages, mail,
 * trades, calls for help and the game master. A message from the server typically stores what the
 * panel will need, in a member or in Global::uiMsgReceive, and then shows the icon. A tap opens
 * the panel with that data and, for several icons, hides the icon again. Trades and calls for help
 * also run on a countdown, since they are open only for a time.
 */
#include "combat/revival/dead_help_panel.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "messages/CommonSpace.h"
#include "messages/FriendProto.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/friends/contacts.h"
#include "tables/DeadHelpSysDB.h"

namespace {

// These are the values of TeamTipType, which also chooses the panel that a tap opens.
enum TeamNotice { NoTeamNotice = -1, Invitation, JoinRequest };
enum GmDialog { GmDialogOpen, GmDialogClosed };

// A partner without the key "isNew" counts as one who has written nothing new.
bool hasNewMessage(const ValueMap& partner)
{
    return partner.get("isNew") == Value(true);
}

}

// Teams.

void MainPanelIconNotify::S_C_Be_Invite_Group(const ValueMap& invitation)
{
    if (Settings::getInt(Global::GetTeamSetKey()) != 0)  // the player joins any team by himself
        Global::mInterClient->AgreeInviteGroup(invitation.at("groupId").to<int32_t>());
    else
        ShowTeamIcon(Invitation);
}

void MainPanelIconNotify::S_C_Someone_Want_To_Join_Group()
{
    ShowTeamIcon(JoinRequest);
}

void MainPanelIconNotify::ShowTeamIcon(int32_t kind)
{
    // Just one notice is remembered: a request to join that follows an invitation takes over the
    // icon, and the tap then opens the list of requests.
    TeamTipType = kind;
    show(mTeamIcon, true);
}

void MainPanelIconNotify::HideTeamIcon()
{
    TeamTipType = NoTeamNotice;
    show(mTeamIcon, false);
}

void MainPanelIconNotify::OpenTeamInvitor()
{
    if (TeamTipType == Invitation || TeamTipType == JoinRequest)
        openFeaturePanel(TeamTipType == Invitation ? "teaminvitorlist" : "teamreqlist");
    // This must come after the choice of the panel, because it resets TeamTipType.
    HideTeamIcon();
}

// Friends.

void MainPanelIconNotify::FriendNode(const ValueMap& requester)
{
    if (!requester)
        return;
    const auto number = [&](const char* key) { return requester.at(key).to<int32_t>(); };
    const auto player = make<CommonSpace::PlayerFacadeInfo>();
    player->strRoleID = textOf(requester.at("ullRoleID"));
    player->strRoleName = textOf(requester.at("name"));
    player->nJob = number("job");
    player->nGender = number("gender");
    player->nLevel = number("level");
    player->nHeadId = number("head_icon");
    player->nHeadBgId = number("head_bg_id");
    player->nCE = requester.at("combat_effectiveness").to<int64_t>();
    // The key is the role ID, so a second request by the same player replaces the first instead of
    // adding to it.
    Global::uiMsgReceive->mAllReqFriendInfoDic.set(player->strRoleID, player);
    ShowFriendIcon(true);
}

// Both players may have asked for friendship. When one has agreed, the other request ends.
void MainPanelIconNotify::endFriendRequest(const ValueMap& contact)
{
    const auto& requests = Global::uiMsgReceive->mAllReqFriendInfoDic;
    // The request is removed within the condition, and only for a contact who is now a friend. If
    // none was waiting, neither the icon nor the red point needs a refresh.
    if (contact.at("title") != Value(Contacts::friends) ||
        !requests.remove(std::to_string(Contacts::roleOf(contact))))
        return;
    ShowFriendIcon(!requests.empty());
    MsgDispatch::SendMsg("FriendData_RefreshRP", {}, true);
}

void MainPanelIconNotify::takeFriendRequests(const Ref<FriendProto::S_C_SendAllRequestInfo>& all)
{
    const auto& requests = Global::uiMsgReceive->mAllReqFriendInfoDic;
    // The message brings the whole list, so requests that it no longer names must go.
    requests.clear();
    for (const Ref<FriendProto::sRequestInfo>& request : all->listInfo)
        requests.set(request->PlayerInfo->strRoleID, request->PlayerInfo);
    ShowFriendIcon(!requests.empty());
    MsgDispatch::SendMsg("FriendData_RefreshRP", {}, true);
}

void MainPanelIconNotify::ShowFriendIcon(bool shown)
{
    show(FriendIcon, shown);
}

void MainPanelIconNotify::ColseFriendTipOrNot()
{
    ShowFriendIcon(!Global::uiMsgReceive->mAllReqFriendInfoDic.empty());
}

void MainPanelIconNotify::OpenFriend()
{
    openFeaturePanel("friendapplypanel", "");
}

// Private messages. The icon leads to the one who has written last, then to the others.

void MainPanelIconNotify::ShowPrivateMessageIcon(const ValueMap& partner)
{
    // The given partner comes first if he has written something new; otherwise the first known
    // partner with a new message is taken.
    ValueMap unread = partner && hasNewMessage(partner) ? partner : nullptr;
    for (const ValueMap& known : Contacts::partners().values())
        if (!unread && hasNewMessage(known))
            unread = known;
    // If nobody has written anything new, the given partner is still kept for the chat panel,
    // though the icon hides. Without a partner the former one stays.
    if (unread || partner)
        mPrivateChatParam = unread ? unread : partner;
    show(mPrivateMessageIcon, bool(unread));
}

void MainPanelIconNotify::OpenPrivatePanel()
{
    SystemOpenUtil::OpenPanel(FunctionId::privateChat, mPrivateChatParam);
    show(mPrivateMessageIcon, false);  // it comes back if others have written too
}

// Mail.

void MainPanelIconNotify::UpdateEmailTips(int32_t count)
{
    mEmailCount->setText(std::to_string(count));
    // The icon needs both unread mail and the mail function unlocked. OpenEmail hides the icon
    // later but leaves this flag as it is.
    showEmail = count > 0 && isFunctionOpen(FunctionId::mail);
    show(mEmailIcon, showEmail);
}

void MainPanelIconNotify::OpenEmail()
{
    SystemOpenUtil::OpenPanel(FunctionId::mail);
    show(mEmailIcon, false);
}

// Deleted mail no longer counts, as if the player had read it.
void MainPanelIconNotify::forgetMails(const ValueMap& deleted)
{
    constexpr int32_t read = 1;
    const Map<int32_t, int32_t> states;
    for (const int32_t index : deleted.at("index").to<List<int32_t>>())
        states.set(index, read);
    Global::uiMsgReceive->OnEmailChangePack(states);
}

// Trade.

void MainPanelIconNotify::ShowTransactionIcon()
{
    constexpr int32_t secondsToAccept = 15;
    ShowTransaction(true);
    hideAfter(closeTransactionCor, mTransactionIcon, secondsToAccept);
}

void MainPanelIconNotify::ShowTransaction(bool shown)
{
    show(mTransactionIcon, shown);
}

void MainPanelIconNotify::OnTransactionClick()
{
    Global::uiMsgReceive->OtherPlayerTradeInvite();
    ShowTransaction(false);
}

// Players who have died and ask for help.

void MainPanelIconNotify::ShowHelpOther()
{
    // The time to help comes from row 1 of the table, and each new call starts it afresh.
    const int32_t secondsToHelp = JsonDB::Get_DeadHelpSysDB(1)->_counttimes;
    ShowHelpOtherIcon(true);
    hideAfter(corDelayCloseHelpOtherIcon, mHelpOther, secondsToHelp);
}

void MainPanelIconNotify::ShowHelpOtherIcon(bool shown)
{
    show(mHelpOther, shown);
}

void MainPanelIconNotify::CloseHelpOtherIcon()
{
    // Without this the countdown would outlive the icon that it is meant to hide.
    corDelayCloseHelpOtherIcon.stop();
    ShowHelpOtherIcon(false);
}

void MainPanelIconNotify::OnHelpOtherClick()
{
    // The calls may be gone by the time of the tap; then there is no panel to open and the icon
    // goes too.
    if (!DeadHelpPanel::msgDic.empty())
        return openFeaturePanel("deadhelppanel");
    LoggerHelper::Debug("没有可以帮助的了");
    CloseHelpOtherIcon();
}

// The game master.

void MainPanelIconNotify::ShowGMBtnIcon(const Value& record)
{
    if (!record)
        return;
    show(mGmBtn, true);
    // Messages gather here whether or not the dialog is open. An open dialog is sent the whole
    // list, not just the new record.
    mGMChatParam.add(record);
    if (isHideGm == GmDialogOpen)
        MsgDispatch::SendMsg("S_C_GM_CHAT", mGMChatParam, true);
}

void MainPanelIconNotify::HideGMBtnIcon(int32_t state)
{
    isHideGm = state;
    // The icon goes only when the dialog is closed and no message is left in the list.
    show(mGmBtn, state == GmDialogOpen || !mGMChatParam.empty());
}

void MainPanelIconNotify::OnClickGMBtn()
{
    // If the dialog is already open, the tap sends it the list again instead of opening it a
    // second time.
    if (isHideGm != GmDialogClosed)
        return MsgDispatch::SendMsg("S_C_GM_CHAT", mGMChatParam, true);
    // The state changes only when the callback runs; until then ShowGMBtnIcon just collects what
    // comes in.
    openFeaturePanel("dialogbox", mGMChatParam, {this, [this] { isHideGm = GmDialogOpen; }});
}
