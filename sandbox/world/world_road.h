#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The player walks through the village by finger, joystick and keys, leaps over the stream, and
// goes on to the field and the cave.
class WorldRoad : public Road {
public:
    Routine travel() override;

private:
    Routine meetVillagers();
    Routine walkBehindHouse();
    Routine useOtherControls();
    Routine crossStream();
    Routine goThroughPortals();

    Routine tapGround(int32_t x, int32_t y);
    Routine walkTo(int32_t x, int32_t y);  // sends him as a task's link does
    Routine reach(int32_t x, int32_t y);
};

}
