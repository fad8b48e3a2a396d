#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// Name plates on the square, a change of line, by the area map to the herbs, with fly shoes to the
// field, by the world map into the cave, and out again.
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
    Routine enter(Text map);
};

}
