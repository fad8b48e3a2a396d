/*
 * Tells from a position's number where an item lies, and works out the position where a type is
 * worn. Each storage place has its own block of positive numbers, while ordinary worn equipment
 * has negative ones. Worn god power pieces are the exception: their positions are positive, so
 * IsPosOnLoad() is false for them and IsGodPowerEquipWearedPos() must be asked.
 */
#include "engine/base/math.h"
#include "protocol/records/item_def.h"

namespace InterMsg {

using engine::isWithin;

bool InterItemDef::IsPosInBag(int32_t pos)
{
    // The limit is the full bag size, so slots that are not open yet count as well.
    return pos >= 0 && pos < BagSize();
}

bool InterItemDef::IsInBag(int32_t pos)
{
    return IsPosInBag(pos);
}

bool InterItemDef::IsTreasureHuntWareHourse(int32_t pos)
{
    return isWithin(pos, 2000, 2199);
}

bool InterItemDef::IsDragonWareHourse(int32_t pos)
{
    return isWithin(pos, 3000, 3199);
}

bool InterItemDef::IsLingFuItem(int32_t mPosition)
{
    return isWithin(mPosition, 11000, 11999);
}

bool InterItemDef::IsBaGuaItem(int32_t mPosition)
{
    return isWithin(mPosition, 21000, 21999);
}

bool InterItemDef::GodEuqipIsInBoxHole(int32_t pos)
{
    return isWithin(pos, 17000, 17256);
}

bool InterItemDef::IsGodPowerEquipWearedPos(int32_t position)
{
    return isWithin(position, 18001, 18999);
}

bool InterItemDef::IsDragonGodDressBagItem(int32_t pos)
{
    return isWithin(pos, 23000, 23200);
}

bool InterItemDef::IsDragonGodBagItem(int32_t pos)
{
    return isWithin(pos, 24000, 24200);
}

bool InterItemDef::IsPosOnLoad(int32_t pos)
{
    return pos < -1;
}

int32_t InterItemDef::GetEquipPosition(int32_t typeID)
{
    // Integer division makes types of the same ten thousand share a position: 20001 and 29999 both
    // give -4, and 30001 gives -6. Ids below 10000 give 0.
    return -2 * (typeID / 10000);
}

// Each of the ten god powers has twenty positions.
int32_t InterItemDef::GetGodPowerEquipPos(int32_t sub_type)
{
    // Sub type 5801 gives 1 + 58 * 20 + 16840 = 18001, and 5901 gives 18021. The last two digits
    // must stay within 1 to 20, or the result runs into another power's positions.
    return sub_type % 100 + sub_type / 100 * 20 + 16840;
}

int32_t InterItemDef::GetGodPowerEquipSystem(int32_t sub_type)
{
    // The hundreds carry the power's number: 5801 gives 1 and 5901 gives 2.
    return sub_type / 100 - 57;
}

int32_t InterItemDef::GetHorseEquipPosition(int32_t itemID)
{
    return isAmulet(itemID) ? -80 - 2 * ((itemID - 300000) / 10000) : 0;
}

}
