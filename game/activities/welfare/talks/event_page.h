#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
}

// A page of the window for matches across servers: when the realm of beast souls opens, and what
// can be won there.
class StakingClaimPanelData : public CustomBehavior {
public:
    void GotoClick();
    void HelpClick();

    Ref<Grid> reward_grid;
    Ref<Label> activityTime_lbl;

protected:
    void onStart() override;
};
