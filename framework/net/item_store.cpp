/*
 * Keeps the client's records of items in step with the server's messages. A change is split into
 * its parts, and the base data creates, updates or removes the record at a position. An own item
 * is held as one shared object both by the character and by the table of the place that its
 * position belongs to, and some places also count their items by type. Counts therefore have to be
 * settled before a record is overwritten, and listeners are told after the tables have changed.
 */
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "messages/item.h"
#include "net/features.h"
#include "net/item_details.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "ui/panels/ui_manager.h"

using namespace InterMsg;

static const Replies itemStoreReplies = {
    {Id::cNotifySlotAdd, &InterClient::netNotifySlotAdd},
    {Id::cNotyfyInfoAvatarChange, &InterClient::netNotyfyInfoAvatarChange},
    {Id::cNotifyItemChangePack, &InterClient::netNotifyItemChangePackage},
    {Id::cNotifyGemStonePosChange, &InterClient::notifyGemStonePosChange},
    {Id::S_C_Equip_CE_Change, &InterClient::netNotifyEquipCEChange},
};

// Each part of a change is optional and is handed on alone. The base data goes first because it
// creates the record at a position, or removes it, and the other parts describe what lies there.
void InterClient::UpdateItemSystemDate(const Ref<Stream>& reply)
{
    if (!reply)
        return;
    const auto changes = Global::ProtoDeserialize<item::s_c_item_list_res>(reply);
    for (const Ref<item::SingleItemData>& change : changes->itemList) {
        const int32_t bag = change->bagType, type = change->typeId, position = change->pos;
        if (change->baseData)
            parseBaseData(bag, type, position, change->baseData, change->expiredDelete);
        if (change->strongData)
            parseStrongData(bag, type, position, change->strongData);
        if (change->wpData)
            parseWashPrayData(bag, type, position, change->wpData);
        if (change->refineData)
            parseRefineData(bag, type, position, change->refineData);
        if (change->purifyData)
            parsePurifyData(bag, type, position, change->purifyData);
        if (change->extData)
            parseExtraData(bag, type, position, change->extData);
        // A change without extAttr ends here, so the two LingFu tables keep their earlier entries
        // for that position.
        if (!change->extAttr)
            continue;
        parseExtraAttr(bag, type, position, change->extAttr);
        if (InterItemDef::IsLingFuItem(position) || InterItemDef::IsBaGuaItem(position)) {
            // Both tables are written together under one position. Only extAttr has been tested by
            // now, so extData can be null here.
            LingFuItemAttrInfos.set(position, change->extAttr);
            LingFuItemOtherInfos.set(position, change->extData);
        }
    }
}

// The places that keep items, such as the bag and the depot. A position belongs to the first place
// whose `has` accepts it. Places with `add` and `reduce` also count their items by type.
namespace {

// Points to members of InterClient, so that one row describes a place for whichever client is
// passed in. `add` and `reduce` must be given both or not at all: recount tests only `add` before
// it calls either.
struct Place {
    bool (*has)(int32_t position);
    ItemsByPosition InterClient::* items;
    void (InterClient::*add)(int32_t typeId, int32_t count) = nullptr;
    void (InterClient::*reduce)(int32_t typeId, int32_t count) = nullptr;

    bool isBag() const { return items == &InterClient::BagItemDic; }
    bool isBody() const { return items == &InterClient::EquipInRole; }
    bool isDragonGodBag() const { return items == &InterClient::DragonGodBagItemDic; }
    bool isOfDragonGod() const
    {
        return isDragonGodBag() || items == &InterClient::DragonGodDressBagItemDic;
    }
};

// The upper end moves with the depot's size: with 50 slots, positions 1000 to 1049 belong to it.
bool isInDepot(int32_t position)
{
    return position >= 1000 && position < 1000 + InterItemDef::DepotSize();
}

bool isInPetBag(int32_t position)
{
    return position >= 8000 && position <= 8200;
}

bool isInSystemBag(int32_t position)
{
    return callFeature("EquipUtil", "IsInFourSysEquipBag", position).to<bool>();
}

bool isWorn(int32_t position)
{
    return position < 0;
}

// The order matters, since the first match wins. isWorn takes every negative position, so it
// stands last; further up it would hide any later place that accepts some of them.
const Place places[] = {
    {InterItemDef::IsPosInBag, &InterClient::BagItemDic, &InterClient::BagItemNumAdd,
     &InterClient::BagItemNumReduce},
    {isInDepot, &InterClient::DepotItemDic},
    {InterItemDef::IsTreasureHuntWareHourse, &InterClient::TreasureHuntWarehouseItemDic,
     &InterClient::TreasurehuntWareHourseItemNumAdd,
     &InterClient::TreasurehuntWareHourseItemNumReduce},
    {InterItemDef::IsDragonWareHourse, &InterClient::DragonWarehouseItemDic,
     &InterClient::DragonWareHourseItemNumAdd, &InterClient::DragonWareHourseItemNumReduce},
    {isInPetBag, &InterClient::PetItemDic},
    {InterItemDef::IsLingFuItem, &InterClient::LingFuBagItemDic},
    {isInSystemBag, &InterClient::FourSysEquipInBag},
    {InterItemDef::IsBaGuaItem, &InterClient::BaGuaItemDic},
    {InterItemDef::IsDragonGodBagItem, &InterClient::DragonGodBagItemDic},
    {InterItemDef::IsDragonGodDressBagItem, &InterClient::DragonGodDressBagItemDic},
    {isWorn, &InterClient::EquipInRole},
};

// Returns null for a position that no place accepts. Callers must test for that before they use
// the table.
const Place* placeOf(int32_t position)
{
    const Place* place =
        std::ranges::find_if(places, [&](const Place& place) { return place.has(position); });
    return place == std::end(places) ? nullptr : place;
}

bool canBeUpgraded(int32_t typeId)
{
    return JsonDB::EquipUpgradeDBDict.has(typeId);
}

// Overwrites the basic fields and leaves the other details of a reused record as they are. The
// type id is set before lookUpType, so that the row and sub type are those of the new type;
// AddToDic relies on the sub type afterwards.
void takeOver(InterItem& item, int32_t bagType, int32_t typeId, int32_t position,
              const item::BaseData& data)
{
    item.mBagType = bagType;
    item.mTypeID = typeId;
    item.mPosition = position;
    item.mDuraMax = data.durationMax;
    item.mDuration = data.duration;
    item.mValidation = data.useValidate;
    item.mRemainTime = data.remainTime;
    item.mItemFlags = data.itemFlags;
    item.setShow_flags(data.showFlags);
    item.addPower = data.addPower;
    item.addDefence = data.addDefence;
    item.mZipNum = data.zipNum;
    item.mComat_effectiveness = data.ce;
    itemDetails::lookUpType(item);
}

// A new record isn't in the table yet, so the caller has to store it.
Ref<InterItem> heldOrNew(const ItemsByPosition& items, int32_t position)
{
    // The record stays the same object, because panels hold it.
    const Ref<InterItem> held = items.get(position);
    return held ? held : make<InterItem>();
}

// The guild's depot has a table of its own outside `places`, so nothing is counted and AddToDic
// isn't involved.
void putIntoGuildDepot(InterClient& client, int32_t position, int32_t typeId,
                       const item::BaseData& data)
{
    const Ref<InterItem> item = heldOrNew(client.UnionDepotItemDic, position);
    takeOver(*item, BagType::GuildDepot, typeId, position, data);
    client.UnionDepotItemDic.set(position, item);
}

// Counts the new item at a position instead of the old one. The old one is looked up in the place's
// table, because only items there were counted. The character may hold others, from before it was
// loaded again or from beyond the end of a bag that has grown since.
void recount(InterClient& client, int32_t position, int32_t typeId, int32_t count)
{
    // Takes off the whole old stack and then adds the whole new one, which also covers a change of
    // type. A stack that goes from 5 to 3 is reduced by 5 and raised by 3.
    const Place* place = placeOf(position);
    if (!place || !place->add)
        return;
    if (const Ref<InterItem> counted = (client.*place->items).get(position))
        (client.*place->reduce)(counted->mTypeID, counted->mZipNum);
    (client.*place->add)(typeId, count);
}

void putOwn(InterClient& client, int32_t position, int32_t typeId, const item::BaseData& data)
{
    // This must come before takeOver, which writes the new type and number into the very object
    // that the place's table holds. Afterwards a stack going from 5 to 3 would be reduced by 3 and
    // raised by 3, and the count would stay at 5.
    recount(client, position, typeId, data.zipNum);
    const Ref<InterItem> item = heldOrNew(client.mMainCharacter->mItems, position);
    takeOver(*item, BagType::Own, typeId, position, data);
    item->serverEquipCE = data.equipCE;
    client.mMainCharacter->mItems.set(position, item);
    client.AddToDic(position, item);
    if (callFeature("EquipUtil", "IsItemEquiping", position).to<bool>() ||
        callFeature("EquipUtil", "IsItemInSpiritEquip", position).to<bool>())
        MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "dressequip", true);
}

// The old type is read before the record goes, because the panel and RemoveFromDic still need it.
// It is 0 if nothing was held. The panel is opened under a guard, so that an error there doesn't
// keep the item from being removed.
void removeOwn(InterClient& client, int32_t position, bool hasExpired)
{
    const Ref<InterItem> held = client.mMainCharacter->mItems.get(position);
    const int32_t oldType = held ? held->mTypeID : 0;
    if (hasExpired && InterItemDef::IsGuardEquip(oldType))
        guard("the panel of an expired item",
              [&] { UIManager::Open("guardexpirepanel", oldType); });
    client.mMainCharacter->mItems.remove(position);
    client.RemoveFromDic(position, oldType);
    client.mEquipRefineDataDic.remove(position);
}

}

// A type id below 1 means that the position is now empty. The data must be there even then, since
// the message at the end reads its flags. Consigned and shown items are left alone and cause no
// message.
void InterClient::parseBaseData(int32_t bagType, int32_t typeId, int32_t position,
                                const Ref<item::BaseData>& data, int32_t expiredDelete)
{
    const bool isEmptied = typeId < 1;
    if (bagType == BagType::Own && isEmptied)
        removeOwn(*this, position, expiredDelete == 1);
    else if (bagType == BagType::Own)
        putOwn(*this, position, typeId, *data);
    else if (bagType == BagType::GuildDepot && isEmptied)
        UnionDepotItemDic.remove(position);
    else if (bagType == BagType::GuildDepot)
        putIntoGuildDepot(*this, position, typeId, *data);
    else
        return;
    if (bagType == BagType::Own)
        DeedSlot::noteItemChange(position);
    // Sent last, so that listeners find the tables already changed. For an emptied position,
    // typeID is the id below 1 that came in, not the type of the item that was there.
    dispatchMsg(Id::cNotifyItemChange, ValueMap{{"position", position},
                                                {"show_flags", data->showFlags},
                                                {"typeID", typeId},
                                                {"clientmsg", 0},
                                                {"bagType", bagType}});
}

// Puts an item into the table of its place without touching the counts, which recount has settled
// before. On the body only equipment is kept: anything else clears the slot.
void InterClient::AddToDic(int32_t position, const Ref<InterItem>& item)
{
    const Place* place = placeOf(position);
    if (!place)
        return;
    const bool isEquipment = InterItemDef::IsEquip(item->mTypeID);
    if (place->isBody() && !isEquipment)
        EquipInRole.remove(position);
    else
        (this->*place->items).set(position, item);

    // Equipment and mount skills in the bag are also kept in tables of their own.
    if (place->isBag()) {
        // The first match decides, so equipment is never filed as a mount skill. Null means that
        // the item belongs in none of the three tables.
        const ItemsByPosition* kind =
            isEquipment                                      ? &EquipInBag
            : InterItemDef::IsMountSkillBook(item->mSubType) ? &MountSkillBookItemDic
            : InterItemDef::IsMountSkill(item->mSubType)     ? &MountSkilItemDic
                                                             : nullptr;
        // The tables that don't fit are cleared at this position as well. Otherwise a slot that
        // held equipment and now holds a skill book would still be listed in EquipInBag.
        for (const ItemsByPosition* items :
             {&EquipInBag, &MountSkillBookItemDic, &MountSkilItemDic})
            if (items == kind)
                items->set(position, item);
            else
                items->remove(position);
    } else if (place->isBody() && canBeUpgraded(item->mTypeID))
        FreshSJSPDic();
    else if (place->isOfDragonGod())
        MsgDispatch::SendMsg("DragonGodPanelLogic_ItemChange");
}

// Undoes AddToDic and also lowers the count, which AddToDic leaves to others. The caller gives the
// old type for the log and the upgrade test, while the count goes by the record in the table.
void InterClient::RemoveFromDic(int32_t position, int32_t oldTypeId)
{
    const Place* place = placeOf(position);
    if (!place)
        return;
    if (place->isBag())
        for (const ItemsByPosition* items :
             {&EquipInBag, &MountSkillBookItemDic, &MountSkilItemDic})
            items->remove(position);

    const ItemsByPosition& items = this->*place->items;
    const Ref<InterItem> held = items.get(position);
    // If the table holds nothing here, nothing is subtracted, so a second removal of the same
    // position doesn't lower the count again. An error while counting is logged, and the item is
    // still removed below.
    if (held && place->reduce)
        try {
            (this->*place->reduce)(held->mTypeID, held->mZipNum);
        } catch (const std::exception& problem) {
            LoggerHelper::Error(std::to_string(position) + "_" + std::to_string(oldTypeId) + "\n" +
                                problem.what());
        }
    items.remove(position);

    if (place->isBody() && canBeUpgraded(oldTypeId))
        FreshSJSPDic();
    // The panel is told only if an item really lay here, and only after it has left the table.
    if (held && place->isOfDragonGod()) {
        if (place->isDragonGodBag())
            callFeature(ModelManager::Get("LogicLibrary.DragonGodPanelLogic"),
                        "DragonGodBallBagGouItemsRemoveToPos", position);
        MsgDispatch::SendMsg("DragonGodPanelLogic_ItemChange");
    }
}

// The const reference doesn't keep the counts from being changed.
static void add(const Map<int32_t, int32_t>& counts, int32_t typeId, int32_t count)
{
    counts[typeId] += count;
}

// Returns whether the type was counted at all, even if its entry has just been removed. An entry
// goes as soon as it falls below 1: 5 less 5 removes it, and so does 3 less 5, so no zero or
// negative count stays behind.
static bool reduce(const Map<int32_t, int32_t>& counts, int32_t typeId, int32_t count)
{
    int32_t* left = counts.find(typeId);
    if (left && (*left -= count) < 1)
        counts.remove(typeId);
    return left;
}

// Returns whether the number of these items decides what the hero's equipment can become.
static bool concernsEquipment(InterClient& client, int32_t typeId)
{
    return client.shengjieNeed(typeId) || client.shengpinNeed(typeId) || canBeUpgraded(typeId) ||
           JsonDB::EquipImproveDBDict.has(typeId);
}

// The refresh follows the change, so that it can work with the new count.
void InterClient::BagItemNumAdd(int32_t typeId, int32_t count)
{
    add(BagItemNumDic, typeId, count);
    if (concernsEquipment(*this, typeId))
        FreshSJSPDic();
}

// A type that wasn't counted changes nothing, so there is no refresh for it.
void InterClient::BagItemNumReduce(int32_t typeId, int32_t count)
{
    if (reduce(BagItemNumDic, typeId, count) && concernsEquipment(*this, typeId))
        FreshSJSPDic();
}

// Unlike the bag's counts, those of the two warehouses don't cause a refresh of the equipment
// tables.
void InterClient::TreasurehuntWareHourseItemNumAdd(int32_t typeId, int32_t count)
{
    add(TreasurehuntWareHourseItemNumDic, typeId, count);
}

void InterClient::TreasurehuntWareHourseItemNumReduce(int32_t typeId, int32_t count)
{
    reduce(TreasurehuntWareHourseItemNumDic, typeId, count);
}

void InterClient::DragonWareHourseItemNumAdd(int32_t typeId, int32_t count)
{
    add(DragonWareHourseItemNumDic, typeId, count);
}

void InterClient::DragonWareHourseItemNumReduce(int32_t typeId, int32_t count)
{
    reduce(DragonWareHourseItemNumDic, typeId, count);
}

// Handles items that are gone entirely, so it takes the same steps as removeOwn but shows no panel
// for expired items.
void InterClient::netNotifyItemChangePackage(ByteArray& msg)
{
    // This number isn't used, but it has to be read to reach the count behind it.
    msg.readInt();
    // The 8 matches the size of one entry, two numbers of 4 bytes. In netNotifyEquipCEChange the
    // 12 stands for one of 4 and one of 8.
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        const auto oldType = msg.read<int32_t>();
        const auto position = msg.read<int32_t>();
        // Both numbers of the entry have been read by now, so an error in here leaves the message
        // at the start of the next entry.
        guard("an item that is gone", [&] {
            mMainCharacter->mItems.remove(position);
            RemoveFromDic(position, oldType);
            mEquipRefineDataDic.remove(position);
            DeedSlot::noteItemChange(position);
            // No base data came with this, so show_flags is -1. Here typeID is the type of the
            // lost item, whereas parseBaseData sends the id below 1 for an emptied position.
            dispatchMsg(Id::cNotifyItemChange, ValueMap{{"position", position},
                                                        {"show_flags", -1},
                                                        {"typeID", oldType},
                                                        {"clientmsg", 0},
                                                        {"bagType", BagType::Own}});
        });
    }
}

void InterClient::netNotifySlotAdd(ByteArray& msg)
{
    InterCharacter& hero = *mMainCharacter;
    msg.read(hero.mDepotSlotAdd, hero.mBagSlotAdd, hero.mDepotBasicSize, hero.mBagBasicSize);
    dispatchMsg(Id::cNotifySlotAdd);
}

// The power is read even if no item lies at the position, since the next entry would otherwise be
// read from the wrong place. Listeners are told once, after all entries.
void InterClient::netNotifyEquipCEChange(ByteArray& msg, int32_t command)
{
    for (int32_t left = msg.readCount(12); left > 0; --left) {
        const Ref<InterItem> item = mMainCharacter->mItems.get(msg.readInt());
        const auto power = msg.read<int64_t>();
        if (item)
            item->serverEquipCE = power;
    }
    dispatchMsg(command);
}

// The same message serves the hero and other players. Only a change of the hero's gems is
// announced; those of a player without a record are read and dropped.
void InterClient::notifyGemStonePosChange(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const auto gems = make<EquipGemInfo>();
    msg.read(gems->mPosID, gems->mAllce, gems->mHoldItemId1, gems->mHoldItemId2, gems->mHoldItemId3,
             gems->mHoldItemId4, gems->mHoldItemId5, gems->mHoldNeedVip1, gems->mHoldNeedVip2,
             gems->mHoldNeedVip3, gems->mHoldNeedVip4, gems->mHoldNeedVip5);
    if (id == mMainCharacter->mID) {
        mMainCharacter->mEquipGemInfoDic.set(gems->mPosID, gems);
        dispatchMsg(Id::cNotifyGemStonePosChange, gems);
    } else if (const Ref<InterGhost> player = miniGhost(id))
        player->mEquipGemInfoDic.set(gems->mPosID, gems);
}

// Creates the record if the player has none yet, unlike notifyGemStonePosChange, so these looks
// aren't lost.
void InterClient::netNotyfyInfoAvatarChange(ByteArray& msg)
{
    InterGhost& player = *miniGhostOrCreate(msg.readUnsignedInt());
    msg.read(player.mTeXiao, player.mEquipEffect);
}
