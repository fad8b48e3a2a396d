#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// A button that sends a request with each tap, however quickly they come.
class QuickTaps : public Component {};

namespace Ui {

// What a tap was meant for is under way: a request leaves, or a question comes up. A quick second
// tap on the same button does nothing then, unless that has QuickTaps.
void spendTap();

void tap(Vec2 pixel);  // as a finger would that touches there and leaves

}

}
