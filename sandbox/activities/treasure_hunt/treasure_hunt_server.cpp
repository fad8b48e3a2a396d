/*
 * Runs the draws of two treasure hunts and keeps what they win in a warehouse for each. A draw
 * checks for room, uses the free draw or takes the price, lets win() choose and store each prize,
 * and replies with the prizes and the new state. Luck, the free draw and the player's own records
 * belong to his role, while the records of all players lie in the instance that atHome gives.
 * Prizes leave a warehouse through moveToBag(), one at a time or all together.
 */
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"

#include "config/json_db.h"
#include "core/helpers/check_func_helper.h"
#include "engine/base/clock.h"
#include "sandbox/items/bag_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/equip_treasure_huntDB.h"

namespace sandbox {

namespace {

using namespace EquipTreasureHunt;

constexpr int32_t window = 1017, warehouseSize = Belongings::huntWarehouseSize;

// Hunt 1 has its own warehouse, and any other number falls to the dragons' one. pointsOf() divides
// them the same way, so a third hunt would need a change in both.
int32_t warehouseOf(int32_t hunt)
{
    return hunt == 1 ? BagServer::HuntWarehouse : BagServer::DragonWarehouse;
}

int32_t pointsOf(int32_t hunt)
{
    constexpr int32_t huntPoints = 19013, dragonSouls = 19038;
    return hunt == 1 ? huntPoints : dragonSouls;
}

bool isWarehouse(int32_t bag)
{
    return bag == BagServer::HuntWarehouse || bag == BagServer::DragonWarehouse;
}

}

// There is something to do while the free draw is unused or the warehouse holds anything, that is,
// when fewer than warehouseSize slots are free. A hunt that the player has never opened counts as
// having its free draw.
bool TreasureHuntServer::hasWork(const Role& role, int32_t hunt)
{
    const int32_t first = BagServer::firstPositionOf(warehouseOf(hunt));
    return !role.state<Hunts>().byType[hunt].hadFreeDraw ||
           role.state<Belongings>().freeSlots(first, warehouseSize) < warehouseSize;
}

void TreasureHuntServer::onOpen()
{
    answer("EquipTreasureHunt", 100, &TreasureHuntServer::tellState);
    answer("EquipTreasureHunt", 200, &TreasureHuntServer::draw);
    answer("misc", 118, &TreasureHuntServer::takeOne);
    answer("misc", 119, &TreasureHuntServer::takeAll);
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        // Luck and records last beyond the day. Hunts without an entry need no reset, since a new
        // Hunt starts with its free draw unused.
        for (auto& [type, hunt] : session.role->state<Hunts>().byType)
            hunt.hadFreeDraw = false;
    });
}

void TreasureHuntServer::makeVeteran(Role& role)
{
    // Lays the rewards in consecutive positions from the start of each hunt's warehouse, the
    // better ones before the normal ones.
    for (const auto& [hunt, row, _] : JsonDB::equip_treasure_huntDBDict) {
        int32_t position = BagServer::firstPositionOf(warehouseOf(hunt));
        for (const List<DBVector2>& rewards : {row->_better_award_show, row->_normal_award_show})
            for (const DBVector2& reward : rewards)
                role.state<Belongings>().put(position++,
                                             Belongings::makeItem(reward._key, reward._value));
    }
}

Ref<S_C_OpenEquipTreasureHuntPanel> TreasureHuntServer::stateOf(const Session& session,
                                                                int32_t type) const
{
    const Hunt& hunt = session.role->state<Hunts>().byType[type];
    const auto state = make<S_C_OpenEquipTreasureHuntPanel>();
    state->nTreasureHuntType = type;
    state->nLuckyVal = hunt.luck;
    state->bFree = !hunt.hadFreeDraw;
    state->playerList = hunt.records;
    // Reads the list from the same instance that win() writes to, so that players see each other's
    // wins.
    state->serverList = atHome<TreasureHuntServer>().records_[type];
    return state;
}

void TreasureHuntServer::tellState(Session& session, const C_S_GetPanel& request)
{
    session.replyToWindow(window, 1, stateOf(session, request.nTreasureHuntType));
}

// The order matters: the request is checked, then the room, then the payment, so a refusal for a
// full warehouse costs neither the free draw nor an item.
void TreasureHuntServer::draw(Session& session, const C_S_TreasureHunt& request)
{
    const int32_t type = request.nTreasureHuntType;
    const Ref<equip_treasure_huntDB> row = JsonDB::Get_equip_treasure_huntDB(type);
    // nType serves as an index into three prices below, so it must lie from 1 to 3. An unknown
    // hunt has no row, and leaving here also keeps it from getting an entry in byType.
    if (!row || request.nType < 1 || request.nType > 3)
        return;
    // In a price, x is the number of draws, y the type of the item to pay with and z how many of
    // it.
    const DBVector3 price =
        std::array{row->_consume1, row->_consume2, row->_consume3}[size_t(request.nType) - 1][0];
    const int32_t draws = price._value_x;

    const Belongings& belongings = session.role->state<Belongings>();
    const int32_t first = BagServer::firstPositionOf(warehouseOf(type));
    if (belongings.freeSlots(first, warehouseSize) < draws) {
        const auto full = make<S_C_TreasureHuntBagIsFull>();
        // For the other warehouse, the client would ask to open the bag of the dragon gods, which
        // isn't the full one.
        full->nBagFlag = BagServer::HuntWarehouse;
        NoticeServer::notice(session, "仓库已满，请先取出物品");
        return session.replyToWindow(window, 3, full);
    }
    Hunt& hunt = session.role->state<Hunts>().byType[type];
    // The exchange runs only for nType 1, so a larger draw leaves the free one unused. The first
    // single draw of the day finds false, sets true and is free; the next finds true and must be
    // paid.
    const bool isFree = request.nType == 1 && !std::exchange(hunt.hadFreeDraw, true);
    if (!isFree && !payFor(session, price, request.nAutoBuy == 1))
        return NoticeServer::notice(session, "寻宝所需的道具不足");

    const auto result = make<S_C_TreasureHunt>();
    result->nTreasureHuntType = type;
    for (int32_t i = 0; i < draws; ++i)
        result->nGetItem.add(win(session, type));
    // Gives one point for each draw, whatever it won, and for the free one too.
    give(session, pointsOf(type), draws);
    // Built after the draws, so that the panel shows the new luck and records.
    result->panel = stateOf(session, type);
    session.replyToWindow(window, 2, result);
}

// Takes the price of a draw. If the player has agreed, what he lacks is bought for diamonds.
bool TreasureHuntServer::payFor(Session& session, const DBVector3& price, bool buysMissing)
{
    // If a draw costs 10 and the player holds 4, he pays diamonds for the missing 6 and then gives
    // up his 4. The bought items never enter the bag. Diamonds are taken first, so if he has too
    // few, he keeps what he holds.
    const int32_t held = session.role->state<Belongings>().count(price._value_y);
    const int32_t missing = price._value_z - held;
    if (missing <= 0)
        return take(session, price._value_y, price._value_z);
    return buysMissing &&
           take(session, ItemType::diamonds,
                CheckFuncHelper::GetShopPrice(ItemType::diamonds, price._value_y, missing)) &&
           (held == 0 || take(session, price._value_y, held));
}

// Makes one draw and returns the type of the prize. It needs a free slot in the warehouse, since
// the result of firstFree() is used unchecked; draw() makes sure beforehand that there is one for
// each draw.
int32_t TreasureHuntServer::win(Session& session, int32_t hunt)
{
    constexpr int32_t topPrizeInSo = 20, longestRecord = 30;
    const equip_treasure_huntDB& row = *JsonDB::Get_equip_treasure_huntDB(hunt);
    int32_t& luck = session.role->state<Hunts>().byType[hunt].luck;
    // With a maximum of 100, a luck of 99 rises to 100, makes the better reward sure and falls
    // back to 0. A better reward won by chance doesn't reset the luck.
    const bool isLuckFull = ++luck >= row._lucky_value_max;
    if (isLuckFull)
        luck = 0;
    const bool isTop = isLuckFull || Random::index(topPrizeInSo) == 0;
    const List<DBVector2>& rewards = isTop ? row._better_award_show : row._normal_award_show;
    const DBVector2 reward = rewards[Random::index(rewards.size())];
    const std::optional<int32_t> slot = session.role->state<Belongings>().firstFree(
        BagServer::firstPositionOf(warehouseOf(hunt)), warehouseSize);
    part<BelongingsServer>().put(session, *slot, Belongings::makeItem(reward._key, reward._value));

    const auto record = make<noteNode>();
    record->sName = session.role->name;
    record->nItemId = reward._key;
    if (isTop)
        record->nTop = 1;
    // The braces copy both lists, so this relies on a copied List sharing its elements with the
    // original. Both get the same record at the front, and the oldest beyond 30 drop off the end.
    for (const List<Ref<noteNode>>& records : {session.role->state<Hunts>().byType[hunt].records,
                                               atHome<TreasureHuntServer>().records_[hunt]}) {
        records.insert(0, record);
        records.resize(std::min(records.size(), longestRecord));
    }
    return reward._key;
}

void TreasureHuntServer::takeOne(Session& session, const Misc::c_s_pickItem& request)
{
    // The flag and the position come from the client. Both are checked, so that this request can't
    // move things that lie outside the named warehouse.
    if (!isWarehouse(request.nPosFlag))
        return;
    const int32_t first = BagServer::firstPositionOf(request.nPosFlag);
    if (request.nPos >= first && request.nPos < first + warehouseSize &&
        session.role->state<Belongings>().at(request.nPos))
        moveToBag(session, request.nPos);
}

void TreasureHuntServer::takeAll(Session& session, const Misc::c_s_pickAllItem& request)
{
    if (!isWarehouse(request.nPosFlag))
        return;
    const int32_t first = BagServer::firstPositionOf(request.nPosFlag);
    // Stops at the first item that doesn't fit completely, so the player gets one notice and not
    // one for each item left.
    for (int32_t position = first; position < first + warehouseSize; ++position)
        if (session.role->state<Belongings>().at(position) && !moveToBag(session, position))
            return;
}

// Moves an item from a warehouse into the bag. What finds no room there stays in the warehouse.
bool TreasureHuntServer::moveToBag(Session& session, int32_t position)
{
    Belongings& belongings = session.role->state<Belongings>();
    const Belongings::Item item = belongings.at(position);
    const int32_t count = item->baseData->zipNum;
    int32_t moved = 0;
    // The bag may take the item in several slots, or just a part of it. Of 99 with room for 60, 60
    // move, 39 stay in the warehouse and the result is false.
    for (const auto& [slot, added] : belongings.stack(item->typeId, count)) {
        part<BelongingsServer>().tellItem(session, slot, added);
        moved += added;
    }
    part<BelongingsServer>().subtractAt(session, position, moved);
    if (moved < count)
        NoticeServer::notice(session, "背包空间不足");
    return moved == count;
}

}
