#pragma once

#include "sandbox/tour/shared_road.h"

// He finds her notice in the hall and proposes. She refuses once, and then agrees.
struct ProposalRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    void haveGivenFlowers() const;
    Routine propose(Text words);
};

// Two go their own ways again, once the phrase is right.
struct DivorceRoad : sandbox::Road {
    Routine travel() override;
};
