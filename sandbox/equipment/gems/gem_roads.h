#pragma once

#include "sandbox/equipment/forge_road.h"

// A road to one tab of the forge, with an empty bag and a fine sword.
struct SwordRoad : ForgeRoad {
protected:
    Routine enterWithSword();
    Routine openTab(Text caption);
};

// The player inlays gems one by one and all at once, raises one, composes others, and takes one
// out. He polishes a gem with sand, and then has none left.
struct GemsRoad : SwordRoad {
    Routine travel() override;

private:
    Routine polish();
};

// The player can enchant neither without a gem nor without dust. A failure fills a part of the bar,
// a charm makes the next attempt sure, and the sword's tip counts the new power.
struct EnchantRoad : SwordRoad {
    Routine travel() override;

private:
    Routine failOnce();
    Routine expectPowerOfTheSword();
};

// The player wakes and raises the spirit of a sword, until he has too few stones.
struct AppendSpiritRoad : SwordRoad {
    Routine travel() override;
};

// The player refines a sword. He fills an empty slot, draws another attribute into it, and restores
// the old one. Then he has no material left.
struct RefineRoad : SwordRoad {
    Routine travel() override;
};

// The player prays once for a sword, then automatically until the stones are gone. He locks one of
// its lines and resets the others.
struct PrayerRoad : SwordRoad {
    Routine travel() override;
};

// The player raises a worn necklace to its next phase, and then a guard. For a bangle's higher
// quality he lacks the jade.
struct JewelryRoad : SwordRoad {
    Routine travel() override;
};
