#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

class FriendData;

// A row of the friend panel, with a contact.
class FriendItemData : public BQBaseData {
public:
    void GetData(const Ref<FriendData>& panel, const ValueMap& contact, int32_t index);
    void SeleteFriend();
    void ShowAttributePanel();
    void AddFriend();
    void showChosen(bool isChosen);  // also removes the red point of the chosen contact

    Ref<Sprite> mBg;
    Ref<Label> mName, mLevel;
    Ref<Sprite> mTouXiang, mTouXiangBg;  // portrait and frame
    Ref<Label> mFriendIntimacyLab, mLoverIntimacy;
    Ref<Node> mAddFrindBtn;
    Ref<Sprite> mUpLineStateSpr;  // tells that the contact is offline or fights by himself
    Ref<Node> mRedPoint;
    int64_t ullRoleID = 0;
    DataCallLogic LogicAddFriend;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class FriendItemLogic : public ViewLogic<FriendItemData> {
public:
    FriendItemLogic();

    void GetData(const ValueMap& filling);  // "target" is the panel, "param" the contact
    void SeleteFriend();
    void ShowAttributePanel();
    void AddFriend();

    ValueMap mParam;
    Ref<FriendData> mTarget;

private:
    void bind() override;
    void showFace();
    void showIntimacy();
};

}
