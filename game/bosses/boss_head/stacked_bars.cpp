/*
 * Divides a boss's health into equal bars: countFor picks their number, from which of() works out
 * how many are left and how full the top one is.
 */
#include "bosses/boss_head/stacked_bars.h"

#include "config/json_db.h"
#include "tables/mondefDB.h"

// Health that the bars can't share evenly lies above the top one, which counts as full until it is
// gone.
StackedBars StackedBars::of(int64_t health, int64_t most, int32_t bars)
{
    // With 100 health in 3 bars the size is 33. Health 99 still shows three full bars, 66 shows
    // two full ones, and 50 shows two with the top one at 17/33. The lower limits of 1 prevent a
    // division by zero.
    const int64_t size = std::max<int64_t>(most / std::max(bars, 1), 1);
    if (health <= 0)
        return {0, 0};
    if (health >= std::min(size * bars, most))
        return {bars, 1};
    const int64_t rest = health % size;
    return rest == 0 ? StackedBars{int32_t(health / size), 1}
                     : StackedBars{int32_t(health / size) + 1, float(rest) / float(size)};
}

int32_t StackedBars::countFor(int32_t monster, int64_t most)
{
    static constexpr struct {
        int64_t upTo;
        int32_t bars;
    } steps[] = {{1'000'000, 1}, {4'000'000, 5}, {20'000'000, 10}, {50'000'000, 20}};
    if (const Ref<mondefDB> row = JsonDB::Get_mondefDB(monster); row && row->_blood_num > 0)
        return row->_blood_num;
    const auto step =
        std::ranges::find_if(steps, [&](const auto& one) { return most <= one.upTo; });
    return step == std::end(steps) ? 30 : step->bars;
}
