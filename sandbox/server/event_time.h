#pragma once

#include <cstdint>

namespace sandbox {

// Days by the clock on the wall, counted from a Monday. So every seventh begins a week, and events
// of so many days follow one another in rounds.
int32_t dayNumber();
int32_t eventSecondsLeft(int32_t days);  // of the round that is under way

// Of an offer that lasts so long from the first look on; 0 once it is over.
int32_t offerSecondsLeft(int64_t& end, int32_t lasts);

}
