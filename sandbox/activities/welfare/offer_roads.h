#pragma once

#include "sandbox/tour/road.h"

// The player claims the free reward of a level. Then he buys the privilege, and claims the better
// reward too.
struct TokenLadderRoad : sandbox::Road {
    Routine travel() override;
};

// The player looks through offers that are only there for a while: cheap goods until they are sold
// out, a suit of fashion, and red packets. He also sees the gift of tomorrow.
struct OffersRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine rush();
    Routine buySuit();
    Routine takeRedPackets();
    Routine lookAhead();
};

// A new character gets the gift of his first login.
struct GreetingRoad : sandbox::Road {
    Routine travel() override;
};
