#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The player claims the awards of his levels, and buys those for payers. One target brings a
// reward, and another leads him to its boss. Then he buys a boss privilege.
class BossPrivilegeRoad : public Road {
public:
    Routine travel() override;
};

// The player draws a treasure, can't draw again meanwhile, draws ten more without the animation,
// and looks at the record.
class BossTreasureRoad : public Road {
public:
    Routine travel() override;
};

}
