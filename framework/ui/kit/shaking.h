#pragma once

#include "engine/names.h"

// What has just flown in asks to be noticed, and again five seconds later.
Routine shakeTwice(Ref<Node> node);
