#pragma once

#include "core/custom_behavior.h"

namespace GameActivity {
struct NotifyRewardInfo;
}
namespace engine {
class Grid;
class Label;
class Sprite;
}

// A goal of an activity, with its rewards and its button.
class ActivityGoal : public CustomBehavior {
public:
    using Goal = Ref<GameActivity::NotifyRewardInfo>;

    virtual void InitSub(const Goal& goal);
    void FreshButton();  // to be called after the goal's state has changed
    void LQ_Click();

    Goal goal() const;

    Ref<Label> despText_lbl;
    Ref<Grid> reward_grid;
    Ref<Sprite> claim_spr, got_spr;
    Ref<Node> redPoint_go;
    Ref<Node> haveGo;  // covers the row of a claimed goal

private:
    Goal goal_;
};

// A goal that exchanges items for its rewards. The number of exchanges may be limited, for each
// player or for the whole server.
class ActivityExchange : public ActivityGoal {
public:
    void InitSub(const Goal& goal) override;

    Ref<Grid> source_grid;
    Ref<Label> limit_lbl;
};
