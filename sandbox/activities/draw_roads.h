#pragma once

#include "sandbox/tour/road.h"

// The player breaks two golden eggs. For a third he would have to recharge.
struct GoldenEggsRoad : sandbox::Road {
    Routine travel() override;
};

// The player turns the diamond turntable once, and can't press again while it runs. Then he draws
// ten times at once, and opens a box.
struct DiamondTurntableRoad : sandbox::Road {
    Routine travel() override;
};

// The player spins the wheel with the pointer, and can't pay for more.
struct LuckyWheelRoad : sandbox::Road {
    Routine travel() override;
};

// The player draws from both wheels with a light. He looks at the records of the one, and claims a
// reward of the other.
struct RingDrawsRoad : sandbox::Road {
    Routine travel() override;
};

// The player turns the needle of the cornucopia. For a second time he hasn't recharged enough.
struct CornucopiaRoad : sandbox::Road {
    Routine travel() override;
};
