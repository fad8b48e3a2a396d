#pragma once

#include "engine/names.h"

// Taps a widget's middle twice with one quick finger, whatever has come up there by the second tap.
// An answer may arrive between the taps. KitTest::tap() never counts as the second of two quick
// taps.
void doubleTap(const Ref<Node>& widget);
void doubleTap(std::string_view widget);

// Taps the widget's middle five times like that, with `pause` seconds between the taps. The frame
// after the first tap lasts as long as the tap's work takes.
void tapFiveTimes(const Ref<Node>& widget, double pause, double workOfTheFirst = 0.02);
