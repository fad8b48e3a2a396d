#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

// The skill page raises one skill to its highest level, and then all the others by one.
class SkillsRoad : public Road {
public:
    Routine travel() override;
};

// What two hours away have earned, and the way on to the settings.
class OfflineGainsRoad : public Road {
public:
    Routine travel() override;
};

// He attacks everybody, and so her; she rises again and strikes back, peaceful as she is.
class TwoFoesRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine findOther();
    Routine seeOtherFall();
};

// An attacker who has fled, the record of his deed, and somebody else's call for help.
class FeudRoad : public Road {
public:
    Routine travel() override;
};

}
