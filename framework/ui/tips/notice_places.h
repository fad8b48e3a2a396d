#pragma once

#include "engine/base/math.h"
#include "engine/names.h"

// Where things are seen that come and go by themselves. Windows leave two bands free for them, the
// lowest 40 units and the title; over the world they keep off the hero, his icons and the chat.
// Places count from the middle of the screen.
namespace noticePlaces {

Vec2 notice();
Vec2 power();
Vec2 news();  // the upper one of its two lines

// The gains of a moment stand side by side below a window, and above one another elsewhere.
struct Path {
    Vec2 from, to;
};
Path gain(int32_t number);
constexpr int32_t gainsAbreast = 3, middleOfGains = 2;

}
