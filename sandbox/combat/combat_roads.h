#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

// The player raises one skill to its highest level on the skill page, and then all the others by
// one level.
class SkillsRoad : public Road {
public:
    Routine travel() override;
};

// The player sees what he has earned in two hours of absence, and goes on to the settings.
class OfflineGainsRoad : public Road {
public:
    Routine travel() override;
};

// The first player attacks everybody, and so kills the second. She revives and strikes back,
// although she stays in the mode of peace.
class TwoFoesRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine findOther();
    Routine seeOtherFall();
};

// The player reads who has attacked and killed him, answers somebody's call for help, and then
// calls for help himself.
class FeudRoad : public Road {
public:
    Routine travel() override;
};

}
