/*
 * Answers the client's requests about the bag and the depot. A handler compares the position and
 * type that the client names with the Belongings of the role, and then changes items through
 * BelongingsServer, which also tells the client. Using an item leads either to wearing it or to
 * its script, whose gains pass through exchange, so that paying and receiving happen together or
 * not at all. A box with a choice takes two requests: offer remembers the box in the role's state,
 * and choose redeems it later.
 */
#include "sandbox/items/bag_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/CommonSpace.h"
#include "messages/bagdepotsystem.h"
#include "protocol/records/item_def.h"
#include "sandbox/equipment/append_spirit/append_spirit_server.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/equipment/prayer/prayer_server.h"
#include "sandbox/equipment/spirit/spirit_server.h"
#include "sandbox/growth/artifacts/artifact_server.h"
#include "sandbox/items/room.h"
#include "tables/itemdefDB.h"

namespace sandbox {

namespace {

using InterMsg::InterItemDef;
using Gains = List<Ref<DisItem::ItemInfo>>;

constexpr int32_t displayWindow = 84, slotWindow = 100;

struct ItemScript {
    Text deed;
    Gains gains;
};

// Splits a script at the colon and multiplies the amounts by the number of items used:
// "give:4001;3|19011;500" with times 2 yields 6 of type 4001 and 1000 of type 19011. Without
// exactly two parts the result is empty, so its deed matches no branch in use.
ItemScript scriptOf(int32_t type, int32_t times = 1)
{
    const List<Text> parts = TableText::entries(JsonDB::Get_itemdefDB(type)->_script, ':');
    if (parts.size() != 2)
        return {};
    const Gains gains;
    for (const DBVector2& pair : TableText::pairs(parts[1])) {
        gains.add(make<DisItem::ItemInfo>());
        gains.back()->nItemId = pair._key;
        gains.back()->nCount = pair._value * times;
    }
    return {parts[0], gains};
}

// Callers need this check before exchange, which doesn't look at the result of subtractAt: without
// it, gains could be given for items that the player doesn't have. It also stops a zero or
// negative count from the client.
bool holdsInBag(const Session& session, int32_t position, int32_t type, int32_t count = 1)
{
    const Belongings& belongings = session.role->state<Belongings>();
    const Belongings::Item item = belongings.at(position);
    return belongings.isInBag(position) && item && item->typeId == type && count > 0 &&
           item->baseData->zipNum >= count;
}

int32_t depotSizeOf(const Belongings& belongings)
{
    return belongings.basicDepotSize + belongings.addedDepotSlots;
}

// Returns how many slots belong to a kind of sorting, or 0 if it isn't done here.
int32_t sizeOf(const Belongings& belongings, int32_t kind)
{
    switch (kind) {
    case BagServer::Bag:
    case BagServer::AfterDecomposing: return belongings.bagSize();
    case BagServer::Depot: return depotSizeOf(belongings);
    case BagServer::HuntWarehouse:
    case BagServer::DragonWarehouse: return Belongings::huntWarehouseSize;
    // The kind comes from the client, so an unknown one has to end here; sort stops at size 0.
    default: return 0;
    }
}

// Equipment comes first, and better items come before worse ones.
auto sortKeyOf(const Belongings::Item& item)
{
    const itemdefDB& row = *JsonDB::Get_itemdefDB(item->typeId);
    // Tuples compare from left to right. False sorts before true, hence the negation for
    // equipment, and the minus signs put high quality and large stacks first. Because the type
    // comes before the amount, items of one type end up side by side, as withStacksJoined needs.
    return std::tuple(!InterItemDef::IsEquip(item->typeId), -row._quality, item->typeId,
                      -item->baseData->zipNum);
}

// Moves amounts from each stack to the last joined one, if type and flags agree. With a limit of
// 99, stacks of 60, 50 and 20 become 99 and 31. The amounts change in the items themselves, so the
// caller has to write the result back to the slots.
List<Belongings::Item> withStacksJoined(const List<Belongings::Item>& sorted)
{
    const List<Belongings::Item> joined;
    for (const Belongings::Item& item : sorted) {
        int32_t& left = item->baseData->zipNum;
        if (!joined.empty() && joined.back()->typeId == item->typeId &&
            joined.back()->baseData->itemFlags == item->baseData->itemFlags) {
            int32_t& held = joined.back()->baseData->zipNum;
            // The lower bound 0 matters when the limit is 0 or the stack is already above it: then
            // nothing moves, and the item stays separate.
            const int32_t moved =
                std::clamp(JsonDB::Get_itemdefDB(item->typeId)->_overlay - held, 0, left);
            held += moved;
            left -= moved;
        }
        // An emptied stack is left out, and its slot becomes free when sort writes the list back.
        if (left > 0)
            joined.add(item);
    }
    return joined;
}

}

void BagServer::onOpen()
{
    answer(Id::cReqBagUseItem, &BagServer::use);
    answer(Id::cReqUndressItem, &BagServer::takeOff);
    answer(Id::cReqItemPositionExchange, &BagServer::move);
    // Dropping and destroying have the same effect: the item is gone and doesn't land anywhere
    // else.
    answer(Id::cReqDropItem, &BagServer::destroy);
    answer(Id::cReqDestoryItem, &BagServer::destroy);
    answer(Id::cReqSortItem, &BagServer::sort);
    answer("DisItem", 100, &BagServer::choose);
    answer("bagdepot", 101, &BagServer::quoteSlot);
    answer("bagdepot", 102, &BagServer::openSlot);
}

void BagServer::use(Session& session, int32_t position, int32_t type, int32_t count, int32_t,
                    int32_t handsOn)
{
    if (!holdsInBag(session, position, type, count))
        return;
    if (InterItemDef::IsEquip(type))
        return wear(session, position, type, handsOn != 0);

    const auto [deed, gains] = scriptOf(type, count);
    const auto display = make<DisItem::DisplayPanel>();
    if (deed == "give") {
        exchange(session, position, count, gains);
    } else if (deed == "choice") {
        offer(session, position, type);
    } else if (deed == "box") {
        // The display is filled first but sent only after exchange succeeds, so a full bag shows
        // no award.
        display->listRealGet = gains;
        if (exchange(session, position, count, gains))
            session.replyToWindow(displayWindow, 1, display);
    } else if (deed == "draw") {
        // The script is read again without the count, because each draw gives one entry in its
        // single amount. With 3 bags and a prize of 5, the entries in gains would say 15.
        display->listAllItem = scriptOf(type).gains;
        for (int32_t i = 0; i < count; ++i)
            display->listRealGet.add(display->listAllItem[Random::index(gains.size())]);
        if (exchange(session, position, count, display->listRealGet))
            session.replyToWindow(displayWindow, 2, display);
    }
}

// Uses up some items and gives their contents. If the bag has no room for these, nothing happens.
bool BagServer::exchange(Session& session, int32_t position, int32_t count, const Gains& gains)
{
    // One RoomLeft serves the whole list, because it remembers the room that earlier gains took.
    // All gains are checked before the first change. A slot that the used items are about to free
    // doesn't count yet.
    RoomLeft room(session.role->state<Belongings>());
    for (const Ref<DisItem::ItemInfo>& gain : gains)
        if (!room.takes(gain->nItemId, gain->nCount)) {
            session.refuse("背包空间不足");
            return false;
        }
    part<BelongingsServer>().subtractAt(session, position, count);
    for (const Ref<DisItem::ItemInfo>& gain : gains)
        give(session, gain->nItemId, gain->nCount);
    return true;
}

void BagServer::offer(Session& session, int32_t position, int32_t type)
{
    // The box isn't used up yet. A new offer replaces an older one.
    session.role->state<Offer>() = {position, type};
    const auto rewards = make<DisItem::Msg_S2C_DisItem_Optional_Award>();
    rewards->TreasureBoxId = type;
    for (const Ref<DisItem::ItemInfo>& gain : scriptOf(type).gains) {
        rewards->awardList.add(make<CommonSpace::AwardItemNode>());
        rewards->awardList.back()->nItemID = gain->nItemId;
        rewards->awardList.back()->nItemMinNum = gain->nCount;
    }
    session.replyToWindow(displayWindow, 3, rewards);
}

void BagServer::choose(Session& session, const DisItem::Msg_C2S_DisItem_Optional_Choice& choice)
{
    // Taking the offer out of the state means that it can be answered once, even if the choice
    // turns out invalid. The bag may have changed since the offer, so the box is looked up again.
    const auto [position, type] = std::exchange(session.role->state<Offer>(), {});
    if (!holdsInBag(session, position, type))
        return;
    const Gains offered = scriptOf(type).gains;
    // The client counts choices from 1.
    if (choice.nIndex < 1 || choice.nIndex > offered.size())
        return;
    const auto display = make<DisItem::DisplayPanel>();
    display->listRealGet.add(offered[choice.nIndex - 1]);
    if (exchange(session, position, 1, display->listRealGet))
        session.replyToWindow(displayWindow, 1, display);
}

// Pieces for pets and growth systems are worn through other parts.
void BagServer::wear(Session& session, int32_t position, int32_t type, bool handsOn)
{
    constexpr int32_t lastOfTheHero = 239999;
    const itemdefDB& row = *JsonDB::Get_itemdefDB(type);
    const bool isArtifact = InterItemDef::IsGodEquip(type);
    if ((type > lastOfTheHero && !isArtifact) || InterItemDef::IsPetEquip(type) ||
        InterItemDef::IsSlaveAwakeEquip(type) || InterItemDef::IsLingFuItem_id(type))
        return;
    // A needed job of 0 means that the piece suits every job.
    if (session.role->level < row._need_level ||
        (row._need_job != 0 && row._need_job != session.role->job))
        return session.refuse("还不能穿戴这件装备");
    const bool isSpirit = InterItemDef::IsSpiritEquip(type);
    const int32_t slot = isSpirit ? InterItemDef::GetSpiritEquipPosition(type)
                                  : InterItemDef::GetEquipPosition(type);
    if (isSpirit && !SpiritServer::isOpen(slot, session.role->level))
        return session.refuse("这个部位还没有开启");
    const Belongings& belongings = session.role->state<Belongings>();
    // Has to run before the swap: afterwards the bag position would hold the old piece, and it
    // would hand its growth on to itself.
    if (const Belongings::Item worn = belongings.at(slot); worn && handsOn)
        for (const auto handOn :
             {&ForgeServer::handOn, &PrayerServer::handOn, &AppendSpiritServer::handOn})
            handOn(worn, belongings.at(position));
    // The old piece takes the bag slot of the new one, so wearing needs no free slot.
    part<BelongingsServer>().swap(session, position, slot);
    part<GoalServer>().tellRedPoint(session);
    if (isArtifact)
        part<ArtifactServer>().tellWorn(session);
}

void BagServer::takeOff(Session& session, int32_t position)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // This reference outlives the swap, after which the position is empty, so the type can still
    // be read below.
    const Belongings::Item worn = belongings.at(position);
    if (!worn || belongings.isInBag(position) || InterItemDef::IsFourSystemEquip(worn->typeId))
        return;
    const std::optional<int32_t> free = belongings.firstFree(0, belongings.bagSize());
    if (!free)
        return session.refuse("背包空间不足");
    part<BelongingsServer>().swap(session, position, *free);
    part<GoalServer>().tellRedPoint(session);
    if (InterItemDef::IsGodEquip(worn->typeId))
        part<ArtifactServer>().tellWorn(session);
}

void BagServer::move(Session& session, int32_t from, int32_t to)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // The depot counts from 1000: with 40 slots, the positions 1000 to 1039 are valid. A negative
    // source is refused below, so worn pieces at negative positions can't be moved this way.
    const bool isToDepot = to >= depotBegin && to - depotBegin < depotSizeOf(belongings);
    if (from >= 0 && belongings.at(from) && (isToDepot || belongings.isInBag(to)))
        part<BelongingsServer>().swap(session, from, to);
}

void BagServer::destroy(Session& session, int32_t position, int32_t type)
{
    // The whole stack goes. The type has to match, so that a request based on an outdated view of
    // the bag doesn't destroy another item.
    const Belongings::Item item = session.role->state<Belongings>().at(position);
    if (item && item->typeId == type)
        part<BelongingsServer>().put(session, position, nullptr);
}

// Bag, Depot, HuntWarehouse and DragonWarehouse begin at 0, 1000, 2000 and 3000. AfterDecomposing
// sorts the bag too, and its value of 1000 would otherwise lead to position 1000000.
int32_t BagServer::firstPositionOf(int32_t kind)
{
    return kind == AfterDecomposing ? 0 : kind * depotBegin;
}

void BagServer::sort(Session& session, int32_t kind)
{
    const Belongings& belongings = session.role->state<Belongings>();
    const int32_t size = sizeOf(belongings, kind);
    if (size == 0)
        return;
    const int32_t first = firstPositionOf(kind);
    // The list keeps the items alive while their slots are emptied below.
    List<Belongings::Item> items;
    for (int32_t slot = 0; slot < size; ++slot)
        if (const Belongings::Item item = belongings.at(first + slot))
            items.add(item);
    items.sort(
        [](const auto& one, const auto& other) { return sortKeyOf(one) < sortKeyOf(other); });
    items = withStacksJoined(items);

    session.reply(Id::S_C_Sort_Item_Begin, kind);
    for (int32_t slot = 0; slot < size; ++slot)
        if (belongings.at(first + slot))  // so that the client forgets all details of the old item
            part<BelongingsServer>().put(session, first + slot, nullptr);
    for (int32_t slot = 0; slot < items.size(); ++slot)
        part<BelongingsServer>().put(session, first + slot, items[slot]);
    session.reply(Id::S_C_Sort_Item_End, kind);
}

// A slot opens only together with all closed slots before it, and the player pays for each.
void BagServer::quoteSlot(Session& session, const Text& position)
{
    const auto cost = make<bagdepotsystem::bagslotcost>();
    cost->pos = BQUtil::ParseInt(position);
    const int32_t opened = session.role->state<Belongings>().bagSize();
    if (cost->pos < opened || cost->pos >= depotBegin)
        return;
    // Positions count from 0: with 25 open slots, position 27 means the slots 25, 26 and 27, so 3
    // slots for 30 diamonds.
    cost->slotcount = cost->pos + 1 - opened;
    cost->diamond = cost->slotcount * slotPrice;
    session.replyToWindow(slotWindow, 2, cost);
}

void BagServer::openSlot(Session& session, const Text& position)
{
    Belongings& belongings = session.role->state<Belongings>();
    // The count comes from the current size and not from an earlier quote. A position beyond the
    // limit is lowered to 999, the last before the depot.
    const int32_t count =
        std::clamp(BQUtil::ParseInt(position), 0, depotBegin - 1) + 1 - belongings.bagSize();
    // The payment is tried last, so a request for slots that are already open costs nothing.
    if (count < 1 || !take(session, ItemType::diamonds, count * slotPrice))
        return;
    belongings.addedBagSlots += count;
    part<BelongingsServer>().tellSizes(session);
    session.replyToWindow(slotWindow, 1);
}

}
