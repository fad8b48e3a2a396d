#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace FriendWndMsg {
struct MSG_S2C_FriendRecommendNode;
struct MSG_S2C_FriendRecommends;
}
class AddFriendPanelData;
class PubPowerData;

// A row with a player who could become a friend.
class RecommendFriendItemData : public Component {
public:
    void GetData(const Ref<FriendWndMsg::MSG_S2C_FriendRecommendNode>& player,
                 const Ref<AddFriendPanelData>& target);
    void AddFriend();

    Ref<Label> mName, mLevel;
    Ref<Sprite> mToXiang, mTouXiangBg;  // portrait and frame
    Ref<Node> mPower, mPubPowerBlueprint;
    int64_t roleID = 0;
    Ref<AddFriendPanelData> mTarget;
};

// The page over the friend panel where the player looks for friends. The server recommends players,
// or finds them by name.
class AddFriendPanelData : public BQBaseData {
public:
    void ChangeFriends();
    void FindFriends();
    void DestroyRecommendFriend(const Ref<RecommendFriendItemData>& row);
    void ClickOneKeyAddBtn();
    void ShowHelp();
    void Close();

    Ref<Node> mFriendItem;
    Ref<Grid> mFriendItemParant;
    Ref<ScrollView> mFriendItemList;
    Ref<TextInput> mFind_input;
    Ref<Node> mBgParent;
    Ref<Label> mTips;
    Ref<Sprite> mEffPanrent;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void SendMsg();  // asks for recommendations
    void showPlayers(const Ref<FriendWndMsg::MSG_S2C_FriendRecommends>& found);

    EffectSlot glow{this};
};
