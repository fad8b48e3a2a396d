/*
 * Keeps a shared store of items for each guild and moves them between it and the members' bags in
 * exchange for points. The items lie in the guild's state by position, and the points in each
 * role's Membership. A change goes into the map first; then tellItem sends that position to the
 * guild's members who have the depot open, which visitors() keeps track of. Deposits, withdrawals
 * and destruction by officers are also noted in the guild's log. After each deposit and each
 * change of the rules, clearOut removes the equipment that the rules don't want.
 */
#include "sandbox/guild/depot_server.h"

#include "config/json_db.h"
#include "messages/guildpack.h"
#include "protocol/records/item_def.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/items/room.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItemDef;

namespace sandbox {

// The values of nType in the rule messages.
enum RuleKind : int32_t { OfCharacters = 1, OfPets };

void GuildDepotServer::onOpen()
{
    answer("guild", 110, &GuildDepotServer::open, Request::Form::Blank);
    answer("guild", 111, &GuildDepotServer::close, Request::Form::Blank);
    answer("guild", 112, &GuildDepotServer::deposit);
    answer("guild", 113, &GuildDepotServer::extract);
    answer("guild", 114, &GuildDepotServer::destroy);
    answer("guild", 115, &GuildDepotServer::tellRules, Request::Form::Blank);
    answer("guild", 116, &GuildDepotServer::setRules);
}

// Without this, a player who leaves with the depot open would stay among the visitors. Closing
// twice does no harm, since erasing an absent id changes nothing.
void GuildDepotServer::onLeave(Session& session)
{
    close(session);
}

void GuildDepotServer::open(Session& session)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    // From here on tellItem reaches this player too, so the full list below has to be sent only
    // once, when he opens the depot.
    visitors().insert(session.role->id);
    for (const auto& [position, item] : guild->state<Depot>().things)
        BelongingsServer::tell(session, BelongingsServer::GuildDepot, position, item);
    tellPoints(session, Points);
}

void GuildDepotServer::close(Session& session)
{
    visitors().erase(session.role->id);
}

// Sends what the map holds now, or nullptr for a position that is gone from it, so the map has to
// be changed before this is called. The guild is compared as well, because the visitors of all
// guilds share one set.
void GuildDepotServer::tellItem(const Guild& guild, int32_t position)
{
    const auto& things = guild.state<Depot>().things;
    const auto found = things.find(position);
    for (Session* session : server().everybody())
        if (visitors().contains(session->role->id) &&
            part<GuildServer>().guildOf(session->role->id) == &guild)
            BelongingsServer::tell(*session, BelongingsServer::GuildDepot, position,
                                   found == things.end() ? nullptr : found->second);
}

// Tells the member his points. The replies `Deposited` and `Extracted` tell them too, in another
// message.
void GuildDepotServer::tellPoints(Session& session, Talk talk)
{
    const int32_t points = session.role->state<Membership>().depotPoints;
    if (talk == Points) {
        const auto state = make<guildpack::S_C_Depot_Integral_Res>();
        state->nIntegral = points;
        return session.replyToWindow(window, talk, state);
    }
    // Extracted uses the deposit's message as well, and only the talk number tells the two apart.
    const auto result = make<guildpack::S_C_Depot_Deposit_Item_Res>();
    result->nIntegral = points;
    session.replyToWindow(window, talk, result);
}

// Returns a place for the items: a stack of their type with enough room, or else a free place.
static std::optional<int32_t> placeFor(const Guild& guild, int32_t type, int32_t count)
{
    const auto& things = guild.state<GuildDepotServer::Depot>().things;
    // Equipment never joins a stack, since each piece can have properties of its own. For other
    // things, the joined number must still fit into one slot: if a slot holds 99, a stack of 90
    // takes 5 more but not 20.
    for (const auto& [position, item] : things)
        if (item->typeId == type && !InterItemDef::IsEquip(type) &&
            Belongings::slotsFor(type, item->baseData->zipNum + count) == 1)
            return position;
    for (int32_t position = 0; position < InterItemDef::UnionDepotSize(); ++position)
        if (!things.contains(position))
            return position;
    // An empty result means that the depot is full.
    return {};
}

// Relies on a position from placeFor: if it is taken, it holds the same type with enough room, and
// only the number grows. Any other taken position would mix two types.
static void put(Guild& guild, int32_t position, const Belongings::Item& item)
{
    auto& things = guild.state<GuildDepotServer::Depot>().things;
    if (const auto held = things.find(position); held != things.end())
        held->second->baseData->zipNum += item->baseData->zipNum;
    else
        things[position] = item;
}

void GuildDepotServer::store(Guild& guild, int32_t type, int32_t count)
{
    // The depot must have room, because value() throws if placeFor finds none.
    const int32_t position = placeFor(guild, type, count).value();
    put(guild, position, Belongings::makeItem(type, count));
    tellItem(guild, position);
}

// The points for a single piece, both paid for a deposit and charged for taking it out. A price of
// 0 keeps the type out of the depot.
static int32_t priceOf(int32_t type)
{
    return JsonDB::Get_itemdefDB(type)->_guild_depot_integral;
}

// Returns the whole item with all that has been made of it, or a new one for a part of a stack.
static Belongings::Item someOf(const Belongings::Item& item, int32_t count)
{
    // For a whole stack this is the same object and not a copy. The callers compare it with the
    // original to see whether they move all or only a part.
    return count == item->baseData->zipNum ? item : Belongings::makeItem(item->typeId, count);
}

void GuildDepotServer::deposit(Session& session, const guildpack::C_S_Depot_Deposit_Item_Req& gift)
{
    Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const Belongings& own = session.role->state<Belongings>();
    const Belongings::Item item = own.at(gift.nItemPos);
    // The type and number come from the player's message, so they are checked against what the bag
    // holds at this moment. Bound items and types without a price are refused too.
    if (!guild || !own.isInBag(gift.nItemPos) || !item || item->typeId != gift.nItemTypeID ||
        !isWithin(gift.nNum, 1, item->baseData->zipNum) || priceOf(item->typeId) == 0 ||
        (item->baseData->itemFlags & InterItemDef::ItemFlag::Bind) != 0)
        return session.refuse("这件物品不能存入帮会仓库");
    // The place is found before anything leaves the bag, so a full depot costs the player nothing.
    const std::optional<int32_t> place = placeFor(*guild, item->typeId, gift.nNum);
    if (!place)
        return session.refuse("帮会仓库已经满了");
    const Belongings::Item given = someOf(item, gift.nNum);
    if (given == item)
        part<BelongingsServer>().put(session, gift.nItemPos, nullptr);
    else
        part<BelongingsServer>().subtractAt(session, gift.nItemPos, gift.nNum);
    put(*guild, *place, given);
    tellItem(*guild, *place);
    // Five pieces at 20 points each bring 100.
    session.role->state<Membership>().depotPoints += gift.nNum * priceOf(item->typeId);
    tellPoints(session, Deposited);
    GuildServer::note(*guild, {.type = GuildEvent::Deposited,
                               .name = session.role->name,
                               .number = gift.nNum,
                               .itemType = item->typeId});
    // This comes last because the new item may itself be unwanted. It is then destroyed at once,
    // but the member keeps his points and the log keeps his deposit.
    clearOut(*guild);
}

void GuildDepotServer::extract(Session& session, const guildpack::C_S_Depot_Extract_Item_Req& wish)
{
    Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    auto& things = guild->state<Depot>().things;
    const auto found = things.find(wish.nItemPos);
    // Another member may have emptied or changed this position since the player last saw it.
    if (found == things.end() || found->second->typeId != wish.nItemTypeID ||
        !isWithin(wish.nNum, 1, found->second->baseData->zipNum))
        return session.refuse("这件物品已经被别人取走了");
    // A Ref of its own, because the erase below removes the one in the map and `found` with it.
    const Belongings::Item item = found->second;
    Membership& standing = session.role->state<Membership>();
    // Multiplied in 64 bits, so that a large number of pieces can't overflow and pass as a low
    // price.
    const int64_t price = int64_t(wish.nNum) * priceOf(item->typeId);
    if (standing.depotPoints < price)
        return session.refuse("仓库积分不足");
    const Belongings& own = session.role->state<Belongings>();
    const Room room = Room::of(own, item->typeId);
    const std::optional<int32_t> free = own.firstFree(room.from, room.size);
    if (!free)
        return session.refuse("背包已经满了");

    // All checks are done by now, so a refusal above leaves the points, the depot and the bag
    // untouched.
    standing.depotPoints -= int32_t(price);
    const Belongings::Item taken = someOf(item, wish.nNum);
    if (taken == item)
        things.erase(found);
    else
        item->baseData->zipNum -= wish.nNum;
    // Equipment moves as the object itself and so keeps what has been made of it. For other things
    // the type and number are enough.
    if (InterItemDef::IsEquip(taken->typeId))
        part<BelongingsServer>().put(session, *free, taken);
    else
        give(session, taken->typeId, wish.nNum);
    tellItem(*guild, wish.nItemPos);
    tellPoints(session, Extracted);
    GuildServer::note(*guild, {.type = GuildEvent::Extracted,
                               .name = session.role->name,
                               .number = wish.nNum,
                               .itemType = taken->typeId});
}

// Callers only have to return on null, as a player without the rank has already been told why.
Guild* GuildDepotServer::guildOfOfficer(Session& session)
{
    if (session.role->state<Membership>().isOfficer())
        return part<GuildServer>().guildOf(session.role->id);
    session.refuse("只有会长和副会长能管理仓库");
    return nullptr;
}

void GuildDepotServer::empty(Guild& guild, int32_t position)
{
    guild.state<Depot>().things.erase(position);
    tellItem(guild, position);
}

void GuildDepotServer::destroy(Session& session,
                               const guildpack::C_S_Depot_Destroy_Item_Req& choice)
{
    Guild* guild = guildOfOfficer(session);
    if (!guild)
        return;
    for (const int32_t position : choice.itemPosList) {
        const auto& things = guild->state<Depot>().things;
        const auto found = things.find(position);
        // Skips positions that are empty by now, and also a position that the list names twice.
        if (found == things.end())
            continue;
        // Noted before the item goes, because empty() erases the entry that `found` points to.
        GuildServer::note(*guild, {.type = GuildEvent::Destroyed,
                                   .name = session.role->name,
                                   .number = found->second->baseData->zipNum,
                                   .itemType = found->second->typeId});
        empty(*guild, position);
    }
    session.replyToWindow(window, Destroyed, make<guildpack::S_C_Depot_Destroy_Item_Res>());
}

void GuildDepotServer::clearOut(Guild& guild)
{
    const Depot& depot = guild.state<Depot>();
    // Goes through a copy, because empty() erases from the real map during the loop. The copied
    // Refs also keep each item alive until the end.
    for (const auto& [position, item] : std::map(depot.things)) {
        const itemdefDB& row = *JsonDB::Get_itemdefDB(item->typeId);
        // Pet equipment is judged by quality alone, other equipment by phase and quality together.
        // With phase 3 and quality 2, a piece of phase 2 and quality 2 goes, but one of phase 2
        // and quality 3 stays. Things that aren't equipment always stay.
        const bool isUnwanted = InterItemDef::IsPetEquip(item->typeId)
                                    ? row._quality <= depot.petQuality
                                    : InterItemDef::IsNormalEquip(item->typeId) &&
                                          row._phase <= depot.phase &&
                                          row._quality <= depot.quality;
        if (isUnwanted)
            empty(guild, position);
    }
}

void GuildDepotServer::tellRules(Session& session)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const auto equipment = make<guildpack::ItemSet>(), pets = make<guildpack::ItemSet>();
    equipment->nType = OfCharacters;
    equipment->nStage = guild->state<Depot>().phase;
    equipment->nQuality = guild->state<Depot>().quality;
    // Pets have no limit by phase, so nStage isn't set here.
    pets->nType = OfPets;
    pets->nQuality = guild->state<Depot>().petQuality;
    const auto state = make<guildpack::S_C_Depot_Auto_Destroy_Set_Res>();
    state->setList.add(equipment);
    state->setList.add(pets);
    session.replyToWindow(window, Rules, state);
}

void GuildDepotServer::setRules(Session& session,
                                const guildpack::C_S_Depot_Auto_Destroy_Set_Req& rules)
{
    Guild* guild = guildOfOfficer(session);
    if (!guild)
        return;
    // A kind that the message leaves out keeps its old limits. Any type other than OfPets is taken
    // as the rule for characters.
    for (const Ref<guildpack::ItemSet>& rule : rules.info)
        if (rule->nType == OfPets)
            guild->state<Depot>().petQuality = rule->nQuality;
        else {
            guild->state<Depot>().phase = rule->nStage;
            guild->state<Depot>().quality = rule->nQuality;
        }
    // The new limits apply at once to what already lies in the depot.
    clearOut(*guild);
}

}
