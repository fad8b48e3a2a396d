#pragma once

#include "sandbox/equipment/forge_road.h"

// A road to one tab of the forge, with an empty bag and a fine sword.
struct SwordRoad : ForgeRoad {
protected:
    Routine enterWithSword();
    Routine openTab(Text caption);
};

// Inlaying by a tap and by one key, raising, composing, extracting; polishing, also without sand.
struct GemsRoad : SwordRoad {
    Routine travel() override;

private:
    Routine polish();
};

// Failures fill the bar, a sure material raises the gem, and the piece's tip counts it; then the
// materials are gone.
struct EnchantRoad : SwordRoad {
    Routine travel() override;

private:
    Routine failOnce();
    Routine expectPowerOfTheSword();
};

// A sword's spirit wakes and grows, until there are too few stones.
struct AppendSpiritRoad : SwordRoad {
    Routine travel() override;
};

// An empty slot is filled; a filled one is drawn anew and restored; no material is left.
struct RefineRoad : SwordRoad {
    Routine travel() override;
};

// One prayer, automatic ones until the material is gone, and a wash with a locked line.
struct PrayerRoad : SwordRoad {
    Routine travel() override;
};

// From the tip of a worn necklace: its next phase, a bangle's quality without material, a guard.
struct JewelryRoad : SwordRoad {
    Routine travel() override;
};
