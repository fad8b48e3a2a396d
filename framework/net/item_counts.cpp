/*
 * Answers how much room the player's stores have and how many of an item he holds, reading the
 * client's dictionaries and the character record afresh on each call. The sizes come from the
 * character's basic size plus either the slots of a whole config table or those he has added. Some
 * counts add up amounts, others count stacks, so they can't be exchanged for one another.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/bag_slotDB.h"
#include "tables/depot_slotDB.h"
#include "tables/itemdefDB.h"

#include <algorithm>

namespace InterMsg {

// Needs a client with a character; callers that may run earlier must check first, as
// GetBagRemainCount does.
static const InterCharacter& character()
{
    return *Global::mInterClient->mMainCharacter;
}

template<class Slots>
static int32_t countSlots(const Slots& rows)
{
    int32_t count = 0;
    for (const auto& row : rows)
        count += row.value->_slotcount;
    return count;
}

int32_t InterItemDef::BagSize()
{
    // Adds the slots of all table rows, whether or not the player has them; GetBagSlotNum gives
    // those he has now.
    return countSlots(JsonDB::bag_slotDBDict) + GetBagBasicSize();
}

int32_t InterItemDef::GetBagBasicSize()
{
    return character().mBagBasicSize;
}

int32_t InterItemDef::GetBagSlotNum()
{
    return character().mBagBasicSize + character().mBagSlotAdd;
}

int32_t InterItemDef::GetBagRemainCount()
{
    const Ref<InterClient>& client = Global::mInterClient;
    // Each entry takes one slot whatever its amount: a basic size of 40 with 10 added and 32
    // entries leaves 18.
    return client && client->mMainCharacter ? GetBagSlotNum() - client->BagItemDic.size() : 0;
}

int32_t InterItemDef::DepotSize()
{
    return countSlots(JsonDB::depot_slotDBDict) + GetDepotBasicSize();
}

int32_t InterItemDef::GetDepotBasicSize()
{
    return character().mDepotBasicSize;
}

int32_t InterItemDef::GetDepotSlotNum()
{
    return character().mDepotBasicSize + character().mDepotSlotAdd;
}

int32_t InterItemDef::PetBagSize()
{
    return 100;
}

int32_t InterItemDef::UnionDepotSize()
{
    return 150;
}

int32_t InterItemDef::GetItemNumInBag(int32_t typeid_)
{
    // The main screen may ask before there is a client.
    const Ref<InterClient>& client = Global::mInterClient;
    // The currency count is used only if the bag has no entry for the type, so an entry of 0 still
    // gives 0.
    return client ? client->BagItemNumDic.get(typeid_, client->CurrencyNumDic.get(typeid_)) : 0;
}

int32_t InterItemDef::GetItemNumInTreasureHuntWareHourse(int32_t typeid_)
{
    return Global::mInterClient->TreasurehuntWareHourseItemNumDic.get(typeid_);
}

int32_t InterItemDef::GetItemNumInDragonWareHourse(int32_t typeid_)
{
    return Global::mInterClient->DragonWareHourseItemNumDic.get(typeid_);
}

int32_t InterItemDef::GetItemNum(int32_t ItemId)
{
    int32_t count = 0;
    // Items without a table row are skipped.
    for (const auto& item : character().mItems)
        if (item.value->DB && item.value->DB->_item_id == ItemId)
            count += item.value->mZipNum;
    return count;
}

static int32_t countStacks(const ItemsByPosition& items, int32_t typeID)
{
    int32_t count = 0;
    for (const auto& item : items)
        count += item.value->mTypeID == typeID;
    return count;
}

int32_t InterItemDef::GetPetItemNum(int32_t typeID)
{
    return countStacks(Global::mInterClient->PetItemDic, typeID);
}

int32_t InterItemDef::GetFourSystemEquipNumInBag(int32_t typeID)
{
    return countStacks(Global::mInterClient->FourSysEquipInBag, typeID);
}

Map<int32_t, Ref<InterItem>> InterItemDef::GetMountSkillBook()
{
    return Global::mInterClient->MountSkillBookItemDic;
}

}
