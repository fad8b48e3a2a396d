#pragma once

#include "engine/names.h"

// When a proposal has come: the one that the player looks at, or else the last one. Its panel
// counts down from that time.
namespace ProposalTime {

void begin(const Text& came);    // a momentText
int32_t left(int32_t patience);  // what is left of so many seconds; 0 if no proposal waits
void end();

}
