#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace FuBenDisplayInfo {
struct otherReward;
}

// The rewards of one tier. If there are none, it says why.
class MatchPreviewAwardItemData : public Component {
public:
    void Init(const Ref<FuBenDisplayInfo::otherReward>& reward, int32_t tipType);

    Ref<Node> normal_go, empty_go;
    Ref<Label> desp_lbl, empty_lbl;
    Ref<Grid> award_grid;
};

// The preview of a battle's rewards, which the player opens during the battle. Two tiers stand
// above, and one below.
class MatchPreviewAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes "tipText", and the tiers as "awardList"
    void Close();

    Ref<Grid> up_grid;
    Ref<Node> down_tf;
    Ref<Label> downLabel_lbl;
    Ref<MatchPreviewAwardItemData> awardItem_pref;
};

// The preview of the rewards at 盘古之巅, in five groups.
class PanguPreviewAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void Close();

    Ref<Grid> up_grid, down_grid;
    Ref<MatchPreviewAwardItemData> awardItem_pref;
};
