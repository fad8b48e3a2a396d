#pragma once

#include "sandbox/tour/road.h"

// The player uses all that belongs to the main screen itself. Then the buttons must find room on
// screens of different sizes.
struct MainScreenRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine useIcons();
    Routine walk();
    Routine useMouseAndKeys();
    Routine click(Text widget);
    Routine hearNews();
    Routine changeAttackMode();
    Routine grow();
    Routine tryScreen(int width, int height);
};
