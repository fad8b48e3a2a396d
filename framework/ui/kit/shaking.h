#pragma once

#include "engine/names.h"

// Shakes a node that has just flown in, and again after five seconds, so that it is noticed.
Routine shakeTwice(Ref<Node> node);
