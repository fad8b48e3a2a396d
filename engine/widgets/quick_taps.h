#pragma once

#include "engine/scene/component.h"

namespace engine {

// A button that sends a request with each tap, however quickly they come.
class QuickTaps : public Component {};

namespace Ui {

// What a tap was meant for is under way: a request leaves, or a question comes up. A quick second
// tap on the same button does nothing then, unless that has QuickTaps.
void spendTap();

}

}
