#pragma once

#include "engine/names.h"
#include "messages/item.h"

// Items with something to say in every section of their tips, as the server tells of them.
namespace sandbox::tipExhibits {

// Where they lie.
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

// Of the worn weapon: two gems, an empty hole, and two that VIP levels open.
inline constexpr int64_t gemPower = 780;
inline constexpr std::array gems{7011, 7012, 0, 0, 0}, neededVips{0, 0, 0, 3, 6};

}
