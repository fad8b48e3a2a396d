#pragma once

#include "engine/widgets/widget.h"
#include "items/cells/item_cells.h"
#include "ui/kit/ring_light.h"

// A ring of prizes. A light runs round it, and frames mark what was won.
class PrizeRing {
public:
    PrizeRing(Object* owner, const RingPace& pace) : light_(owner, pace) {}

    void use(const List<Ref<Node>>& places, const List<Ref<Node>>& frames, const Ref<Node>& light);
    void show(const Rewards& prizes);
    // Runs the light to the last place in `won`, then marks them all. Places count from 1.
    void roll(const List<int32_t>& won, const Callback<>& end, bool skips);
    void skip() { light_.skip(); }  // puts a running light on the won place at once
    bool running() const { return light_.running(); }

private:
    void markWon(const List<int32_t>& won);

    List<Ref<Node>> places_, frames_;
    Ref<Node> lightNode_;
    RingLight light_;
};

// Tells the chat what was won.
void tellPrizes(const Rewards& prizes);
