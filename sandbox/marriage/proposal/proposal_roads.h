#pragma once

#include "sandbox/tour/shared_road.h"

// The first player finds the second one's notice in the hall and proposes to her. She refuses once,
// and then agrees.
struct ProposalRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    void haveGivenFlowers() const;
    Routine propose(Text words);
};

// A married player gets divorced. He has to write a certain phrase, and gets it wrong at first.
struct DivorceRoad : sandbox::Road {
    Routine travel() override;
};
