#pragma once

#include "core/time/slots.h"

// How a light runs. A part of a second passes at each cell.
struct RingPace {
    int32_t slowSteps = 5;  // the last ones, before it stops
    double fast = 0.1, slow = 0.3;
    int32_t laps = 2;     // whole ones; one less where the prize is among the last cells
    bool goesOn = false;  // from where it stands, not from the first cell
};

// A light that runs round a ring of cells, slows down, and stops on the won one.
//
//   RingLight roll{this, {.slowSteps = 6}};
//   roll.run(GoList, won, select_Light_spr->node(), {this, &Wheel::ShowWon}, dontPlayAnim);
class RingLight {
public:
    explicit RingLight(Object* owner, const RingPace& pace = {});

    // `won` counts from 0. `each` hears the cells that the light reaches, the won one too, before
    // `end` runs. One that skips is there at once.
    void run(int32_t cells, int32_t won, const Callback<int32_t>& each, const Callback<>& end,
             bool skips = false);
    // The light is a node, which is put over the cells.
    void run(const List<Ref<Node>>& cells, int32_t won, const Ref<Node>& light,
             const Callback<>& end, bool skips = false);
    void skip();  // one that runs is there at once
    void stop();  // without its end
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
    int32_t at_ = -1;  // the cell that is lit; none yet
};
