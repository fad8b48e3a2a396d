#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// Awards are claimed and bought, a target leads to its boss, another is claimed; then the
// privileges themselves.
class BossPrivilegeRoad : public Road {
public:
    Routine travel() override;
};

// One draw, during which another one is refused, then ten without the light, and the record.
class BossTreasureRoad : public Road {
public:
    Routine travel() override;
};

}
