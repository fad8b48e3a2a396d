#pragma once

#include "engine/names.h"

// When the pending proposal came. Its icon and its panel both count from it, and whoever ends it
// first gives the answer.
namespace ProposalTime {

void begin();
int32_t left(int32_t patience);  // of so many seconds; 0 where nothing is pending
bool end();                      // false if it has been answered already

}
