/*
 * Lets a role wear, take off, strengthen and forge the pieces of growth systems. onOpen ties
 * client requests to the handlers; strengthen and forge pass the work to feed and raiseGrade and
 * send back their result. These two change the worn piece in place and end in tellImproved, which
 * adds the power and informs the client. Level, experience and grade are kept on the item itself,
 * and the tables supply limits and costs.
 */
#include "sandbox/equipment/growth/growth_equip_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "equipment/growth/growth_equipment.h"
#include "items/equip_util.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/room.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_expDB.h"
#include "tables/player_sys_eqp_strengthenDB.h"
#include "tables/player_sys_eqp_suitDB.h"

namespace sandbox {

namespace {

// Power is stored as a running sum, so takeOff must subtract the same powerOfGrade that raiseGrade
// added.
constexpr int32_t growthWindow = 2015, powerOfLevel = 120, powerOfGrade = 1500;

const itemdefDB& rowOfPiece(const Belongings::Item& piece)
{
    return *JsonDB::Get_itemdefDB(piece->typeId);
}

// The row follows the piece's current level, so the same call gives another row once upgradeCount
// changes. The table needs a row for the level, as the result is dereferenced unchecked.
const player_sys_eqp_strengthenDB& levelOfPiece(const Belongings::Item& piece)
{
    return *JsonDB::Get_player_sys_eqp_strengthenDB(
        TableKeys::systemStrengthen(rowOfPiece(piece)._sub_type, piece->strongData->upgradeCount));
}

// Adds the experience since the last level, the total of the piece's level and the base of its
// phase, then keeps a share in ten-thousandths, rounded down. With 11, 40 and 100 the sum is 151,
// and a _coef of 5000 makes it 75.
int32_t worthAsFood(const Belongings::Item& piece)
{
    const player_sys_eqp_strengthenDB& level = levelOfPiece(piece);
    const int32_t raw = piece->strongData->subUpgradeCount + level._total_exp +
                        JsonDB::Get_player_sys_eqp_expDB(rowOfPiece(piece)._phase)->_base_exp;
    return int32_t(float(level._coef) / 10000 * float(raw));
}

// Returns the growth system that wears the piece. The hundreds of the piece's sub type decide.
int32_t systemOf(const Belongings::Item& piece)
{
    constexpr std::pair<int32_t, int32_t> systems[] = {{36, 200}, {37, 411}, {38, 300}, {39, 401},
                                                       {46, 407}, {47, 408}, {48, 409}};
    // A sub type of 3805 gives 38 and so system 300. The hundreds must be in the list, because the
    // found entry is dereferenced without a check.
    return std::ranges::find(systems, rowOfPiece(piece)._sub_type / 100,
                             &std::pair<int32_t, int32_t>::first)
        ->second;
}

// Returns what a forging costs, or nothing if it isn't for this piece. Forging 1 and 2 give this
// grade to a piece that has none. Forging 3 raises it from grade 1 to grade 2.
std::map<int32_t, int32_t> costOfForging(const Belongings::Item& piece, int32_t forging)
{
    const itemdefDB& row = rowOfPiece(piece);
    const auto suit =
        JsonDB::player_sys_eqp_suitDBDict.get(TableKeys::systemSuit(row._sub_type, row._phase));
    // Forging 3 needs a piece of grade 1, the others one of grade 0. An empty result is how
    // callers learn that the forging isn't possible.
    if (!suit || ItemDetail::suitGrade.of(*piece) != (forging == 3 ? 1 : 0))
        return {};
    // A material that the table lists twice is added up here, so that it's later compared with the
    // bag as one amount.
    std::map<int32_t, int32_t> cost;
    for (const DBVector2& need :
         TableText::pairs(forging == 1 ? suit->_low_consume : suit->_high_consume))
        cost[need._key] += need._value;
    // Forging 3 credits what the first grade cost: if the high suit needs 30 and the low one 10,
    // 20 remain. An amount that drops to 0 keeps its entry, so the cost doesn't look empty and the
    // forging stays possible.
    for (const DBVector2& paid : TableText::pairs(forging == 3 ? suit->_low_consume : ""))
        if (const auto need = cost.find(paid._key); need != cost.end())
            need->second = std::max(need->second - paid._value, 0);
    return cost;
}

// Gives null for a position outside the growth systems, so that a request can't reach other items
// through the handlers that use it.
Belongings::Item wornByGrowth(const Session& session, int32_t position)
{
    return EquipUtil::IsDressInFourSystemEquipPos(position)
               ? session.role->state<Belongings>().at(position)
               : nullptr;
}

}

void GrowthEquipServer::onOpen()
{
    answer(Id::cReqBagUseItem, &GrowthEquipServer::wear);
    answer(Id::cReqUndressItem, &GrowthEquipServer::takeOff);
    answer("PlayerSystemEqpMgr", 100, &GrowthEquipServer::strengthen);
    answer("PlayerSystemEqpMgr", 101, &GrowthEquipServer::forge);
}

// The veteran has a second one of each piece, to feed to the first.
void GrowthEquipServer::makeVeteran(Role& role)
{
    Belongings& belongings = role.state<Belongings>();
    // Loops over a copy because stack changes the belongings meanwhile; the added pieces aren't
    // visited and doubled again.
    for (const auto& [position, item] : std::map(belongings.items))
        if (EquipUtil::IsInFourSysEquipBag(position))
            belongings.stack(item->typeId, 1);
}

bool GrowthEquipServer::canForge(const Role& role, int32_t system)
{
    const Belongings& own = role.state<Belongings>();
    const auto canPayFor = [&](const Belongings::Item& piece) {
        // Asks about the next single step: forging 1 without a grade, otherwise forging 3. A piece
        // of grade 2 gets an empty cost from costOfForging and so doesn't count.
        const auto cost = costOfForging(piece, ItemDetail::suitGrade.of(*piece) == 0 ? 1 : 3);
        return !cost.empty() && std::ranges::all_of(cost, [&](const auto& need) {
            return own.count(need.first) >= need.second;
        });
    };
    return std::ranges::any_of(growthEquipment::system(system).positions->view(),
                               [&](int32_t position) {
                                   const Belongings::Item piece = own.at(position);
                                   return piece && canPayFor(piece);
                               });
}

void GrowthEquipServer::wear(Session& session, int32_t position, int32_t type)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(position);
    // The type from the request must match what lies there now, or a request about an item that
    // has since moved would wear another one.
    if (!EquipUtil::IsInFourSysEquipBag(position) || !piece || piece->typeId != type)
        return;
    if (GrowthServer::levelOf(*session.role, systemOf(piece)) < rowOfPiece(piece)._need_param)
        return session.refuse("等阶不足，不能穿戴");
    // Worn pieces lie at the negative of their sub type: one of 3805 goes to -3805, in exchange
    // for what is there.
    part<BelongingsServer>().swap(session, position, -rowOfPiece(piece)._sub_type);
}

void GrowthEquipServer::takeOff(Session& session, int32_t position)
{
    const Belongings::Item piece = wornByGrowth(session, position);
    if (!piece)
        return;
    const Belongings& own = session.role->state<Belongings>();
    const Room room = Room::of(own, piece->typeId);
    // The free place is looked for before the grade is touched, so a refusal leaves the piece as
    // it was.
    const std::optional<int32_t> free = own.firstFree(room.from, room.size);
    if (!free)
        return session.refuse("背包空间不足");
    // Taking a piece off costs its suit grade but not its level. The power has to go first, while
    // the grade can still be read: grade 2 takes away 3000.
    Belongings::addPower(piece, -ItemDetail::suitGrade.of(*piece) * powerOfGrade);
    ItemDetail::suitGrade.set(*piece, 0);
    part<BelongingsServer>().swap(session, position, *free);
}

void GrowthEquipServer::strengthen(Session& session, const player_sys_eqp::C_S_Strengthen& request)
{
    const auto result = make<player_sys_eqp::S_C_StrengthenResult>();
    // The window gets an answer after a failure too.
    result->iResult = feed(session, request.iEqpPos, request.iConsumeEqpPos);
    session.replyToWindow(growthWindow, 1, result);
}

void GrowthEquipServer::forge(Session& session, const player_sys_eqp::C_S_SuitForge& request)
{
    const auto result = make<player_sys_eqp::S_C_SuitForgeResult>();
    result->iResult = raiseGrade(session, request.iEqpPos, request.iForgeType);
    session.replyToWindow(growthWindow, 2, result);
}

bool GrowthEquipServer::feed(Session& session, int32_t position, const List<int32_t>& foods)
{
    const Belongings::Item piece = wornByGrowth(session, position);
    if (!piece || piece->strongData->upgradeCount >= rowOfPiece(piece)._strengthen)
        return false;
    const int32_t top = rowOfPiece(piece)._strengthen;
    // These are references into the piece, so levelOfPiece sees each new level at once in the loop
    // below.
    int32_t& level = piece->strongData->upgradeCount;
    int32_t& experience = piece->strongData->subUpgradeCount;
    const int32_t levelBefore = level, experienceBefore = experience;
    for (const int32_t at : foods) {
        const Belongings::Item food = session.role->state<Belongings>().at(at);
        // Once the top level is reached, the remaining foods are skipped and stay in the bag.
        if (level == top || !food || !EquipUtil::IsInFourSysEquipBag(at))
            continue;
        experience += worthAsFood(food);
        // The place is emptied at once, so a position that the request names twice is eaten only
        // once.
        part<BelongingsServer>().put(session, at, nullptr);
        // One food can bring several levels. With 250 experience and rows that need 100 and 120,
        // the level rises by two and 30 remain. At the top level the rest is kept as experience.
        for (; level < top && experience >= levelOfPiece(piece)._exp; ++level)
            experience -= levelOfPiece(piece)._exp;
    }
    // Both values are compared, since a level gained can bring the experience back to its old
    // number: 30 plus 100, less the 100 of the level, is 30 again.
    if (level == levelBefore && experience == experienceBefore)
        return false;
    tellImproved(session, position, (level - levelBefore) * powerOfLevel);
    return true;
}

bool GrowthEquipServer::raiseGrade(Session& session, int32_t position, int32_t forging)
{
    const Belongings::Item piece = wornByGrowth(session, position);
    if (!piece || forging < 1 || forging > 3)
        return false;
    // Forging 1 leads to grade 1, forging 2 and 3 to grade 2. That the current grade fits is
    // checked by costOfForging.
    const int32_t from = ItemDetail::suitGrade.of(*piece), to = std::min(forging, 2);
    const std::map<int32_t, int32_t> cost = costOfForging(piece, forging);
    if (cost.empty())
        return false;

    // Looks at the whole cost before taking anything, so a missing material doesn't leave the
    // forging half paid.
    for (const auto& [type, count] : cost)
        if (session.role->state<Belongings>().count(type) < count) {
            session.refuse(JsonDB::Get_itemdefDB(type)->_name + "不足");
            return false;
        }
    for (const auto& [type, count] : cost)
        take(session, type, count);
    ItemDetail::suitGrade.set(*piece, to);
    // The power follows the grades gained: 3000 for forging 2, which starts from none, and 1500
    // for forging 3.
    tellImproved(session, position, (to - from) * powerOfGrade);
    return true;
}

// The position must hold a worn piece, which both callers have checked. The power is added before
// the client is told.
void GrowthEquipServer::tellImproved(Session& session, int32_t position, int64_t addedPower)
{
    Belongings::addPower(wornByGrowth(session, position), addedPower);
    part<BelongingsServer>().tellItem(session, position);
    part<CharacterServer>().tellAttributes(session);
}

}
