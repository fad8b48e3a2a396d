/*
 * Works out beforehand how many steps the light needs, so that a coroutine ends exactly on the won
 * cell, and hands each lit cell to a callback. A full run, a skipped one and an empty ring all end
 * in `finish`; `stop` and a dead owner only drop the callbacks.
 */
#include "ui/kit/ring_light.h"

#include "core/global.h"

RingLight::RingLight(Object* owner, const RingPace& pace) : owner_(owner), pace_(pace) {}

void RingLight::run(int32_t cells, int32_t won, const Callback<int32_t>& each,
                    const Callback<>& end, bool skips)
{
    cells_ = cells;
    // A prize outside the ring counts as the last cell.
    won_ = won >= 0 && won < cells ? won : cells - 1;
    each_ = each;
    end_ = end;
    if (skips || cells < 1)
        return finish();

    const int32_t first = pace_.goesOn ? (at_ + 1) % cells : 0;
    const int32_t way = (won_ - first + cells) % cells + 1;
    const bool isAmongLast = way > cells - pace_.slowSteps;
    at_ = first - 1;
    // With 8 cells, prize 2 and the default pace, the way is 3 and the light takes 3 + 8 * 2 = 19
    // steps. For prize 3 the way is 4, more than 8 - 5, so one lap falls away: 12 steps.
    routine_.start(go(way + cells * std::max(pace_.laps - (isAmongLast ? 1 : 0), 0)));
}

void RingLight::run(const List<Ref<Node>>& cells, int32_t won, const Ref<Node>& light,
                    const Callback<>& end, bool skips)
{
    const auto move = [cells, light](int32_t cell) {
        light->setActive(true);
        light->setPosition(cells[cell]->position());
    };
    run(cells.size(), won, {light, move}, end, skips);
}

Routine RingLight::go(int32_t steps)
{
    for (int32_t left = steps; left > 0; --left) {
        if (owner_->dead()) {
            forget();
            co_return;
        }
        light((at_ + 1) % cells_);
        co_await seconds(left > pace_.slowSteps ? pace_.fast : pace_.slow);
    }
    finish();
}

void RingLight::light(int32_t cell)
{
    at_ = cell;
    each_(cell);
}

void RingLight::finish()
{
    routine_.stop();
    if (cells_ > 0 && at_ != won_)
        light(won_);
    // `end` may start a new run, so the old callbacks are cleared before it is called, not after.
    const Callback<> end = end_;
    forget();
    end();
}

// The callbacks are dropped after a run, because they keep the panel alive that holds this light.
void RingLight::forget()
{
    each_ = nullptr;
    end_ = nullptr;
}

void RingLight::skip()
{
    if (running())
        finish();
}

void RingLight::stop()
{
    routine_.stop();
    forget();
}

bool RingLight::running() const
{
    return routine_.running();
}
