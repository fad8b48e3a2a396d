#pragma once

#include <cstdint>

namespace sandbox {

// Returns the number of today by the local clock. Day 0 was a Monday, so every seventh day begins a
// week, and events of several days follow one another in rounds.
int32_t dayNumber();
int32_t eventSecondsLeft(int32_t days);  // the rest of the present round

// Returns the seconds left of an offer that lasts `lasts` seconds from the player's first look at
// it, and 0 when it is over. The first call sets `end`.
int32_t offerSecondsLeft(int64_t& end, int32_t lasts);

}
