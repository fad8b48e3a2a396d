#pragma once

#include "sandbox/equipment/forge_road.h"

// A better piece prompts and is worn; the slots; strengthening once, and automatically until the
// stones end; a goal is activated.
struct EquipmentRoad : ForgeRoad {
    Routine travel() override;

private:
    Routine dress();
    Routine strengthen();
    Routine reachGoal();
};

// A beginner's better pieces are worn unasked, and drop into their slots.
struct AutoDressRoad : CellRoad {
    Routine travel() override;
};

// A weapon advances, lacks material, and reaches the end of its chain.
struct AdvanceRoad : ForgeRoad {
    Routine travel() override;
};

// A weapon lacks material, rises in quality, and is at the top.
struct ImproveRoad : ForgeRoad {
    Routine travel() override;
};
