#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The player reads the name plates on the square, and changes the line. By the area map he walks to
// the herbs, with fly shoes he reaches the field, and by the world map a cave, which he leaves
// again.
class AreaMapRoad : public Road {
public:
    Routine travel() override;

private:
    Routine readPlates();
    Routine changeLine();
    Routine walkByMap();
    Routine gather();
    Routine useFlyShoes();
    Routine visitCave();

    Routine tapOnMap(int32_t x, int32_t y);
};

}
