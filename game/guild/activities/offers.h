#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

#include <functional>
#include <optional>

// What the pages of the guild's activities have in common.

Text timeLeftText(int32_t seconds);  // of an activity

// Whether he buys that thing for so many diamonds; none while it isn't for sale.
using PriceNow = std::function<std::optional<int64_t>()>;
void askToBuy(const Text& name, const PriceNow& price, const Callback<>& yes);
