#pragma once

#include "sandbox/equipment/forge_road.h"

// The player wears a better piece that the prompt offers. He strengthens it once, then
// automatically until the stones end, and activates a goal.
struct EquipmentRoad : ForgeRoad {
    Routine travel() override;

private:
    Routine dress();
    Routine strengthen();
    Routine reachGoal();
};

// A beginner's better pieces are put on without a question, and drop into their slots.
struct AutoDressRoad : CellRoad {
    Routine travel() override;
};

// The player advances a weapon, lacks material for the next step, and reaches the end of its chain.
struct AdvanceRoad : ForgeRoad {
    Routine travel() override;
};

// The player lacks material to raise a weapon's quality, gets it, and raises the weapon to the top.
struct ImproveRoad : ForgeRoad {
    Routine travel() override;
};
