/*
 * Keeps up the details of items that are on show: those worn by another player, those on both
 * sides of a trade and those on the consignment market. A message first says where its item is, by
 * player id, side or market number; the reader finds the item there and fills in the details that
 * follow. Items are held by Ref, so changing a found item changes the stored one and it need not
 * be set again. On the market, the message that brings an item must come before its details, or
 * they are lost.
 */
#include "messages/item.h"
#include "net/item_details.h"
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"

using namespace InterMsg;

static const Replies shownItemReplies = {
    {Id::cNotifyInfoItemStrongChange, &InterClient::netNotifyInfoItemStrongChange},
    {Id::cNotifyInfoItemTalismanChange, &InterClient::netNotifyInfoItemTalismanChange},
    {Id::S_C_Info_Item_Refine_Change_Ntfy, &InterClient::S_C_GetOtherPlayerEuqipRefineMsg},
    {Id::S_C_Info_Item_Spirit_Equip_Purify_Change_Ntfy, &InterClient::onInfoItemPurify},
    {Id::cNotifyInfoItemChange, &InterClient::netNotifyInfoItemChange},
    {Id::S_C_Consign_Item_Change_Ntfy, &InterClient::S_C_GetConsignItemChangeMsg},
    {Id::cNotifyTradeItemStrongChange, &InterClient::netNotifyTradeItemStrongChange},
    {Id::cNotifyTradeItemTalismanChange, &InterClient::netNotifyTradeItemTalismanChange},
    {Id::S_C_Trade_Item_Spirit_Equip_Purify_Change_Ntfy, &InterClient::onTradeItemPurify},
    {Id::S_C_Consign_Item_WashPray_Change_Ntfy, &InterClient::S_C_GetConsignItemWashPrayChangeMsg},
    {Id::S_C_Consign_Item_Strong_Change_Ntfy, &InterClient::S_C_GetConsignItemStrongChangeMsg},
    {Id::S_C_Consign_Item_Refine_Change_Ntfy, &InterClient::S_C_GetConsignItemRefineChangeMsg},
    {Id::S_C_Consign_Item_Spirit_Equip_Purify_Change_Ntfy, &InterClient::onConsignItemPurify},
    {Id::cNotifyTradeInvite, Raise{String}},
    {Id::cNotifyTradeInfo, &InterClient::netNotifyTradeInfo},
};

// Items of another player whose details are open.

void InterClient::netNotifyInfoItemChange(ByteArray& msg)
{
    // The result is used without a check, so miniGhostOrCreate() has to give a player here. The
    // messages with further details only look a player up, through shownItems().
    InterGhost& player = *miniGhostOrCreate(msg.readUnsignedInt());
    const auto position = msg.read<int32_t>();
    const Ref<InterItem> worn = player.mInfoItems.get(position);
    // An item already at this position is filled again instead of replaced, so this read leaves
    // alone the fields that the message does not carry, such as the upgrade values.
    const Ref<InterItem> item = worn ? worn : make<InterItem>();
    // Takes up the field between addDefence and mZipNum, which is not kept. Without it the two
    // fields after it would get the wrong values.
    int32_t unused = 0;
    msg.read(item->mTypeID, item->mDuraMax, item->mDuration, item->mItemFlags, item->addPower,
             item->addDefence, unused, item->mZipNum, item->mComat_effectiveness);
    // A type below 1 means that the position is now empty. This is tested only after the whole
    // message has been read.
    if (item->mTypeID < 1) {
        player.mInfoItems.remove(position);
        return;
    }
    item->mPosition = position;
    // Needs mTypeID, so it can run only after the read above.
    itemDetails::lookUpType(*item);
    player.mInfoItems.set(position, item);
}

// An unknown player gives an empty collection, so the callers need no check of their own and the
// details find no item to change.
static ItemsByPosition shownItems(const InterClient& client, uint32_t id)
{
    const Ref<InterGhost> player = client.miniGhost(id);
    return player ? player->mInfoItems : ItemsByPosition();
}

void InterClient::netNotifyInfoItemStrongChange(ByteArray& msg)
{
    // The player id is read while the arguments are worked out, so readInto() starts at the field
    // behind it.
    itemDetails::readInto<item::StrongData>(shownItems(*this, msg.readUnsignedInt()), msg);
}

void InterClient::netNotifyInfoItemTalismanChange(ByteArray& msg)
{
    itemDetails::readInto<item::WashPrayData>(shownItems(*this, msg.readUnsignedInt()), msg);
}

void InterClient::S_C_GetOtherPlayerEuqipRefineMsg(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    msg.readInt();  // the item's type
    const auto position = msg.read<int32_t>();
    // Refine values are kept apart from the items, by player and position, so they are stored even
    // if no item is known there. A new list replaces the old one.
    mOtherPlayerEquipRefineDataTb[id].set(position, readValues<int32_t>(msg));
}

void InterClient::onInfoItemPurify(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    // The event is sent only if readInto() reports success. The id is held in a variable because
    // the event passes it on.
    if (itemDetails::readInto<item::PurifyData>(shownItems(*this, id), msg))
        dispatchMsg(Id::S_C_Info_Item_Spirit_Equip_Purify_Change_Ntfy, id);
}

// Items on the two sides of a trade.

void InterClient::netNotifyTradeInfo(ByteArray& msg)
{
    InterCharacter& hero = *mMainCharacter;
    msg.read(hero.mTradeGold, hero.mTradeDiamond, hero.mTradeSubmit, hero.mTradeTarget,
             hero.mTradeDesGold, hero.mTradeDesDiamond, hero.mTradeDesSubmit, hero.mTradeDesLevel);
    // An empty partner name empties both sides of the trade. It is done before the event, so
    // listeners no longer find the old items.
    if (hero.mTradeTarget.empty()) {
        hero.mThisTradeItems = {};
        hero.mDesTradeItems = {};
    }
    dispatchMsg(Id::cNotifyTradeInfo);
}

// Any side but 100 and 101 gives an empty collection. The main character must exist for those two.
static ItemsByPosition tradedItems(const InterClient& client, int32_t side)
{
    switch (side) {
    case 100: return client.mMainCharacter->mThisTradeItems;
    case 101: return client.mMainCharacter->mDesTradeItems;
    default: return {};
    }
}

void InterClient::netNotifyTradeItemStrongChange(ByteArray& msg)
{
    itemDetails::readInto<item::StrongData>(tradedItems(*this, msg.readInt()), msg);
}

void InterClient::netNotifyTradeItemTalismanChange(ByteArray& msg)
{
    itemDetails::readInto<item::WashPrayData>(tradedItems(*this, msg.readInt()), msg);
}

void InterClient::onTradeItemPurify(ByteArray& msg)
{
    const auto side = msg.read<int32_t>();
    if (itemDetails::readInto<item::PurifyData>(tradedItems(*this, side), msg))
        dispatchMsg(Id::S_C_Trade_Item_Spirit_Equip_Purify_Change_Ntfy, side);
}

// Items on the consignment market, by the number that each has there. Details for an unknown number
// are read into an item that is dropped.

void InterClient::S_C_GetConsignItemChangeMsg(ByteArray& msg)
{
    const auto id = msg.read<int64_t>();
    // A new item each time, unlike in netNotifyInfoItemChange(): it replaces the one under the
    // same number, and details read into the old one do not carry over.
    const auto item = make<InterItem>();
    msg.read(item->mTypeID, item->mDuraMax, item->mDuration, item->mValidation, item->mRemainTime,
             item->mItemFlags, item->addPower, item->addDefence, item->addMDefence, item->mZipNum,
             item->mComat_effectiveness);
    mConsignEquipInfoMsgTb.set(id, item);
}

// Uses up the market number and the type, which leaves the message at the first detail. The caller
// gets an item in any case and can read on without a check.
static Ref<InterItem> readConsigned(const InterClient& client, ByteArray& msg)
{
    const Ref<InterItem> item = client.mConsignEquipInfoMsgTb.get(msg.readInt64());
    msg.readInt();  // the item's type
    return item ? item : make<InterItem>();
}

void InterClient::S_C_GetConsignItemStrongChangeMsg(ByteArray& msg)
{
    const Ref<InterItem> item = readConsigned(*this, msg);
    msg.read(item->mUpgradeCount, item->mSubUpgradeCount, item->mStrongVitality, item->mStrongDef,
             item->mStrongPower, item->mStrongAccuracy, item->mStrongDodge, item->mStrongCritRate,
             item->mStrongAntiCritRate);  // unlike other messages, this one has no magic defence
}

void InterClient::S_C_GetConsignItemWashPrayChangeMsg(ByteArray& msg)
{
    const Ref<InterItem> item = readConsigned(*this, msg);
    // readInto() picks the item out of a collection by itself; here the item is already found, so
    // reading and applying are two separate steps.
    item::WashPrayData data;
    itemDetails::read(msg, data);
    itemDetails::apply(data, *item);
}

void InterClient::S_C_GetConsignItemRefineChangeMsg(ByteArray& msg)
{
    const Ref<InterItem> item = readConsigned(*this, msg);
    item->mRefineIds = readValues<int32_t>(msg);
}

void InterClient::onConsignItemPurify(ByteArray& msg)
{
    const auto id = msg.read<int64_t>();
    const auto typeId = msg.read<int32_t>();
    const auto level = msg.read<int32_t>();
    const Ref<InterItem> item = mConsignEquipInfoMsgTb.get(id);
    // Checks the type, which readConsigned() skips. If the number now stands for an item of type
    // 5002 and the message says 5001, the level is not stored and no event is sent.
    if (!item || item->mTypeID != typeId)
        return;
    item->mPurifyLevel = level;
    dispatchMsg(Id::S_C_Consign_Item_Spirit_Equip_Purify_Change_Ntfy, id);
}
