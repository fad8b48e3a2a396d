/*
 * Carries out what a player asks to be done with his talismans: hang one in a trigram, take it
 * down, break it up, fuse two or remodel one. operate and transform pick the action from the
 * request's type and then reply in either case, also after a failure, with a power worked out
 * after the change. An action checks the request before it touches the belongings, and charges
 * before it alters a talisman. Altered talismans pass through talismans::read and
 * talismans::write, so that bonus and power match the place where they lie.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/Wing.h"
#include "protocol/records/item_def.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/talismans/talisman_items.h"
#include "sandbox/growth/talismans/talisman_server.h"
#include "tables/SpiritSymbolDB.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItemDef;

namespace sandbox {

void TalismanServer::operate(Session& session, const Wing::C_S_SpiritSymbol& wish)
{
    // Any type but the first two ends up in decompose, so a new one needs its own branch before
    // that.
    enum { Wear = 1, TakeOff, Decompose };
    const bool isDone = wish.nType == Wear      ? wear(session, wish.nStarPos, wish.nTargetPos)
                        : wish.nType == TakeOff ? takeOff(session, wish.nStarPos)
                                                : decompose(session, wish);
    const auto result = make<Wing::S_C_RetOperate>();
    result->nType = wish.nType;
    result->nResult = isDone;
    result->nCe = tellPower(session);
    session.replyToWindow(window, 4, result);
}

// isOpen also turns down a trigram without a table row, and moveTo comes last because it alone
// changes anything. A trigram that is taken has to be cleared by takeOff first.
bool TalismanServer::wear(Session& session, int32_t position, int32_t trigram)
{
    return InterItemDef::IsLingFuItem(position) && isOpen(*session.role, trigram) &&
           !session.role->state<Belongings>().at(trigram) && moveTo(session, position, trigram);
}

// The free place is looked for first, so a player with a full bag is told so even if the position
// he named isn't a trigram.
bool TalismanServer::takeOff(Session& session, int32_t position)
{
    const auto free =
        session.role->state<Belongings>().firstFree(talismans::bagBegin, talismans::bagSize);
    if (!free)
        session.refuse("灵符背包已满");
    return free && InterItemDef::IsBaGuaItem(position) && moveTo(session, position, *free);
}

// The talisman is read as if it lay at `to` already, because write grants the star bonus by
// position. An attribute of 100 for trigram 21002 gains 50 when it moves there, and loses them on
// the way back to the bag. Nothing here checks that `to` is free; the callers do.
bool TalismanServer::moveTo(Session& session, int32_t from, int32_t to)
{
    const Item item = session.role->state<Belongings>().at(from);
    if (!item)
        return false;
    part<BelongingsServer>().put(session, from, nullptr);
    talismans::write(item, *talismans::read(to, item));
    part<BelongingsServer>().put(session, to, item);
    return true;
}

// The named position and the qualities add up, so one request may hit talismans by both. One that
// hangs in a trigram is spared.
bool TalismanServer::decompose(Session& session, const Wing::C_S_SpiritSymbol& wish)
{
    // Positions are gathered first, since emptying places while walking through the items could
    // break the loop.
    std::vector<int32_t> positions;
    for (const auto& [position, item] : session.role->state<Belongings>().items)
        if (InterItemDef::IsLingFuItem(position) &&
            (position == wish.nStarPos ||
             wish.nDecomType.contains(JsonDB::Get_itemdefDB(item->typeId)->_quality)))
            positions.push_back(position);
    for (const int32_t position : positions) {
        // The type has to be read before the place is emptied, as the yield is looked up by it.
        const int32_t type = session.role->state<Belongings>().at(position)->typeId;
        part<BelongingsServer>().put(session, position, nullptr);
        give(session, JsonDB::Get_SpiritSymbolDB(type)->_decompose);
    }
    if (positions.empty())
        session.refuse("没有这些品质的灵符");
    return !positions.empty();
}

void TalismanServer::transform(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish)
{
    constexpr int32_t fuses = 1;
    const bool isDone = wish.nType == fuses ? fuse(session, wish) : remodel(session, wish);
    const auto result = make<Wing::S_C_SpiritSymbolFusionTransform>();
    result->nType = wish.nType;
    result->nResult = isDone;
    result->nCe = tellPower(session);
    session.replyToWindow(window, 5, result);
}

// Gives a talisman an auxiliary attribute of another one, which is used up. If the talisman has two
// already, the new attribute replaces one that isn't locked.
bool TalismanServer::fuse(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish)
{
    constexpr uint32_t places = 2;
    const Belongings& belongings = session.role->state<Belongings>();
    const Item kept = belongings.at(wish.nTargetPos), used = belongings.at(wish.nAssistPos);
    if (!kept || !used || kept == used || !InterItemDef::IsLingFuItem(wish.nAssistPos))
        return false;
    const auto talisman = talismans::read(wish.nTargetPos, kept);
    const auto material = talismans::read(wish.nAssistPos, used);
    // Both numbers count from 1; a lock of 0 means that none is set.
    const int32_t taken = wish.nAssistSelectAttr, locked = wish.nLockAttr;
    if (!talisman->kind() || taken < 1 || taken > material->auxiliary.size() || locked < 0 ||
        locked > int32_t(places))
        return false;
    const List<DBVector2> costs = TableText::pairs(talisman->kind()->_costInfo4);
    // The second cost is the price of the lock. It is dropped when nothing is locked, or when a
    // free place makes the lock pointless, so the list needs at least two entries.
    const bool isFull = talisman->auxiliary.size() >= int32_t(places);
    if (locked == 0 || !isFull)
        costs.removeAt(1);
    if (!pay(session, costs, wish.bSelectAutoBuy))
        return false;
    const LianLingItemData::Attribute& won = material->auxiliary[taken - 1];
    // With two places, locked 1 gives index 1 and locked 2 gives index 0, which is the place that
    // isn't locked. Without a lock, chance picks one of them.
    if (!isFull)
        talisman->auxiliary.add(won);
    else
        talisman->auxiliary[locked == 0 ? int32_t(chance() % places) : int32_t(places) - locked] =
            won;
    // The attribute brings its trigram along, and write works out its bonus anew for the place of
    // the talisman that is kept.
    talismans::write(kept, *talisman);
    part<BelongingsServer>().put(session, wish.nAssistPos, nullptr);
    part<BelongingsServer>().put(session, wish.nTargetPos, kept);
    return true;
}

bool TalismanServer::remodel(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish)
{
    const Item item = session.role->state<Belongings>().at(wish.nTargetPos);
    const auto talisman = item ? talismans::read(wish.nTargetPos, item) : nullptr;
    if (!talisman || !talisman->kind())
        return false;
    // Two price lists are charged as one, so that a shortage in the second leaves the first
    // untouched as well.
    const List<DBVector2> costs = TableText::pairs(talisman->kind()->_costInfo1);
    costs.addAll(TableText::pairs(talisman->kind()->_costInfo3));
    if (!pay(session, costs, wish.bSelectAutoBuy))
        return false;
    talismans::chain(*talisman, chance);
    talismans::write(item, *talisman);
    part<BelongingsServer>().put(session, wish.nTargetPos, item);
    return true;
}

// Takes the whole price, or nothing.
bool TalismanServer::pay(Session& session, const List<DBVector2>& costs, bool buysMissing)
{
    // Unless missing items may be bought, a shortage is found here before anything is taken.
    const auto isHeld = [&](const DBVector2& cost) {
        return session.role->state<Belongings>().count(cost._key) >= cost._value;
    };
    bool isPaid = buysMissing || std::ranges::all_of(costs.view(), isHeld);
    for (int32_t i = 0; isPaid && i < costs.size(); ++i)
        if (!part<MountServer>().pay(session, costs[i], buysMissing)) {
            isPaid = false;
            // Gives back what was taken before the failure: if the third cost fails, i is 2, and
            // costs 1 and 0 are returned.
            while (--i >= 0)
                give(session, costs[i]._key, costs[i]._value);
        }
    if (!isPaid)
        session.refuse("材料不足");
    return isPaid;
}

}
