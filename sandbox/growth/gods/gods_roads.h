#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// A god is won, gains a star, and rises through a phase by himself up to the break-through.
struct GodsRoad : GrowthRoad {
    Routine travel() override;
};

// The hero puts a god into a slot, becomes him among monsters, strikes, and is himself again: when
// the time is up, when he falls, on another map, and after a lost line.
struct GodFormRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine placeGod();
    Routine become();  // the god, who has rested
    Routine beHimself(Text cause);
    void fall();
};

// Another player sees him become the god, and himself again.
struct TwoGodsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
