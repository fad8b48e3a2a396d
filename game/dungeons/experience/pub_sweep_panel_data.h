#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/rows/common_award_info.h"

// Up to three ways to sweep a dungeon: each multiplies its rewards, and has a price in diamonds.
struct OldSweepParam : Object {
    List<Ref<CommonAwardInfo>> award;
    float freeScale = 1, firstScale = 1, secondScale = 1;
    int32_t freeCost = 0, firstCost = 0, secondCost = 0;  // below 0 there is no plain sweep
    Callback<> freeAction, firstAction, secondAction;
};

// The dialog in which one of them is chosen; so far of story copies only.
class PubSweepPanelData : public Component {
public:
    void OldInit(int32_t type, int32_t configId, const Ref<OldSweepParam>& param);
    void Close();

    Ref<Label> title;
    Ref<Grid> award_grid, offers_grid;
    Ref<Node> free_btn, first_btn, second_btn;

private:
    void offer(const Ref<Node>& button, bool isThere, float scale, int32_t cost,
               const Callback<>& action);
};
