/*
 * Lists players whom the player could add as friends, either recommended or found by name. Both
 * kinds of answer go through showPlayers, which replaces the rows. Each row keeps its player's id
 * and a reference to the panel; when it is used, it sends the id as a local message and has the
 * panel hide it. GetData has to run before AddFriend, which needs both.
 */
#include "social/friends/add_friend_panel.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "messages/FriendWndMsg.h"
#include "net/inter_client.h"
#include "social/player_card/player_widgets.h"
#include "ui/rows/pub_power.h"

void RecommendFriendItemData::GetData(const Ref<FriendWndMsg::MSG_S2C_FriendRecommendNode>& player,
                                      const Ref<AddFriendPanelData>& target)
{
    mTarget = target;
    roleID = BQUtil::ParseInt64(player->strRoleID);
    mName->setText(StringHelper::GetShortName(player->strPlayerName));
    mLevel->setText(Global::GetTotalLevelString(player->iLevel));
    showPortrait(mToXiang, mTouXiangBg,
                 {player->iHeadIcon, player->iHeadBgIcon, player->iGender, player->iJob});
    Global::AddWidget<PubPowerData>(mPower, mPubPowerBlueprint)->SetPower(player->iCE, false);
}

void RecommendFriendItemData::AddFriend()
{
    // The row is hidden at once, without waiting for an answer to the request.
    MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, roleID);
    mTarget->DestroyRecommendFriend(Ref<RecommendFriendItemData>(this));
}

// Recommendations and search results have the same form, so one method shows them, and each new
// answer takes the place of the last.
void AddFriendPanelData::onCreate()
{
    listen(63, 100, &AddFriendPanelData::showPlayers);
    listen(63, 200, &AddFriendPanelData::showPlayers);
}

void AddFriendPanelData::onStart()
{
    showSmallFrame("F_add_friend", mBgParent, {this, &AddFriendPanelData::Close}, 780, 580);
    mFind_input->setDefaultText(Global::GetTip("F_click_input"));
    mTips->setText(Global::GetTip("HAOYOUTIPS"));
    glow.show("effect_btnfinishtask", mEffPanrent);
    SendMsg();
}

void AddFriendPanelData::ChangeFriends()
{
    SendMsg();
}

// Asks for recommendations at the start and whenever the player wants others. Without a client
// nothing is sent.
void AddFriendPanelData::SendMsg()
{
    if (Global::mInterClient)
        Global::SendLuaMsg("friendwnd", 100);
}

void AddFriendPanelData::FindFriends()
{
    if (mFind_input->value().empty())
        return Global::Alert("A_F_P_D_11601", true);
    const auto search = make<FriendWndMsg::MSG_C2S_FriendFind>();
    search->strPlayerName = mFind_input->value();
    Global::SendLuaMsg("friendwnd", 200, search);
    // The input is emptied only after the name has been put into the request. An empty name never
    // gets this far.
    mFind_input->setValue({});
}

void AddFriendPanelData::showPlayers(const Ref<FriendWndMsg::MSG_S2C_FriendRecommends>& found)
{
    for (const Ref<Node>& row : mFriendItemParant->node()->children())
        destroy(row);
    for (const auto& player : found->recommends)
        Global::AddWidget<RecommendFriendItemData>(mFriendItemParant->node(), mFriendItem)
            ->GetData(player, Ref<AddFriendPanelData>(this));
    mFriendItemParant->reposition();
    mFriendItemList->resetPosition();
}

// Hides the row of a player who has been asked. A quick second tap then doesn't count for the row
// that takes its place.
void AddFriendPanelData::DestroyRecommendFriend(const Ref<RecommendFriendItemData>& row)
{
    row->node()->setActive(false);
    mFriendItemParant->reposition();
    // The list is only kept within its bounds, not reset as in showPlayers, so the player stays
    // about where he was. It comes after reposition(), when the rows have closed the gap.
    mFriendItemList->confine(true);
}

void AddFriendPanelData::ClickOneKeyAddBtn()
{
    // The rows are gathered before the loop, because AddFriend hides them and lays out the grid
    // again as it goes.
    const List<Ref<RecommendFriendItemData>> rows =
        mFriendItemParant->node()->allBelow<RecommendFriendItemData>();
    if (rows.empty())
        Global::Alert("A_F_P_D_11602", true);
    for (const Ref<RecommendFriendItemData>& row : rows)
        row->AddFriend();
    Close();
}

// clang-format off
void AddFriendPanelData::ShowHelp() { Global::ShowHelp(130); }
void AddFriendPanelData::Close() { destroy(node()); }
// clang-format on
