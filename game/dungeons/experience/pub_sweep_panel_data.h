#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"

struct copy_common_configDB;

// One way to sweep a dungeon.
struct SweepOffer {
    float scale = 1;   // the multiple of the rewards
    int64_t cost = 0;  // in diamonds; below 0 there is no such offer
    Text tip;          // shown if there is no price
    Callback<> action;
    bool needGrey = false;
};

// What the dialog shows for a dungeon that brings its own offers.
struct OldSweepParam : Object {
    Rewards award;
    Text desp;  // shown instead of the rewards, unless it is empty
    SweepOffer free;
    SweepOffer first, second;  // shown if they multiply the rewards or have a price
};

class SweepOfferButton : public Component {
public:
    void show(const SweepOffer& offer, const Text& caption);

    Ref<Node> ground_btn, cost_go;
    Ref<Label> scale_lbl, cost_lbl, tip_lbl;
};

// The dialog in which the player chooses how to sweep a dungeon. Each page keeps one of its own.
class PubSweepPanelData : public Component {
public:
    // Shows the offers for types that are swept with ExperiencePanelLogic::SweepCopy. They come
    // from `floor`, the highest that the player has cleared. Only scripts use the parents.
    void CommonInit(int32_t type, int32_t allMaxLayer, int32_t todayMaxLayer,
                    const Ref<Node>& parent, const Rewards& awards,
                    const Ref<copy_common_configDB>& floor, const Text& desp = {});
    void OldInit(int32_t type, int32_t configId, const Ref<Node>& parent,
                 const Ref<OldSweepParam>& param, int32_t layer = 0);
    void CloseSweepPanel();

    Ref<Label> sweepMax_lbl;  // how far a sweep reaches
    Ref<Node> award_go, desp_go;
    Ref<Grid> awardGrid_grid;
    Ref<ScrollView> award_sv;
    Ref<Label> desp_lbl;
    Ref<Grid> sweepGrid_grid;
    Ref<SweepOfferButton> sweepFree_btn, sweepBuyFirst_btn, sweepBuySecond_btn;

private:
    void show(const OldSweepParam& param);
    void showOffer(const Ref<SweepOfferButton>& button, const SweepOffer& offer, bool isThere,
                   const Text& caption);
};
