#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What the pages of the guild's activities have in common.

Text timeLeftText(int32_t seconds);  // of an activity

// Whether he buys that thing for so many diamonds.
void askToBuy(const Text& name, int64_t price, const Callback<>& yes);
