#pragma once

#include "sandbox/equipment/forge_road.h"
#include "sandbox/tour/shared_road.h"

// A road into the mount's own window.
struct MountWindowRoad : ForgeRoad {
protected:
    Routine openPage(Text tab);
};

// The mount eats one kind of food, then all, advances by hand and by itself until the material is
// gone, gets a new look, and a name.
struct MountGrowthRoad : MountWindowRoad {
    Routine travel() override;

private:
    Routine feed();
    Routine advance();
    Routine rename();
    Routine takeElixirs();
};

// He takes her along on his winged horse; she gets off. The second time she doesn't answer.
struct SharedRideRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine invite();
};
