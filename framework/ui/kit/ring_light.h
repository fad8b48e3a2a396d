#pragma once

#include "core/time/slots.h"

// How a light runs. It stays on each cell for `fast` seconds, and on the last ones for `slow`
// seconds.
struct RingPace {
    int32_t slowSteps = 5;  // how many of the last steps are slow
    double fast = 0.1, slow = 0.3;
    // Whole laps before the way to the prize, or one less if the prize is among the last cells.
    int32_t laps = 2;
    bool goesOn = false;  // starts where the light stands, not from the first cell
};

// A light that runs round a ring of cells, slows down, and stops on the won one.
//
//   RingLight roll{this, {.slowSteps = 6}};
//   roll.run(GoList, won, select_Light_spr->node(), {this, &Wheel::ShowWon}, dontPlayAnim);
class RingLight {
public:
    explicit RingLight(Object* owner, const RingPace& pace = {});

    // `won` counts from 0. `each` hears every cell that the light reaches, also the won one; then
    // `end` runs. With `skips` the light is on the won cell at once.
    void run(int32_t cells, int32_t won, const Callback<int32_t>& each, const Callback<>& end,
             bool skips = false);
    // Runs with a node as the light, which is put over the cells.
    void run(const List<Ref<Node>>& cells, int32_t won, const Ref<Node>& light,
             const Callback<>& end, bool skips = false);
    void skip();  // puts a running light on the won cell at once
    void stop();  // stops the light without calling `end`
    bool running() const;

private:
    Routine go(int32_t steps);
    void light(int32_t cell);
    void finish();
    void forget();

    Object* owner_;
    RingPace pace_;
    RoutineSlot routine_;  // goes on while the owner is hidden, so that its end always comes
    Callback<int32_t> each_;
    Callback<> end_;
    int32_t cells_ = 0, won_ = 0;
    int32_t at_ = -1;  // the cell that is lit; -1: none yet
};
