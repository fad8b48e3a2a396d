#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// A button that sends a request with each tap, however quickly they come.
class QuickTaps : public Component {};

namespace Ui {

// What a tap was meant for is under way: a request leaves. A quick second tap on the same button
// does nothing then, unless that has QuickTaps.
void spendTap();

// Whether what runs now was tapped for, and doesn't go on by itself.
bool isTap();

// A question comes up, maybe with the buttons of the last one: quick taps aren't meant for it.
void refuseQuickTaps();

void tap(Vec2 pixel);  // as a finger would that touches there and leaves

}

}
