#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

#include <functional>
#include <optional>

// What the pages of the guild's activities have in common.

Text timeLeftText(int32_t seconds);  // tells how long an activity still lasts

// Asks the player whether he buys an item at its present price in diamonds. `price` returns none
// while the item isn't for sale.
using PriceNow = std::function<std::optional<int64_t>()>;
void askToBuy(const Text& name, const PriceNow& price, const Callback<>& yes);
