#pragma once

#include "sandbox/tour/road.h"

// A level's gift, then the privilege, and its better gifts.
struct TokenLadderRoad : sandbox::Road {
    Routine travel() override;
};

// What is sold for a while: cheap goods until they are sold out, a suit, red packets; and the gift
// that tomorrow will bring.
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
