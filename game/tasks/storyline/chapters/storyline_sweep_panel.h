/*
 * Shows the runs of a sweep as numbered rows. Init stores the runs and onStart builds the rows
 * from them, so Init has to come first.
 */
#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace copy_checkpoint {
struct SweepNode;
}

class StorylineSweepRow : public Component {
public:
    void SetInfo(const Ref<copy_checkpoint::SweepNode>& run, int32_t index);

    Ref<Label> number_lbl;
    Ref<Grid> sweepAward_grid;
};

// What the sweeps have brought, revealed item by item.
class StorylineSweepPanel : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the list of SweepNode
    void OnClickClose();

    Ref<Label> title;
    Ref<ScrollView> rewardScrollView;
    Ref<ScrollBar> awardScrollBar;
    Ref<Grid> rewardsGrid;
    // Template for the rows in rewardsGrid.
    Ref<StorylineSweepRow> sweepItem;

protected:
    void onStart() override;

private:
    Routine DoAnim();
    void scrollToEnd();

    // Left as it was if Init gets an empty value.
    List<Ref<copy_checkpoint::SweepNode>> commonAwardInfos;
};
