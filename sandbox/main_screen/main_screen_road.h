#pragma once

#include "sandbox/tour/road.h"

// Everything that the main screen itself does, and its look on three screens.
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
