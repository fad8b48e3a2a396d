#pragma once

#include "engine/names.h"

// Two quick taps of one finger in a widget's middle, whatever comes up there meanwhile, with time
// for an answer in between. A `tap` of the kit, however soon after another, is one by itself.
void doubleTap(const Ref<Node>& widget);
void doubleTap(std::string_view widget);

// Five of them, with so many seconds between, and the frame of the first as long as its work takes.
void tapFiveTimes(const Ref<Node>& widget, double pause, double workOfTheFirst = 0.02);
