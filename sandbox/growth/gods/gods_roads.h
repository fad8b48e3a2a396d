#pragma once

#include "sandbox/growth/growth_roads.h"
#include "sandbox/tour/shared_road.h"

// The player wins a god, raises him by a star, and advances him automatically up to the
// break-through.
struct GodsRoad : GrowthRoad {
    Routine travel() override;
};

// The player puts a god into a slot, turns into him among monsters, and strikes. He gets his own
// body back when the time is up, when he falls, on another map, and after a lost connection.
struct GodFormRoad : GrowthRoad {
    Routine travel() override;

private:
    Routine placeGod();
    Routine become();  // turns into the god, without waiting for him to rest
    Routine beHimself(Text cause);
    void fall();
};

// The first player turns into a god and back, and the second player sees both.
struct TwoGodsRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;
};
