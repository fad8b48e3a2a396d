/*
 * Puts the details of items from server replies onto the item records that the client keeps, and
 * tells the event bus about them, except for refine data, which raise no event. Strong, wash,
 * refine and purify data look for their item by bag type, position and type id. Extra data and
 * extra attributes go through owner instead, which also reaches consigned items and those of other
 * players, and don't compare the type id. The read functions fill a data record from a message and
 * the apply functions copy such a record onto an item, so both can be used apart from the client's
 * own stores.
 */
#include "net/item_details.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "core/time/answer_slot.h"
#include "messages/item.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

using namespace InterMsg;

void itemDetails::read(ByteArray& msg, item::StrongData& data)
{
    // The fields are taken from the buffer in the order of these arguments, so the order is part
    // of the message format. Swapping two of them would put values into the wrong fields, and
    // leaving one out would shift all that follows.
    msg.read(data.upgradeCount, data.subUpgradeCount, data.strongVitality, data.strongDef,
             data.strongMDef, data.strongPower, data.strongAccuracy, data.strongDodge,
             data.strongCritRate, data.strongAntiCritRate);
}

void itemDetails::read(ByteArray& msg, item::WashPrayData& data)
{
    // Here each value is followed by its own flags, six pairs in all.
    msg.read(data.washPrayAdd1, data.washPrayflags1, data.washPrayAdd2, data.washPrayflags2,
             data.washPrayAdd3, data.washPrayflags3, data.washPrayAdd4, data.washPrayflags4,
             data.washPrayAdd5, data.washPrayflags5, data.washPrayAdd6, data.washPrayflags6);
}

void itemDetails::read(ByteArray& msg, item::PurifyData& data)
{
    msg.read(data.purifyLevel);
}

void itemDetails::apply(const item::StrongData& data, InterItem& item)
{
    item.mUpgradeCount = data.upgradeCount;
    item.mSubUpgradeCount = data.subUpgradeCount;
    item.mStrongVitality = data.strongVitality;
    item.mStrongDef = data.strongDef;
    item.mStrongMDef = data.strongMDef;
    item.mStrongPower = data.strongPower;
    item.mStrongAccuracy = data.strongAccuracy;
    item.mStrongDodge = data.strongDodge;
    item.mStrongCritRate = data.strongCritRate;
    item.mStrongAntiCritRate = data.strongAntiCritRate;
}

void itemDetails::apply(const item::WashPrayData& data, InterItem& item)
{
    item.mWashPrayAdd1 = data.washPrayAdd1;
    item.mWashPrayflags1 = data.washPrayflags1;
    item.mWashPrayAdd2 = data.washPrayAdd2;
    item.mWashPrayflags2 = data.washPrayflags2;
    item.mWashPrayAdd3 = data.washPrayAdd3;
    item.mWashPrayflags3 = data.washPrayflags3;
    item.mWashPrayAdd4 = data.washPrayAdd4;
    item.mWashPrayflags4 = data.washPrayflags4;
    item.mWashPrayAdd5 = data.washPrayAdd5;
    item.mWashPrayflags5 = data.washPrayflags5;
    item.mWashPrayAdd6 = data.washPrayAdd6;
    item.mWashPrayflags6 = data.washPrayflags6;
}

void itemDetails::apply(const item::PurifyData& data, InterItem& item)
{
    item.mPurifyLevel = data.purifyLevel;
}

Ref<InterItem> itemDetails::find(const ItemsByPosition& items, int32_t position, int32_t typeId)
{
    const Ref<InterItem> item = items.get(position);
    // The type is compared because the position may hold another item by the time the details
    // arrive. Details for type 7 at a position that now holds type 9 give null and are not
    // applied.
    return item && item->mTypeID == typeId ? item : nullptr;
}

void itemDetails::lookUpType(InterItem& item)
{
    item.DB = JsonDB::Get_itemdefDB(item.mTypeID);
    const Ref<InterItemDef> definition = ClientState::TryGetItemDesp(item.mTypeID);
    // Without a definition the item keeps the subtype it had, while DB has already been replaced
    // by the result of the table lookup.
    if (definition && definition->DB)
        item.mSubType = definition->DB->_sub_type;
}

static ItemsByPosition itemsOf(const InterClient& client, int32_t bagType)
{
    switch (bagType) {
    case BagType::Own: return client.mMainCharacter->mItems;
    case BagType::GuildDepot: return client.UnionDepotItemDic;
    // Other bag types give an empty map, so the lookups that follow find nothing and the details
    // are dropped without an error.
    default: return {};
    }
}

// The type of the detail chooses the overload of apply. The result is null if no item matched, and
// the callers then raise no event. Refine data don't pass through here, as they have no apply.
template<class Detail>
static Ref<InterItem> keep(const InterClient& client, int32_t bagType, int32_t typeId,
                           int32_t position, const Detail& detail)
{
    const Ref<InterItem> item = itemDetails::find(itemsOf(client, bagType), position, typeId);
    if (item) {
        itemDetails::apply(detail, *item);
        item->mBagType = bagType;
    }
    return item;
}

void InterClient::parseStrongData(int32_t bagType, int32_t typeId, int32_t position,
                                  const Ref<item::StrongData>& data)
{
    if (const Ref<InterItem> item = keep(*this, bagType, typeId, position, *data))
        dispatchMsg(Id::cNotifyItemStrongChange, item);
}

void InterClient::parseWashPrayData(int32_t bagType, int32_t typeId, int32_t position,
                                    const Ref<item::WashPrayData>& data)
{
    if (const Ref<InterItem> item = keep(*this, bagType, typeId, position, *data))
        dispatchMsg(Id::cNotifyItemTalismanChange, item);
}

void InterClient::parseRefineData(int32_t bagType, int32_t typeId, int32_t position,
                                  const Ref<item::RefineData>& data)
{
    if (const auto item = itemDetails::find(itemsOf(*this, bagType), position, typeId))
        item->mRefineIds = data->refineIdList;
    // For the player's own items the refine ids are also kept by position. This happens even if no
    // item matched above, so the dictionary can be filled before the item itself is known. An
    // empty list removes the entry instead of storing an empty one.
    if (bagType != BagType::Own)
        return;
    if (data->refineIdList.empty())
        mEquipRefineDataDic.remove(position);
    else
        mEquipRefineDataDic.set(position, data->refineIdList);
}

void InterClient::parsePurifyData(int32_t bagType, int32_t typeId, int32_t position,
                                  const Ref<item::PurifyData>& data)
{
    if (keep(*this, bagType, typeId, position, *data))
        dispatchMsg(Id::S_C_Item_Spirit_Equip_Purify_Change_Ntfy,
                    ValueMap{{"position", position},
                             {"typeID", typeId},
                             {"bagType", bagType},
                             {"purifyLevel", data->purifyLevel}});
}

// Returns the item to which extra data belong. For items of others the data say themselves whose
// they are: by a number on the consignment market, or by the id of the player.
template<class Extra>
static Ref<InterItem> owner(const InterClient& client, int32_t bagType, int32_t position,
                            const Extra& data)
{
    // The consignment number alone finds the item, and the position plays no part. A number of 0
    // or less counts as none.
    if (bagType == BagType::Consigned) {
        const int64_t id = data.ullZipConsignmentItemId;
        return id > 0 ? client.mConsignEquipInfoMsgTb.get(id) : nullptr;
    }
    if (bagType == BagType::Shown) {
        // Null if the player's record is not there, so details that come before it are dropped.
        const Ref<InterGhost> player = client.miniGhost(data.srcId);
        return player ? player->mInfoItems.get(position) : nullptr;
    }
    return itemsOf(client, bagType).get(position);
}

// The groups of extra data, one for each kind of equipment.
enum Group { Spirit = 2, Pet = 3, GrowthSystem = 5, Excellent = 7 };

// Ties a group and a key to the field that they set. Both must be compared, since keys repeat
// between groups: 101 is the spirit level in group 2 but the pet's lock in group 3. A new numeric
// detail needs only a row here, and resetDetails then covers it too.
static constexpr struct DetailParameter {
    int32_t group, key;
    int32_t InterItem::* value;
} parameters[] = {
    {Spirit, 101, &InterItem::mSpiritLevel},      {Pet, 102, &InterItem::mPetUpgradeCount},
    {Pet, 103, &InterItem::mPetMainAttributeKey}, {Pet, 104, &InterItem::mPetExp},
    {GrowthSystem, 100, &InterItem::mSuitFlag},   {Excellent, 201, &InterItem::mExcellentStar},
};
static constexpr int32_t petLock = 101;  // the only detail that is a flag and no number

// Without a group, the details of all groups are reset.
static void resetDetails(InterItem& item, std::optional<int32_t> group = {})
{
    for (const DetailParameter& parameter : parameters)
        if (!group || parameter.group == group)
            item.*parameter.value = 0;
    if (!group || group == Pet)
        item.mPetLockFlag = false;
}

static void applyDetail(int32_t group, const item::ParamKeyValue& detail, InterItem& item)
{
    const int32_t value = StringExpand::BQToInt(detail.value);
    // Only the value 1 locks; others unlock. The table has no row for this key in the pet group,
    // so the loop below then changes nothing.
    if (group == Pet && detail.subKey == petLock)
        item.mPetLockFlag = value == 1;
    // Group 3 with key 102 and value 7 sets mPetUpgradeCount to 7. A pair that has no row is
    // ignored.
    for (const DetailParameter& parameter : parameters)
        if (parameter.group == group && parameter.key == detail.subKey)
            item.*parameter.value = value;
}

void InterClient::parseExtraData(int32_t bagType, int32_t, int32_t position,
                                 const Ref<item::ExtraData>& data)
{
    const Ref<InterItem> item = owner(*this, bagType, position, *data);
    if (!item)
        return;
    // The data describe the whole item, so a detail that they leave out must end at 0 and not keep
    // its old value.
    resetDetails(*item);
    for (const Ref<item::ParamInfo>& group : data->paramInfoList) {
        // This matters if a group comes more than once. A second pet group replaces the first
        // completely, while a second growth group clears the first only if it is empty; otherwise
        // its values are laid over the earlier ones, as those of the remaining groups are.
        if (group->key == Pet || (group->key == GrowthSystem && group->kvList.empty()))
            resetDetails(*item, group->key);
        for (const Ref<item::ParamKeyValue>& detail : group->kvList)
            applyDetail(group->key, *detail, *item);
    }
    if (bagType == BagType::Own)
        DeedSlot::noteItemChange(position);
    dispatchMsg(Id::S_C_Item_Extra_Param_Common_Change_Ntfy, item);
}

// The two lists of a row run in parallel: the value at an index belongs to the id at the same
// index, so they must be cleared and filled together.
static constexpr struct {
    int32_t group;
    List<int32_t> InterItem::* ids;
    List<int64_t> InterItem::* values;
} attributeLists[] = {
    {Pet, &InterItem::mPetExtraAttributeKeyList, &InterItem::mPetExtraAttributeValList},
    {GrowthSystem, &InterItem::mFourSystemEquipAttributeKeyList,
     &InterItem::mFourSystemEquipAttributeValueList},
    {Excellent, &InterItem::mExcellentAttriKeyList, &InterItem::mExcellentAttriValList},
};

void InterClient::parseExtraAttr(int32_t bagType, int32_t, int32_t position,
                                 const Ref<item::ExtraAttr>& data)
{
    const Ref<InterItem> item = owner(*this, bagType, position, *data);
    if (!item)
        return;
    for (const auto& lists : attributeLists) {
        // The assignment yields the item's own list, so the additions below go straight into the
        // item. Both lists are emptied for each group of the table, even if the data don't mention
        // it, which removes attributes that the item has lost.
        List<int32_t>& ids = (*item).*lists.ids = {};
        List<int64_t>& values = (*item).*lists.values = {};
        for (const Ref<item::AttrInfo>& entry : data->attrInfoList) {
            if (entry->key != lists.group)
                continue;
            ids.clear();  // if a group comes twice, the last one counts
            values.clear();
            for (const Ref<item::AttrKeyValue>& pair : entry->kvList) {
                ids.add(pair->subKey);
                values.add(pair->value);
            }
        }
    }
    // Sent even if all lists ended up empty, so that listeners learn of removed attributes too.
    dispatchMsg(Id::S_C_Item_Extra_Attr_List_Change_Ntfy, item);
}
