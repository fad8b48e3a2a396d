/*
 * Sorts item type ids into kinds by fixed number ranges, or by short lists where the ids are
 * scattered. The tests keep no state and look nothing up, so an id passes whether or not such an
 * item exists. Kinds overlap: 25000 is a weapon, a normal equip and an equip at once, so a chain
 * of tests must ask for the narrow kind first. A few tests near the end take a sub type or a flag
 * word instead of a type id.
 */
#include "engine/base/math.h"
#include "protocol/records/item_def.h"

#include <algorithm>

namespace InterMsg {

using engine::isWithin;

// Searches from front to back, which is enough for lists of a few ids.
static bool isOneOf(int32_t number, std::initializer_list<int32_t> numbers)
{
    return std::ranges::find(numbers, number) != numbers.end();
}

bool InterItemDef::IsMaterial(int32_t typeid_)
{
    return isWithin(typeid_, 1, 19999);
}

// Lies inside the range of IsMaterial() but stops short of 19000, where the block of resource ids
// starts. Gold (19011) is thus a material but not dissipative, while the relive coin (1240) is
// both.
bool InterItemDef::IsDissipative(int32_t type_id)
{
    return isWithin(type_id, 1, 18999);
}

bool InterItemDef::IsEscapeItems(int32_t type_id)
{
    return isWithin(type_id, 10001, 10006) || type_id == 10041;
}

bool InterItemDef::IsPetMaterial(int32_t typeid_)
{
    return isWithin(typeid_, 11201, 11299);
}

bool InterItemDef::IsResourcesItem(int32_t typeID)
{
    // The range covers the ids between honour and prestige, such as gold and the guild values,
    // without naming them. The listed ids lie outside it, so a new resource beyond the range must
    // be added to the list; 19017, for one, is not a resource.
    return isOneOf(typeID, {ITEM_RELIVE_COIN_ID, ITEM_COURAGE_ID, ITEM_EXP_ID, ITEM_ADD_SLOT,
                            ITEM_DAY_GOALS_SCORE_ID, ITEM_NEW_DIAMOND_ID}) ||
           isWithin(typeID, ITEM_HONOR_ID, ITEM_PRESTIGE_ID);
}

// Takes a type id, unlike IsPosInBag(), which takes a position.
bool InterItemDef::IsPosInUpgradeStone(int32_t typeID)
{
    return isOneOf(typeID, {1170, 1180, 1190});
}

bool InterItemDef::IsDrug(int32_t type_id)
{
    return isOneOf(type_id,
                   {1460, 1461, 1462, 1463, 1464, 1465, 1466, 1490, 1491, 1492, 1520, 1530, 1540});
}

// The widest equipment test. It also takes in the growth systems and god equipment: 305000 passes
// here and in IsHorseEquip(), but not in IsNormalEquip().
bool InterItemDef::IsEquip(int32_t typeid_)
{
    return isWithin(typeid_, 20000, 5009999);
}

bool InterItemDef::IsNormalEquip(int32_t typeid_)
{
    return isWithin(typeid_, 20000, 99999);
}

bool InterItemDef::IsWeapon(int32_t type_id)
{
    return isWithin(type_id, 20000, 29999);
}

bool InterItemDef::IsCloth(int32_t type_id)
{
    return isWithin(type_id, 30000, 39999);
}

// Starts above the weapons, so 25000 fails here although IsNormalEquip() accepts it.
bool InterItemDef::IsLoadEquipment(int32_t type_id)
{
    return isWithin(type_id, 30001, 129998);
}

bool InterItemDef::IsMedalItems(int32_t type_id)
{
    return isWithin(type_id, 80001, 89999);
}

bool InterItemDef::IsGodGrain(int32_t typeid_)
{
    return isWithin(typeid_, 120100, 121999);
}

bool InterItemDef::IsSpiritEquip(int32_t typeID)
{
    return isWithin(typeID, 130000, 139999);
}

// Shares the range of IsSpiritEquip(), so a change there changes both kinds.
bool InterItemDef::IsStarEquip(int32_t typeID)
{
    return IsSpiritEquip(typeID);
}

bool InterItemDef::IsTalisman(int32_t typeID)
{
    return isWithin(typeID, 140000, 149999);
}

bool InterItemDef::IsPetEquip(int32_t typeID)
{
    return isWithin(typeID, 150000, 159999);
}

bool InterItemDef::IsSlaveAwakeEquip(int32_t typeid_)
{
    return isWithin(typeid_, 160001, 164998);
}

bool InterItemDef::IsShirt(int32_t typeID)
{
    return isWithin(typeID, 170000, 179999);
}

bool InterItemDef::IsLingFuItem_id(int32_t typeid_)
{
    return isWithin(typeid_, 190001, 193998);
}

bool InterItemDef::IsJewelryEquip(int32_t typeid_)
{
    return isWithin(typeid_, 200000, 219999);
}

bool InterItemDef::IsJewelry40Equip(int32_t typeid_)
{
    return isWithin(typeid_, 200000, 209999);
}

bool InterItemDef::IsJewelry42Equip(int32_t typeid_)
{
    return isWithin(typeid_, 210000, 219999);
}

bool InterItemDef::IsGuardEquip(int32_t typeid_)
{
    return isWithin(typeid_, 220000, 239999);
}

bool InterItemDef::IsExpGuardEquip(int32_t typeid_)
{
    return isWithin(typeid_, 220000, 229999);
}

// Matches a single id, so a guard such as 235000 passes IsGuardEquip() but is neither an exp guard
// nor a reduce guard.
bool InterItemDef::IsReduceGuardEquip(int32_t typeid_)
{
    return typeid_ == 230000;
}

bool InterItemDef::Isshenqi(int32_t type_id)
{
    return isWithin(type_id, 500000, 599998);
}

bool InterItemDef::IsTopEarring(int32_t type_id)
{
    return isWithin(type_id, 600000, 699999);
}

bool InterItemDef::IsGodEquip(int32_t typeId)
{
    return Isshenqi(typeId) || IsTopEarring(typeId);
}

bool InterItemDef::IsHorseEquip(int32_t id)
{
    return isWithin(id, 300000, 309999);
}

bool InterItemDef::IsHunHuanEquip(int32_t id)
{
    return isWithin(id, 300000, 309998);
}

bool InterItemDef::IsWingEquip(int32_t id)
{
    return isWithin(id, 310000, 319999);
}

bool InterItemDef::IsHuDunEquip(int32_t id)
{
    return isWithin(id, 310000, 319998);
}

bool InterItemDef::IsFazhenEquip(int32_t id)
{
    return isWithin(id, 320000, 329999);
}

bool InterItemDef::IsTraceEquip(int32_t id)
{
    return isWithin(id, 330000, 339999);
}

bool InterItemDef::IsJadeEquip(int32_t id)
{
    return isWithin(id, 340000, 345999);
}

bool InterItemDef::IsCloakEquip(int32_t id)
{
    return isWithin(id, 350000, 355999);
}

bool InterItemDef::IsTrumpEquip(int32_t id)
{
    return isWithin(id, 360000, 365999);
}

bool InterItemDef::IsFourSystemEquip(int32_t typeID)
{
    // The ranges leave gaps: 347000 lies between the jade and cloak ids and belongs to no system.
    return IsHorseEquip(typeID) || IsWingEquip(typeID) || IsFazhenEquip(typeID) ||
           IsTraceEquip(typeID) || IsJadeEquip(typeID) || IsCloakEquip(typeID) ||
           IsTrumpEquip(typeID) || IsHunHuanEquip(typeID) || IsHuDunEquip(typeID);
}

bool InterItemDef::IsYuanShenEquip(int32_t)
{
    return false;
}

bool InterItemDef::isAmulet(int32_t)
{
    return false;
}

bool InterItemDef::isWindAmulet(int32_t)
{
    return false;
}

bool InterItemDef::isLightAmulet(int32_t)
{
    return false;
}

bool InterItemDef::isFireAmulet(int32_t)
{
    return false;
}

bool InterItemDef::isThunderAmulet(int32_t)
{
    return false;
}

bool InterItemDef::IsMagicEquipment(int32_t)
{
    return false;
}

// Expects the sub type of an item; its type id is a different number and would not match as
// intended.
bool InterItemDef::IsMountSkillBook(int32_t subType)
{
    return subType == 79;
}

bool InterItemDef::IsMountSkill(int32_t subType)
{
    return subType == 57;
}

bool InterItemDef::IsTitleActiveItem(int32_t subType)
{
    return subType == 80;
}

// One shared bit is enough. With flags 5 (Bind and JiPin), a check for 6 (Use_Bind and JiPin) is
// true because 5 & 6 is 4. A check for 0 is false.
bool InterItemDef::CheckItemFlag(int32_t itemFlags, int32_t checkFlag)
{
    return itemFlags & checkFlag;
}

}
