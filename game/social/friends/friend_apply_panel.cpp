/*
 * Lists the pending friend requests and sends the player's answers to the server. The rows are
 * built from the shared dictionary Global::uiMsgReceive->mAllReqFriendInfoDic, which is keyed by
 * the role id as text. Answering one request removes its entry and hides its row, while answering
 * all clears the dictionary and closes the panel. Both ways change the dictionary before they send
 * UPDATE_FRIEND_TIP.
 */
#include "social/friends/friend_apply_panel.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/scroll.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CommonSpace.h"
#include "messages/FriendProto.h"
#include "protocol/inter_protocol.h"
#include "social/player_card/person.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

void FriendApplyItemData::GetData(const Ref<CommonSpace::PlayerFacadeInfo>& player,
                                  const Ref<FriendApplyPanelData>& target)
{
    mTarget = target;
    ullRoleID = BQUtil::ParseInt64(player->strRoleID);
    showPerson({mToXiang, mTouXiangBg, mName, mLevel}, Person::of(*player));

    // A row can be filled more than once. The power widget is made the first time only, or each
    // filling would add another one to mPowerParent.
    if (!mPubPowerData)
        mPubPowerData = Global::AddWidget<PubPowerData>(mPowerParent, mPubPowerBlueprint);
    mPubPowerData->SetPower(player->nCE, false);
}

void FriendApplyItemData::AddFriend()
{
    const auto answer = make<FriendProto::C_S_HandleRequest>();
    answer->strTargetRoleID = std::to_string(ullRoleID);
    answer->nAgree = 1;
    Global::SendLuaMsg("FriendSystem", 100, answer);
    Global::Alert("F_A_I_D_11603", true);

    // The entry has to go before DestroyFriendApply runs, which looks at the dictionary to decide
    // whether none_go appears.
    Global::uiMsgReceive->mAllReqFriendInfoDic.remove(std::to_string(ullRoleID));
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_FRIEND_TIP, {}, true);
    node()->setActive(false);
    mTarget->DestroyFriendApply();
}

void FriendApplyPanelData::Init(const Value&)
{
    CreateItem();
    // New requests are shown at once. Otherwise the buttons for all requests would also answer
    // those that the player hasn't seen.
    listen(InterMsg::InterProtocol::S_C_Been_Friend_By, &FriendApplyPanelData::CreateItem);
    listen(106, 1, &FriendApplyPanelData::CreateItem);
}

void FriendApplyPanelData::onStart()
{
    showSmallFrame("F_friend_req1", mBgParent, {this, &FriendApplyPanelData::Close}, 780, 580);
    mTips->setText(Global::GetTip("HAOYOUTIPS"));
    glow.show("effect_btnfinishtask", uiEffect_spr);
}

void FriendApplyPanelData::CreateItem()
{
    showRows<FriendApplyItemData>(
        ItemParent, Item, Global::uiMsgReceive->mAllReqFriendInfoDic.values(),
        [this](FriendApplyItemData& row, const Ref<CommonSpace::PlayerFacadeInfo>& player) {
            row.GetData(player, Ref<FriendApplyPanelData>(this));
        });
    none_go->setActive(Global::uiMsgReceive->mAllReqFriendInfoDic.empty());
}

// Called when a row has been hidden. A quick second tap doesn't count for the row that takes its
// place.
void FriendApplyPanelData::DestroyFriendApply()
{
    ItemParent->reposition();
    ItemParent->node()->above<ScrollView>()->confine(true);
    none_go->setActive(Global::uiMsgReceive->mAllReqFriendInfoDic.empty());
}

void FriendApplyPanelData::Clear_Click()
{
    answerAll(false);
}

void FriendApplyPanelData::OneKeyAddFriendsData()
{
    answerAll(true);
}

// Answers all requests with one message: nOneKey is 1, no role id is given, and nAgree is 1 or 0.
// The dictionary is cleared before Close, because Close sends FriendData_RefreshRP, and FriendData
// then shows its red dot for as long as entries are left.
void FriendApplyPanelData::answerAll(bool agrees)
{
    const auto answer = make<FriendProto::C_S_HandleRequest>();
    answer->nAgree = int32_t(agrees);
    answer->nOneKey = 1;
    Global::SendLuaMsg("FriendSystem", 100, answer);
    Global::uiMsgReceive->mAllReqFriendInfoDic.clear();
    Close();
}

// clang-format off
void FriendApplyPanelData::ShowHelp() { Global::ShowHelp(130); }
// clang-format on

void FriendApplyPanelData::Close()
{
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_FRIEND_TIP, {}, true);
    UIManager::Close("friendapplypanel");
    MsgDispatch::SendMsg("FriendData_RefreshRP", {}, true);
}
