#pragma once

#include "sandbox/tour/road.h"

// The golden eggs: one is broken, and then no smash is left.
struct GoldenEggsRoad : sandbox::Road {
    Routine travel() override;
};

// The diamond turntable: one draw, a press while it runs, ten at once, and a box.
struct DiamondTurntableRoad : sandbox::Road {
    Routine travel() override;
};

// The wheel with a pointer: a spin, and one that he can't pay.
struct LuckyWheelRoad : sandbox::Road {
    Routine travel() override;
};

// The two draws with a light: their prizes, records and rewards.
struct RingDrawsRoad : sandbox::Road {
    Routine travel() override;
};

// The cornucopia: the needle turns, and then the recharge doesn't reach.
struct CornucopiaRoad : sandbox::Road {
    Routine travel() override;
};
