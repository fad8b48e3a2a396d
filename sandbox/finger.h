#pragma once

#include "engine/platform/input.h"
#include "engine/names.h"

// A player's finger, for the tour and for tests.
namespace sandbox::Finger {

// In the widget's middle, whatever lies there. A tap is Began in one frame and Ended in the next.
void touch(const Ref<Node>& widget, Phase phase);

// A widget of that name that a tap would reach now; none while all such are hidden or covered.
Ref<Node> reachable(std::string_view name);

}
