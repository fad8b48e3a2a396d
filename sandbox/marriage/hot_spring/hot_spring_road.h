#pragma once

#include "sandbox/samples/sample.h"
#include "sandbox/tour/shared_road.h"

// Two players meet in the hot spring: he buys a boat, and she joins him in it and leaves it again.
struct HotSpringRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine bathe();
};

struct HotSpringSamples : Sample {
    static void hotspringleftpanel();
    static void hotspringboatpanel();
    static void hotspringboatitem();
    static void hotspringselectplayerpanel();
    static void hotspringselectplayeritem();
};
