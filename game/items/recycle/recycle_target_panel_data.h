#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace itemRecycle {
struct S_C_GetTargetAwardResult;
struct S_C_TargetPanel;
struct TargetNode;
}
struct itemRecycleTargetDB;

// One target of recycling: how far the player is, and the button that claims the reward.
class recycleTargetItemData : public Component {
public:
    void SetData(const Ref<itemRecycle::TargetNode>& target);
    void ChangeState(int32_t state);
    void CreatAward();
    void GetClick();

    Ref<Label> title_lbl, num_lbl, btn_lbl;
    Ref<Sprite> get_btn;
    Ref<Node> redpoint_go, hasGet_go;
    Ref<Grid> award_tf;
    Ref<itemRecycle::TargetNode> info;
    Ref<itemRecycleTargetDB> DB;
    DeedSlot claiming;
};

// All targets of recycling. Those whose rewards can be claimed come first.
class recycleTargetPanelData : public CustomBehavior {
public:
    void CreatItem(const Ref<itemRecycle::S_C_TargetPanel>& targets);
    void RefreshItemState(const Ref<itemRecycle::S_C_GetTargetAwardResult>& itemInfo);
    static int32_t ChangeState(int32_t state);  // returns the state's place in the order
    void ClickClose();

    Ref<Node> bgParent_tf;
    Ref<Grid> item_tf;
    Ref<recycleTargetItemData> item_go;

protected:
    void onCreate() override;
};
