#pragma once

#include "engine/names.h"

// The positions at which the hero wears his equipment, his spirit equipment and his other pieces.
struct EquipPos {
    static constexpr int32_t EQUIP_WEAPON = -4, EQUIP_CLOTH = -6, EQUIP_HAT = -8,
                             EQUIP_BANGLE = -10, EQUIP_SHOULDERPAD = -12, EQUIP_WAISTBAND = -14,
                             EQUIP_SHOES = -16, EQUIP_GAITER = -18;
    static constexpr int32_t SPIRITEQUIP_WEAPON = 6004, SPIRITEQUIP_CLOTH = 6006,
                             SPIRITEQUIP_HAT = 6008, SPIRITEQUIP_BANGLE = 6010,
                             SPIRITEQUIP_SHOULDERPAD = 6012, SPIRITEQUIP_WAISTBAND = 6014,
                             SPIRITEQUIP_SHOES = 6016, SPIRITEQUIP_GAITER = 6018;
    static constexpr int32_t holyDevice = -20, godSoldier = -22, talisman = -28, shirt = -34;
    static constexpr int32_t none = std::numeric_limits<int32_t>::max();

    // Returns the first `count` positions, in the order in which the forge lists them (8, or 10
    // with the jewelry), or in which they stand around a figure (8, 12 or 16).
    static List<int32_t> inTheForge(int32_t count);
    static List<int32_t> aroundTheFigure(int32_t count);

    // Returns the caption of an empty slot in the forge, such as "no weapon", or nothing for a
    // position that the forge doesn't list.
    static Text emptyName(int32_t position);
};
