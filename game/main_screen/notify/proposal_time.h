#pragma once

#include "engine/names.h"

// When the proposal came that the player looks at, or else the last one. Its panel counts from it.
namespace ProposalTime {

void begin(const Text& came);    // a momentText
int32_t left(int32_t patience);  // of so many seconds; 0 where nothing is pending
void end();

}
