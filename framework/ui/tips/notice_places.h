#pragma once

#include "engine/base/math.h"
#include "engine/names.h"

// Where notices are shown that come and go by themselves. Windows leave two bands free for them:
// the lowest 40 units and the title. Without a window, notices keep clear of the hero, the icons
// and the chat. Places count from the middle of the screen.
namespace noticePlaces {

Vec2 notice();
Vec2 power();
Vec2 news();  // the place of the upper of its two lines

// The way of a notice that tells a gain. Several of them stand side by side below a window, or
// above one another where there is no window.
struct Path {
    Vec2 from, to;
};
Path gain(int32_t number);
constexpr int32_t gainsAbreast = 3, middleOfGains = 2;

}
