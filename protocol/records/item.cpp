/*
 * Copies items, keeps their flag for new ones, and sorts type ids, sub types and positions by
 * fixed numbers and ranges. The ranges include both ends. Each test expects its own sort of
 * number, and as all are int32_t, the compiler won't notice a position passed for a type id.
 */
#include "protocol/records/item.h"

namespace InterMsg {

int32_t InterItem::show_flags() const
{
    return show_flags_;
}

// mIsNewGet follows the count, so it goes out of step if show_flags_ is set without this method.
void InterItem::setShow_flags(int32_t count)
{
    show_flags_ = count;
    mIsNewGet = count > 0;
}

Ref<InterItem> InterItem::Clone() const
{
    const Ref<InterItem> copy = make<InterItem>(*this);
    // A copied list would share its items with this one, so a change to the copy's ids would show
    // in the original.
    copy->mRefineIds = mRefineIds.clone();
    return copy;
}

InterItemDef::InterItemDef(int32_t, Ref<itemdefDB> row) : DB(std::move(row)) {}

static bool isWithin(int32_t number, int32_t first, int32_t last)
{
    return number >= first && number <= last;
}

bool InterItemDef::IsEquip(int32_t typeid_)
{
    return isWithin(typeid_, 20000, 5009999);
}

bool InterItemDef::IsGuardEquip(int32_t typeid_)
{
    return isWithin(typeid_, 220000, 239999);
}

bool InterItemDef::IsMountSkillBook(int32_t subType)
{
    return subType == 79;
}

bool InterItemDef::IsMountSkill(int32_t subType)
{
    return subType == 57;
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

bool InterItemDef::IsDragonGodBagItem(int32_t pos)
{
    return isWithin(pos, 24000, 24200);
}

bool InterItemDef::IsDragonGodDressBagItem(int32_t pos)
{
    return isWithin(pos, 23000, 23200);
}

bool InterItemDef::IsGodPowerEquipWearedPos(int32_t position)
{
    return isWithin(position, 18001, 18999);
}

int32_t InterItemDef::GetEquipPosition(int32_t typeID)
{
    // The division comes first and drops the last four digits: 231234 gives 23 and so -46. For ids
    // that pass IsEquip() the results run from -4 to -1000, outside the bag's positions.
    return -2 * (typeID / 10000);
}

}
