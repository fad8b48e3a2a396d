/*
 * Builds a fixed set of items, each with the details that some section of a tip needs. Every item
 * starts in exhibit, which gives it its type, count and position; the other helpers then write
 * strength, prayers, attributes or stars into the same record. all gathers the finished items, and
 * whoever hands them out finds the place of each in its pos.
 */
#include "sandbox/items/tip_exhibits.h"

#include "sandbox/equipment/append_spirit/append_spirit_server.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox::tipExhibits {

namespace {

using Exhibit = Ref<item::SingleItemData>;
enum DetailGroup { Pet = 3, GrowthSystem = 5, Excellent = 7 };

Exhibit exhibit(Position position, int32_t type, int32_t count = 1)
{
    const Exhibit made = Belongings::makeItem(type, count);
    made->pos = position;
    return made;
}

// Adds one group and keeps those already there. {{1, 800}, {11, 240}} becomes a group with two
// entries, the first with subKey 1 and value 800.
void addAttributes(const Exhibit& exhibit, DetailGroup group, const Map<int32_t, int64_t>& values)
{
    const auto detail = make<item::AttrInfo>();
    detail->key = group;
    detail->kvList = listOf(values, &item::AttrKeyValue::subKey, &item::AttrKeyValue::value);
    exhibit->extAttr->attrInfoList.add(detail);
}

Exhibit wornWeapon()
{
    // The level 13 is what a road later looks for as "+13" behind the name of this weapon.
    const Exhibit weapon = ForgeServer::strengthened(exhibit(WornWeapon, 20202), 13);
    weapon->wpData->washPrayAdd1 = 18;
    weapon->wpData->washPrayflags1 = 10002;
    AppendSpiritServer::setLevel(weapon, 2);
    return weapon;
}

Exhibit betterWeapon()
{
    const Exhibit weapon = exhibit(BetterWeapon, 20304);
    weapon->baseData->ce = 5320;
    // Six days and a minute, 518460 in all, so a countdown in seconds still holds six full days
    // during its first minute.
    weapon->baseData->remainTime = 6 * 86400 + 60;
    weapon->wpData->washPrayAdd1 = 240;
    weapon->wpData->washPrayflags1 = 31008;
    ItemDetail::stars.set(*weapon, 2);
    addAttributes(weapon, Excellent, {{1, 800}, {11, 240}});
    return weapon;
}

Exhibit suitPiece(Position position, int32_t type)
{
    const Exhibit piece = exhibit(position, type);
    piece->baseData->ce = 960;
    ItemDetail::suitGrade.set(*piece, 1);
    addAttributes(piece, GrowthSystem, {{1, 320}, {6, 10}});
    return piece;
}

}

List<Exhibit> all()
{
    const Exhibit stone = exhibit(RefineStone, 7004);
    // The refine data is made here before it is filled, whereas the helpers write straight into
    // parts such as baseData and wpData.
    stone->refineData = make<item::RefineData>();
    stone->refineData->refineIdList = {1, 2};

    const Exhibit spirit = exhibit(SpiritWeapon, 130002);
    spirit->purifyData->purifyLevel = 3;

    const Exhibit claws = exhibit(PetClaws, 150001);
    ItemDetail::petUpgrades.set(*claws, 2);
    addAttributes(claws, Pet, {{1, 450}, {7, 80}});

    return {wornWeapon(),
            suitPiece(WornArray, 320001),
            suitPiece(WornArrayStone, 320002),
            exhibit(Material, 7001, 12),
            exhibit(Box, 7002, 3),
            stone,
            betterWeapon(),
            spirit,
            claws,
            exhibit(WornGodStaff, 400001),
            exhibit(DragonBall, 250001)};
}

}
