/*
 * Answers questions about the hero's items by walking through the item map of the main character,
 * and clears the marks of new items by ranges of positions.
 */
#include "items/item_util.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

int32_t ItemUtil::CountItemNumber(int32_t typeId)
{
    return InterItemDef::GetItemNumInBag(typeId);
}

Ref<InterItem> ItemUtil::GetItemInBag(int32_t typeID)
{
    // Items of the type at positions outside the bag are passed over.
    for (const auto& item : Global::mInterClient->mMainCharacter->mItems)
        if (item.value->mTypeID == typeID && InterItemDef::IsPosInBag(item.value->mPosition))
            return item.value;
    return nullptr;
}

void ItemUtil::ClearAllNewTip(int32_t leftValue, int32_t rightValue)
{
    for (const auto& item : Global::mInterClient->mMainCharacter->mItems)
        if (item.key >= leftValue && item.key < rightValue)
            item.value->mIsNewGet = false;
}

void ItemUtil::ClearAllNewTipBag()
{
    // The upper bound is excluded, so this covers 0 to 99, and the storage 1000 to 1999.
    ClearAllNewTip(0, 100);
}

void ItemUtil::ClearAllNewTipStorage()
{
    ClearAllNewTip(1000, 2000);
}
