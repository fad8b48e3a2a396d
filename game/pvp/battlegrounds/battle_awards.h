#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace FuBenDisplayInfo {
struct otherReward;
}

// What one tier gets, or where there is nothing, why.
class MatchPreviewAwardItemData : public Component {
public:
    void Init(const Ref<FuBenDisplayInfo::otherReward>& reward, int32_t tipType);

    Ref<Node> normal_go, empty_go;
    Ref<Label> desp_lbl, empty_lbl;
    Ref<Grid> award_grid;
};

// The rewards of a battle, seen from the battle: two tiers above, one below.
class MatchPreviewAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // "tipText", and "awardList" of tiers
    void Close();

    Ref<Grid> up_grid;
    Ref<Node> down_tf;
    Ref<Label> downLabel_lbl;
    Ref<MatchPreviewAwardItemData> awardItem_pref;
};

// Those of the summit: five groups, with the player's own place among them.
class PanguPreviewAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void Close();

    Ref<Grid> up_grid, down_grid;
    Ref<MatchPreviewAwardItemData> awardItem_pref;
};
