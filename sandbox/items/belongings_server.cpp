/*
 * Keeps the items and currencies of a role and reports their changes to the client. Belongings is
 * the plain state: one ordered map from position to item, in which bags are ranges of positions
 * and negative positions are worn, and a separate map for money. Room tells which range a type
 * belongs to, and RoomLeft plans whether several gains fit together. BelongingsServer changes that
 * state first and then sends what it finds there, so code that alters Belongings directly has to
 * tell the client itself.
 */
#include "sandbox/items/belongings_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "items/equip_util.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/spirit/spirit_server.h"
#include "sandbox/growth/talismans/talisman_server.h"
#include "sandbox/items/room.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/itemdefDB.h"
#include "tables/rand_attr_defDB.h"

namespace sandbox {

// The numbers of the currencies in messages to the client, by item type.
static const std::map<int32_t, int32_t> moneyKinds = {
    {19000, 14}, {19007, 15}, {19008, 12}, {19009, 13}, {19010, 16}, {19011, 11}, {19012, 20},
    {19013, 21}, {19014, 22}, {19015, 23}, {19016, 24}, {19019, 25}, {19021, 26}, {19033, 27},
    {19034, 28}, {19035, 29}, {19036, 30}, {19038, 32}, {19039, 33},
};

// A limit below 1 in the table counts as 1, so callers can divide by the result and a new stack
// takes at least one item.
static int32_t stackSize(int32_t type)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(type);
    if (!row)
        throw KeyFault("there is no item " + std::to_string(type));
    return std::max(row->_overlay, 1);
}

// Returns 0 both for a missing entry and for a stored 0, so callers can't tell these apart.
int32_t ItemDetail::of(const item::SingleItemData& item) const
{
    if (item.extData)
        for (const Ref<item::ParamInfo>& group : item.extData->paramInfoList)
            for (const Ref<item::ParamKeyValue>& entry : group->kvList)
                if (group->key == this->group && entry->subKey == key)
                    return BQUtil::ParseInt(entry->value);
    return 0;
}

void ItemDetail::set(const item::SingleItemData& item, int32_t number) const
{
    // The item needs its extData already; makeItem creates it for equipment. The whole group is
    // replaced, so entries with other keys in this group are lost.
    const List<Ref<item::ParamInfo>>& groups = item.extData->paramInfoList;
    groups.removeIf([&](const Ref<item::ParamInfo>& held) { return held->key == group; });
    groups.add(make<item::ParamInfo>());
    groups.back()->key = group;
    groups.back()->kvList.add(make<item::ParamKeyValue>());
    groups.back()->kvList[0]->subKey = key;
    groups.back()->kvList[0]->value = std::to_string(number);
}

// Draws the attributes that a stone offers for refining.
static Ref<item::RefineData> drawAttributes()
{
    constexpr int32_t offered = 3;
    const List<int32_t> all = JsonDB::rand_attr_defDBDict.keys();
    const auto drawn = make<item::RefineData>();
    // Repeated ids are drawn again until enough different ones are found. The minimum lets the
    // loop end when the table has fewer than three rows.
    while (drawn->refineIdList.size() < std::min(offered, all.size()))
        if (const int32_t id = all[Random::index(all.size())]; !drawn->refineIdList.contains(id))
            drawn->refineIdList.add(id);
    return drawn;
}

Belongings::Item Belongings::makeItem(int32_t type, int32_t count)
{
    const auto made = make<item::SingleItemData>();
    made->bagType = BelongingsServer::Own;
    made->typeId = type;
    made->baseData = make<item::BaseData>();
    made->baseData->useValidate = 1;
    made->baseData->zipNum = count;
    made->baseData->duration = made->baseData->durationMax = 100;
    // A type without a row is allowed here: tell and expire make an item of type 0 to stand for an
    // empty slot.
    if (const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type))
        made->baseData->ce = made->baseData->equipCE = row->_combat_effectiveness;
    if (InterMsg::InterItemDef::IsEquip(type)) {
        // The client needs each of these parts, even if it is empty. Otherwise it would keep that
        // of the piece that lay at the same position before.
        made->strongData = make<item::StrongData>();
        made->wpData = make<item::WashPrayData>();
        made->refineData = make<item::RefineData>();
        made->purifyData = make<item::PurifyData>();
        made->extData = make<item::ExtraData>();
        made->extAttr = make<item::ExtraAttr>();
    } else if (InterMsg::InterItemDef::IsRefineMaterial(type))
        made->refineData = drawAttributes();
    return made;
}

int32_t Belongings::slotsFor(int32_t type, int64_t count)
{
    if (moneyKinds.contains(type) || type == ItemType::experience)
        return 0;
    const int32_t most = stackSize(type);
    // Rounds up: with a limit of 99, 100 items need (100 + 98) / 99 = 2 slots, and 0 items need
    // none.
    return int32_t((count + most - 1) / most);
}

void Belongings::addPower(const Item& piece, int64_t change)
{
    // Both fields get the same new sum, so whatever equipCE held before is overwritten.
    piece->baseData->equipCE = piece->baseData->ce += change;
}

// Returns the bag for the equipment of a growth system. Mounts share theirs with soul rings, and
// wings with shields.
static Room roomForGrowthPiece(int32_t type)
{
    constexpr int32_t size = 120, piecesOfSystem = 10000, mounts = 30, wings = 31;
    // The leading digits name the system: type 320005 gives 32, and so the bag from 12000 to
    // 12119.
    const int32_t system = type / piecesOfSystem;
    return {system == wings ? 22000 : 10000 + (system - mounts) * 1000, size};
}

Room Room::of(const Belongings& own, int32_t type)
{
    constexpr int32_t ballBag = 24000, ballBagSize = 200;
    if (InterMsg::InterItemDef::IsPetEquip(type))
        return {Belongings::petBag, Belongings::petBagSize};
    if (InterMsg::InterItemDef::IsFourSystemEquip(type))
        return roomForGrowthPiece(type);
    if (InterMsg::InterItemDef::IsDragonGodItem(type))
        return {ballBag, ballBagSize};
    // Everything else shares the main bag, whose size grows when slots are opened.
    return {0, own.bagSize()};
}

static int64_t roomOnStacks(const Belongings& own, int32_t type)
{
    int64_t room = 0;
    // Stacks in the depot don't count, because new items don't go there.
    for (const auto& [position, item] : own.items)
        if (item->typeId == type && own.isInBagOf(type, position))
            room += stackSize(type) - item->baseData->zipNum;
    return room;
}

// Reserves room as well as checking it, so that later calls see what earlier ones took. With a
// limit of 99 and one stack of 90, taking 20 uses the 9 places left there and opens one slot,
// which leaves 99 - 11 = 88 places. A following 50 then needs no slot. The reservation stays after
// a refusal too, so a plan that failed can't be continued.
bool RoomLeft::takes(int32_t type, int64_t count)
{
    if (InterMsg::InterItemDef::IsLingFuItem_id(type))
        return true;  // talismans have a bag of their own
    int64_t& onStacks = onStacks_.try_emplace(type, roomOnStacks(own_, type)).first->second;
    const int32_t opened = Belongings::slotsFor(type, std::max<int64_t>(count - onStacks, 0));
    onStacks += int64_t(opened) * stackSize(type) - count;
    const Room room = Room::of(own_, type);
    // The key is the start of the bag, so types that share a bag also share its free slots.
    int32_t& slots =
        slots_.try_emplace(room.from, own_.freeSlots(room.from, room.size)).first->second;
    return (slots -= opened) >= 0;
}

bool Belongings::isInBagOf(int32_t type, int32_t position) const
{
    const Room room = Room::of(*this, type);
    return position >= room.from && position < room.from + room.size;
}

int64_t Belongings::count(int32_t type) const
{
    // Currencies come from their own map. Items count only in the bag of their type, so worn or
    // stored ones can't be spent.
    int64_t sum = money.contains(type) ? money.at(type) : 0;
    for (const auto& [position, item] : items)
        if (item->typeId == type && isInBagOf(type, position))
            sum += item->baseData->zipNum;
    return sum;
}

int64_t Belongings::wornPower() const
{
    int64_t sum = 0;
    for (const auto& [position, item] : items)
        if (position < 0)
            sum += item->baseData->ce;
    return sum;
}

Belongings::Item Belongings::at(int32_t position) const
{
    return items.contains(position) ? items.at(position) : nullptr;
}

std::optional<int32_t> Belongings::firstFree(int32_t from, int32_t size) const
{
    for (int32_t position = from; position < from + size; ++position)
        if (!items.contains(position))
            return position;
    return {};
}

// Counts the entries between two bounds of the ordered map. This relies on put, which erases a
// position instead of storing null.
int32_t Belongings::freeSlots(int32_t from, int32_t size) const
{
    const auto begin = items.lower_bound(from), end = items.lower_bound(from + size);
    return size - int32_t(std::distance(begin, end));
}

bool Belongings::holds(const Text& price) const
{
    // Each cost is compared by itself, and an empty price is always met.
    return std::ranges::all_of(TableText::pairs(price).view(), [this](const DBVector2& cost) {
        return count(cost._key) >= cost._value;
    });
}

bool Belongings::hasRoomFor(int32_t type, int64_t count) const
{
    // Starts a new plan on each call. To ask about several items together, use one RoomLeft for
    // all of them.
    return RoomLeft(*this).takes(type, count);
}

void Belongings::put(int32_t position, const Item& item)
{
    if (item)
        items[position] = item;
    else
        items.erase(position);
}

// Fills existing stacks in order of position, then free slots, and returns how much each position
// gained. With a limit of 99 and a stack of 90, 120 items are split into 9, 99 and 12. What finds
// no room is missing from the result, and add sends it by mail.
std::map<int32_t, int32_t> Belongings::stack(int32_t type, int64_t count)
{
    const int32_t most = stackSize(type);
    std::map<int32_t, int32_t> added;
    const auto fill = [&](int32_t position) {
        int32_t& held = items.at(position)->baseData->zipNum;
        // Also lowers the captured count, which ends the loop over free slots below.
        if (const auto more = int32_t(std::min<int64_t>(count, most - held)); more > 0) {
            held += added[position] = more;
            count -= more;
        }
    };
    for (const auto& [position, item] : items)
        if (item->typeId == type && isInBagOf(type, position))
            fill(position);
    const Room room = Room::of(*this, type);
    for (std::optional<int32_t> free; count > 0 && (free = firstFree(room.from, room.size));) {
        // The new stack starts empty, so that fill applies the limit and records the gain as it
        // does for old stacks.
        put(*free, makeItem(type, 0));
        fill(*free);
    }
    return added;
}

static bool isOfLaterGodPower(int32_t type)
{
    constexpr int32_t known = 2;
    // The row is read only for types that pass the first test.
    return InterMsg::InterItemDef::IsGodPowerEquip(type) &&
           InterMsg::InterItemDef::GetGodPowerEquipSystem(JsonDB::Get_itemdefDB(type)->_sub_type) >
               known;
}

// The veteran has some of almost every item in the tables, and room for more. The talisman
// (IsTalisman) is left out, because nobody owns it: it only shows the level of its wearer.
void BelongingsServer::makeVeteran(Role& role)
{
    constexpr int32_t wealth = 1'000'000, pieces = 50, spareSlots = 30;
    constexpr int32_t firstCurrency = 19000, lastCurrency = 19099;
    Belongings& belongings = role.state<Belongings>();
    for (const auto& [type, kind] : moneyKinds)
        belongings.money[type] = wealth;
    for (const int32_t type : JsonDB::itemdefDBDict.keys()) {
        if ((type >= firstCurrency && type <= lastCurrency) ||
            InterMsg::InterItemDef::IsLingFuItem_id(type) ||
            InterMsg::InterItemDef::IsTalisman(type) || InterMsg::InterItemDef::IsGodHood(type) ||
            InterMsg::InterItemDef::IsGodHoodMaterial(type) || isOfLaterGodPower(type))
            continue;
        // A turn of the loop uses at most one slot, so growing by 10 keeps ahead of it. Items in
        // other bags count here too, which can only make the bag larger than needed.
        if (int32_t(belongings.items.size()) + spareSlots > belongings.bagSize())
            belongings.basicBagSize += 10;
        belongings.stack(type, std::min(pieces, stackSize(type)));
    }
}

void BelongingsServer::onEnter(Session& session)
{
    const Belongings& belongings = session.role->state<Belongings>();
    tellSizes(session);
    // A change of 0 just reports the amount. The types are already keys of the map, so changeMoney
    // adds no entry while the loop runs.
    for (const auto& [type, amount] : belongings.money)
        changeMoney(session, type, 0);
    for (const auto& [position, item] : belongings.items)
        tellItem(session, position);
}

void BelongingsServer::add(Session& session, int32_t type, int64_t count, bool isTold)
{
    if (count <= 0)
        return;
    // Experience, currencies and talismans have no slots here, so they have to branch off before
    // stack.
    if (type == ItemType::experience)
        return part<CharacterServer>().gainExperience(session, count);
    if (moneyKinds.contains(type))
        return changeMoney(session, type, count, isTold);
    if (InterMsg::InterItemDef::IsLingFuItem_id(type))
        return part<TalismanServer>().add(session, type, count);
    for (const auto& [position, fresh] : session.role->state<Belongings>().stack(type, count)) {
        tellItem(session, position, isTold ? fresh : 0);
        count -= fresh;
    }
    // The rest that stack couldn't place goes out by mail, so a full bag loses nothing.
    if (count > 0)
        part<MailServer>().sendAfter(session, {type, int32_t(count)});
}

bool BelongingsServer::subtract(Session& session, int32_t type, int64_t count)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // Checking the whole amount first means that a failed call changes nothing.
    if (count < 0 || belongings.count(type) < count)
        return false;
    if (moneyKinds.contains(type)) {
        changeMoney(session, type, -count);
        return true;
    }
    // The loop needs no upper bound, because count has just found enough items in this same range.
    for (int32_t position = Room::of(belongings, type).from; count > 0; ++position)
        if (const Belongings::Item item = belongings.at(position); item && item->typeId == type) {
            const auto some = int32_t(std::min<int64_t>(count, item->baseData->zipNum));
            subtractAt(session, position, some);
            count -= some;
        }
    return true;
}

bool BelongingsServer::subtractAt(Session& session, int32_t position, int32_t count)
{
    const Belongings::Item item = session.role->state<Belongings>().at(position);
    if (!item || count < 0 || item->baseData->zipNum < count)
        return false;
    item->baseData->zipNum -= count;
    // A used-up stack is removed, so no item with amount 0 stays in a slot.
    put(session, position, item->baseData->zipNum > 0 ? item : nullptr);
    return true;
}

void BelongingsServer::put(Session& session, int32_t position, const Belongings::Item& item)
{
    session.role->state<Belongings>().put(position, item);
    tellItem(session, position);
}

void BelongingsServer::expire(Session& session, int32_t position)
{
    session.role->state<Belongings>().put(position, nullptr);
    // Doesn't go through put, because the message for the emptied slot has to carry the expiry
    // mark.
    const Belongings::Item gone = Belongings::makeItem(0, 0);
    gone->pos = position;
    gone->expiredDelete = 1;
    session.sendMessages(listed(gone));
}

void BelongingsServer::swap(Session& session, int32_t position, int32_t other)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // Both items are fetched before the first put, which would otherwise overwrite one of them. If
    // one place is empty, the swap is a plain move.
    const Belongings::Item first = belongings.at(position), second = belongings.at(other);
    put(session, position, second);
    put(session, other, first);
    const auto isWorn = [](int32_t place) {
        return place < 0 || EquipUtil::IsItemInSpiritEquip(place);
    };
    // Moves between bag and depot leave the attributes alone, so they are sent only when a worn
    // place is involved.
    if (isWorn(position) || isWorn(other)) {
        part<SpiritServer>().tellSummary(session);
        part<CharacterServer>().tellAttributes(session);
    }
}

void BelongingsServer::tellItem(Session& session, int32_t position, int32_t fresh)
{
    tell(session, Own, position, session.role->state<Belongings>().at(position), fresh);
}

void BelongingsServer::tell(Session& session, Bag bag, int32_t position,
                            const Belongings::Item& item, int32_t fresh)
{
    // An empty slot is told as an item of type 0. Otherwise this is the stored item itself, so its
    // position and flags are updated in the state too.
    const Belongings::Item told = item ? item : Belongings::makeItem(0, 0);
    told->bagType = bag;
    told->pos = position;
    told->baseData->showFlags = fresh;
    session.sendMessages(listed(told));
}

Bytes BelongingsServer::listed(const Belongings::Item& item)
{
    const auto changes = make<item::s_c_item_list_res>();
    changes->itemList.add(item);
    changes->finish = true;

    // The payload is written first, because its length goes into the header after the 16-bit
    // message number.
    const Bytes payload = ModelSerializer().write(changes);
    InterMsg::ByteArray whole;
    whole.write(int16_t(Id::cResCommonItem), int32_t(payload.size()));
    whole.writeBytes(payload);
    return finish(whole);
}

void BelongingsServer::tellSizes(Session& session)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // The order matters to the reader of the message: added before basic, and depot before bag.
    session.reply(Id::cNotifySlotAdd, belongings.addedDepotSlots, belongings.addedBagSlots,
                  belongings.basicDepotSize, belongings.basicBagSize);
}

void BelongingsServer::changeMoney(Session& session, int32_t type, int64_t change, bool isTold)
{
    // A currency that the role never had starts here at 0.
    int32_t& amount = session.role->state<Belongings>().money[type];
    // Gains stop at the largest 32-bit number: with 2147483000 held, a gain of 1000 adds 647 and
    // the rest is lost. Nothing here stops the amount from falling below 0, so callers check that
    // first, as subtract does.
    const auto fitting = int32_t(std::min<int64_t>(change, INT32_MAX - amount));
    amount += fitting;
    const int32_t isShown = isTold && fitting > 0;
    // The type has to be in moneyKinds, or at throws.
    session.reply(Id::cNotifyGameMoneyChange, moneyKinds.at(type), amount, fitting, isShown);
}

}
