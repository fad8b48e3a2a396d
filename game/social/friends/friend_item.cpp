/*
 * Fills one row of the friend panel with a contact and answers its buttons. FriendItemData holds
 * the widgets and FriendItemLogic the behaviour: messages carry the filling, the selection and the
 * attribute panel from one to the other, while adding a friend goes through the LogicAddFriend
 * delegate. GetData has to come first, because the other handlers read the mParam, mTarget and
 * ullRoleID that it stores.
 */
#include "social/friends/friend_item.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "main_screen/controller/friend_requests.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "social/friends/contacts.h"
#include "social/friends/friend_data.h"

// clang-format off
void FriendItemData::onCreate() { pairWith("FriendItemLogic", "FriendItemData_Awake"); }
void FriendItemData::SeleteFriend() { tellLogic("FriendItemData_SeleteFriend"); }
void FriendItemData::ShowAttributePanel() { tellLogic("FriendItemData_ShowAttributePanel"); }
void FriendItemData::AddFriend() { LogicAddFriend(nullptr); }
// clang-format on

void FriendItemData::GetData(const Ref<FriendData>& panel, const ValueMap& contact, int32_t index)
{
    MsgDispatch::SendMsg("FriendItemData_GetData",
                         ValueMap{{"this", Ref<FriendItemData>(this)},
                                  {"target", panel},
                                  {"param", contact},
                                  {"index", index}},
                         true);
}

void FriendItemData::showChosen(bool isChosen)
{
    mBg->setSpriteName(isChosen ? "btn_bkdi1" : "btn_bkdi2");
    // Choosing a contact hides the point, but losing the choice doesn't bring it back. Only the
    // next GetData can show it again.
    if (isChosen)
        mRedPoint->setActive(false);
}

namespace LogicLibrary {

FriendItemLogic::FriendItemLogic() : ViewLogic("FriendItemData_Awake") {}

void FriendItemLogic::bind()
{
    Data->LogicAddFriend = {this, &FriendItemLogic::AddFriend};
    listenToView("FriendItemData_GetData", &FriendItemLogic::GetData);
    listenToView("FriendItemData_SeleteFriend", &FriendItemLogic::SeleteFriend);
    listenToView("FriendItemData_ShowAttributePanel", &FriendItemLogic::ShowAttributePanel);
}

void FriendItemLogic::GetData(const ValueMap& filling)
{
    const auto contact = filling.at("param").to<ValueMap>();
    const int64_t role = Contacts::roleOf(contact);
    mTarget = filling.at("target").to<Ref<FriendData>>();
    // What the relations hold about this role takes precedence. The contact passed in is the
    // fallback for a role that they don't list.
    mParam = Contacts::relations().get(role, contact);

    Data->ullRoleID = role;
    Data->mName->setText(StringHelper::GetShortName(mParam.at("name").to<Text>()));
    Data->mLevel->setText(
        Global::GetTotalLevelString(Contacts::number(mParam, "level").value_or(0), true));
    // A contact without "isNew" gets no red point. This has to run before showChosen, which hides
    // the point of the chosen row; the other way round, the point would reappear there.
    Data->mRedPoint->setActive(Contacts::partners().get(role, contact).get("isNew") == Value(true));
    Data->showChosen(role == mTarget->nowFriendID);
    showFace();
    showIntimacy();
}

void FriendItemLogic::showFace()
{
    const Text icon = Contacts::iconOf(mParam);
    Data->mTouXiang->setSpriteName(icon.empty() ? "head" : icon);

    // A frame named in the contact itself wins over the one worked out from frameOf.
    const Value named = mParam.get("headIconName");
    Data->mTouXiangBg->setSpriteName(
        named ? named.to<Text>() : Global::GetPlayerHeadIconBgName(Contacts::frameOf(mParam)));

    constexpr int32_t offline = 0, fightsAlone = 2;
    const std::optional<int32_t> state = Contacts::number(mParam, "online_state");
    // A missing state equals neither constant, so the sprite is hidden, as it is for state 1.
    // State 0 shows "img_lixian12" and state 2 shows "img_guaji01".
    Data->mUpLineStateSpr->node()->setActive(state == offline || state == fightsAlone);
    Data->mUpLineStateSpr->setSpriteName(state == offline ? "img_lixian12" : "img_guaji01");
}

void FriendItemLogic::showIntimacy()
{
    // The -1 stands for a missing value, so a love value of 0 is still shown as "0", while a
    // contact without one gets no label.
    const int32_t love = Contacts::number(mParam, "loveValue").value_or(-1);
    Data->mLoverIntimacy->node()->setActive(love >= 0);
    Data->mLoverIntimacy->setText(std::to_string(love));

    const std::optional<int32_t> intimacy = Contacts::number(mParam, "intimacy");
    // The button and the intimacy label exclude each other. An intimacy of 0 counts as present: it
    // shows "0" and hides the button.
    Data->mAddFrindBtn->setActive(!intimacy);
    Data->mFriendIntimacyLab->node()->setActive(intimacy.has_value());
    Data->mFriendIntimacyLab->setText(std::to_string(intimacy.value_or(0)));
}

void FriendItemLogic::SeleteFriend()
{
    mTarget->ShowNowFriendData(mParam.at("name").to<Text>(), Data->ullRoleID);
}

void FriendItemLogic::ShowAttributePanel()
{
    Global::uiMsgReceive->ShowPlayerAttribute(mParam);
}

void FriendItemLogic::AddFriend()
{
    ModelManager::Get<FriendRequests>()->send(Data->ullRoleID);
}

}
