#pragma once

#include "engine/names.h"
#include "messages/item.h"

// Items whose tips show every section that a tip can have.
namespace sandbox::tipExhibits {

// The positions of these items.
enum Position : int32_t {
    WornWeapon = -4,
    WornArray = -3802,  // two pieces of a suit
    WornArrayStone = -3804,
    Material = 0,
    Box,
    RefineStone,
    BetterWeapon,
    SpiritWeapon,
    PetClaws = 8000,
    WornGodStaff = 18001,
    DragonBall = 24000,
};

List<Ref<item::SingleItemData>> all();

// The gems of the worn weapon: two holes hold gems, two are empty, and a VIP grade opens the last.
inline constexpr int64_t gemPower = 780;
inline constexpr std::array gems{7011, 7012, 0, 0, 0}, neededVips{0, 0, 0, 0, 3};

}
