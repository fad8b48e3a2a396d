#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}
class FriendApplyPanelData;
class PubPowerData;

// A row with a player who asks to become a friend.
class FriendApplyItemData : public Component {
public:
    void GetData(const Ref<CommonSpace::PlayerFacadeInfo>& player,
                 const Ref<FriendApplyPanelData>& target);
    void AddFriend();

    Ref<Label> mName, mLevel;
    Ref<Sprite> mToXiang, mTouXiangBg;  // portrait and frame
    Ref<Node> mPowerParent, mPubPowerBlueprint;
    int64_t ullRoleID = 0;
    Ref<FriendApplyPanelData> mTarget;
    Ref<PubPowerData> mPubPowerData;
};

// The page 好友申请: the requests that the in-game controller has collected.
class FriendApplyPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void CreateItem();
    void DestroyFriendApply();
    void Clear_Click();
    void OneKeyAddFriendsData();  // agrees to all
    void ShowHelp();
    void Close();

    Ref<Grid> ItemParent;
    Ref<Node> Item, mBgParent;
    Ref<Node> none_go;
    Ref<Label> mTips;
    Ref<Sprite> uiEffect_spr;

protected:
    void onStart() override;

private:
    void answerAll(bool agrees);

    EffectSlot glow{this};
};
