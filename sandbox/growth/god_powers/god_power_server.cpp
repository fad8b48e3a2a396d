/*
 * Answers the client's requests about god power pieces and their shops, and lets bosses drop
 * pieces. Pieces lie in the role's belongings, while levels and purchases lie in GodPowers under
 * their positions and goods ids. A request is checked against the tables, then pays, then changes
 * this state, and last tells the client. What pieces give is worked out anew from the state, so
 * tellPower has to follow a change of pieces or levels.
 */
#include "sandbox/growth/god_powers/god_power_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "growth/god_powers/god_power_part.h"
#include "messages/GodPowerEquip.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/bosses/boss_server.h"
#include "sandbox/bosses/god_energy_server.h"
#include "sandbox/combat/drop_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/GodPowerEquipConfigDB.h"
#include "tables/GodPowerEquipStrengthenDB.h"
#include "tables/GodPowerEquipSuitDB.h"
#include "tables/GodPowerShopDB.h"
#include "tables/GodPowerSubSystemDB.h"
#include "tables/MountBossDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

using InterMsg::InterItemDef;

constexpr const char* system = "GodPowerEquip";
constexpr int32_t godPowerWindow = 1010;
constexpr int32_t limitedDaily = 2, limitedWeekly = 3;  // how the shops limit some goods

// A snapshot of one worn piece. The item is shared with the role's belongings, but the level is a
// copy that does not follow later changes.
struct Worn {
    GodPowerPart part;
    Belongings::Item piece;
    int32_t level;
};

// Joins two stores by position: the piece from the belongings and its level from GodPowers. A
// place that was never strengthened has no entry and counts as level 0.
std::vector<Worn> wornBy(const Role& role)
{
    std::vector<Worn> all;
    const auto& levels = role.state<GodPowers>().levels;
    for (const auto& [position, piece] : role.state<Belongings>().items)
        if (InterItemDef::IsGodPowerEquipWearedPos(position)) {
            const int32_t subType = JsonDB::Get_itemdefDB(piece->typeId)->_sub_type;
            const auto level = levels.find(position);
            all.push_back({{InterItemDef::GetGodPowerEquipSystem(subType), subType % 100},
                           piece,
                           level == levels.end() ? 0 : level->second});
        }
    return all;
}

// Worked out from the worn pieces at each call and stored nowhere, so a change of pieces can also
// change which god powers are open.
List<int32_t> openTo(const Role& role)
{
    const int32_t power = GodPowerServer::powerOf(role);
    const List<int32_t> open;
    for (const auto& [id, row, _] : JsonDB::GodPowerSubSystemDBDict)
        if (power >= row->_openNeedGodPowerVal)
            open.add(id);
    return open;
}

// Returns a piece of this phase that is better than what the player wears in its place. The newest
// god power goes first. If he lacks no piece, returns the material that strengthens them.
int32_t lackedBy(const Role& role, int32_t phase)
{
    const List<int32_t> open = openTo(role);
    // The material is the answer until a piece is found. After that a row wins only with a higher
    // god power, so among equal ones the first stays.
    int32_t lacked = 8891, newest = 0;
    for (const auto& [id, row, _] : JsonDB::itemdefDBDict) {
        const int32_t power = InterItemDef::GetGodPowerEquipSystem(row->_sub_type);
        if (!InterItemDef::IsGodPowerEquip(id) || row->_phase != phase || power <= newest ||
            !open.contains(power))
            continue;
        const Belongings::Item worn =
            role.state<Belongings>().at(InterItemDef::GetGodPowerEquipPos(row->_sub_type));
        if (worn && JsonDB::Get_itemdefDB(worn->typeId)->_phase >= phase)
            continue;
        lacked = id;
        newest = power;
    }
    return lacked;
}

bool holds(const Role& role, const DBVector2& cost)
{
    return role.state<Belongings>().count(cost._key) >= cost._value;
}

// The row of the present level holds the price and the least phase for the next step. Without a
// row for level + 1 the place is at its top. The method strengthen relies on this check for both
// rows and the materials.
bool canStrengthen(const Role& role, const Worn& worn)
{
    const auto now = worn.part.strength(worn.level);
    return now && worn.part.strength(worn.level + 1) &&
           JsonDB::Get_itemdefDB(worn.piece->typeId)->_phase >= now->_phaseLimit &&
           holds(role, now->_consume[0]);
}

// A piece without a successor has _getEqpId 0. The method raise repeats these tests one by one, so
// that it can name the reason when it refuses.
bool canRaise(const Role& role, const Worn& worn)
{
    const auto row = JsonDB::GodPowerEquipConfigDBDict.get(worn.piece->typeId);
    return row && row->_getEqpId > 0 &&
           GodPowerServer::powerOf(role) >= row->_upGradeNeedGodPowerVal &&
           holds(role, row->_upGradeConsume[0]);
}

// Compares the bag with the worn places. An equal phase is not better, so a spare copy of a worn
// piece does not count.
bool hasBetterPiece(const Role& role)
{
    const Belongings& own = role.state<Belongings>();
    const List<int32_t> open = openTo(role);
    return std::ranges::any_of(own.items, [&](const auto& held) {
        const auto& [position, piece] = held;
        if (!own.isInBag(position) || !InterItemDef::IsGodPowerEquip(piece->typeId))
            return false;
        const itemdefDB& row = *JsonDB::Get_itemdefDB(piece->typeId);
        const Belongings::Item worn = own.at(InterItemDef::GetGodPowerEquipPos(row._sub_type));
        return open.contains(InterItemDef::GetGodPowerEquipSystem(row._sub_type)) &&
               (!worn || JsonDB::Get_itemdefDB(worn->typeId)->_phase < row._phase);
    });
}

// Returns what a piece adds to the basic attributes, together with the milestones that its place
// has reached.
int32_t shareOf(const Worn& worn)
{
    int32_t share = JsonDB::Get_GodPowerEquipConfigDB(worn.piece->typeId)->_addBaseAttrScale;
    // The shares of the levels add up: at level 4 the rows 1 to 4 all count. Each of them must
    // exist, as it is used without a check.
    for (int32_t level = 1; level <= worn.level; ++level)
        share += worn.part.strength(level)->_addBaseAttrScale;
    return share;
}

// Returns the lowest phase among the eight common pieces, or among the two special ones. It is 0 if
// one is missing.
int32_t phaseOfSuit(const Role& role, int32_t power, bool isSpecial)
{
    constexpr int32_t firstSpecial = 9;
    int32_t phase = INT32_MAX;
    for (const GodPowerPart& part : GodPowerPart::all(power))
        if ((part.part >= firstSpecial) == isSpecial) {
            const Belongings::Item piece = role.state<Belongings>().at(part.position());
            // An empty place counts as phase 0 and pulls the whole suit down: seven pieces of
            // phase 3 and one gap give 0.
            phase = std::min(phase, piece ? JsonDB::Get_itemdefDB(piece->typeId)->_phase : 0);
        }
    return phase;
}

// Returns what a god power gives. The basic attributes of its pieces grow by all shares, while
// strength and suits add fixed attributes.
AttributeSum gainsOf(const Role& role, int32_t power)
{
    // Shares are ten-thousandths and start at the whole. Pieces that add 500 and 300 give 10800,
    // so a basic value of 1000 becomes 1080.
    constexpr int32_t whole = 10000;
    int32_t share = whole;
    AttributeSum basic, all;
    for (const Worn& worn : wornBy(role)) {
        if (worn.part.system != power)
            continue;
        share += shareOf(worn);
        for (const auto& [code, value, _] : Global::GetBasicAttribute(worn.piece->typeId))
            if (value > 0)
                basic.add(code, value);
        // Unlike the shares, the fixed attributes come from the row of the present level alone,
        // and lower rows are not added.
        if (const auto strength = worn.part.strength(worn.level))
            all.add(strength->_fixAttr);
    }
    // Only the suit whose grade equals the lowest phase counts, so lower suits do not stack with
    // it. This must come before the scaling below, since suits raise the share too.
    for (const auto& [key, suit, _] : JsonDB::GodPowerEquipSuitDBDict)
        if (suit->_systemId == power &&
            suit->_grade == phaseOfSuit(role, power, suit->_isSpecialPart == 1)) {
            share += suit->_addBaseAttrScale;
            all.add(suit->_fixedAttr);
        }
    for (const auto& [code, value, _] : basic.byCode())
        all.add(code, value * share / whole);
    return all;
}

List<Ref<GodPowerEquip::StrengthenNode>> describeStrength(const Role& role)
{
    const List<Ref<GodPowerEquip::StrengthenNode>> all;
    for (const auto& [position, level] : role.state<GodPowers>().levels) {
        const auto place = make<GodPowerEquip::StrengthenNode>();
        // Each god power has 20 positions from 18001 on: 18001 gives 20 / 20 = 1, 18020 gives 39 /
        // 20 = 1, and 18021 gives 40 / 20 = 2.
        place->nSystemId = (position - 17981) / 20;
        place->nPos = position;
        place->nLevel = level;
        all.add(place);
    }
    return all;
}

}

// A level of strength is worth one point, so a piece of value 100 at level 4 gives 104. Both
// opening a god power and raising a piece are measured against this sum.
int32_t GodPowerServer::powerOf(const Role& role)
{
    int32_t power = 0;
    for (const Worn& worn : wornBy(role))
        power += JsonDB::Get_GodPowerEquipConfigDB(worn.piece->typeId)->_godPowerVal + worn.level;
    return power;
}

bool GodPowerServer::hasWork(const Role& role)
{
    return hasBetterPiece(role) || std::ranges::any_of(wornBy(role), [&](const Worn& worn) {
               return canStrengthen(role, worn) || canRaise(role, worn);
           });
}

void GodPowerServer::onOpen()
{
    answer(system, 100, &GodPowerServer::tellTotals);
    answer(system, 101, &GodPowerServer::strengthen);
    answer(system, 102, &GodPowerServer::raise);
    answer(system, 103, &GodPowerServer::wear);
    answer(system, 106, &GodPowerServer::tellShop);
    answer(system, 107, &GodPowerServer::buy);
    // Each callback keeps its own copy of the limit, because it runs after this loop has ended. It
    // looks up the bought ids without a check, so bought may hold only ids from the shop table.
    for (const auto& [days, limit] : {std::pair(eachDay, limitedDaily), {eachWeek, limitedWeekly}})
        part<CalendarServer>().atStart(days, [limit](Session& session) {
            std::erase_if(session.role->state<GodPowers>().bought, [&](const auto& made) {
                return JsonDB::Get_GodPowerShopDB(made.first)->_limitBuyType == limit;
            });
        });
}

void GodPowerServer::onEnter(Session& session)
{
    const auto all = make<GodPowerEquip::S_C_EnterGameSendData>();
    all->nGodPowerValue = powerOf(*session.role);
    all->Strengthenlist = describeStrength(*session.role);
    all->nOpenSystem = openTo(*session.role);
    GodEnergyServer::describe(session, *all);
    session.replyToWindow(godPowerWindow, 1, all);
    tellPower(session);
}

void GodPowerServer::onKill(Session& session, const Thing& monster)
{
    if (BossServer::timesToDrop(session, monster) < 1)
        return;
    // The layer of the boss serves as the phase of the piece. As lackedBy falls back to the
    // material, a player who lacks nothing still gets a drop.
    for (const auto& [id, boss, _] : JsonDB::MountBossDBDict)
        if (boss->_boss_id == monster.kind && boss->_killConsumeEnergy > 0)
            part<DropServer>().drop(session, monster, lackedBy(*session.role, boss->_layer), 1);
}

void GodPowerServer::tellTotals(Session& session,
                                const GodPowerEquip::C_S_GetGodPowerPanelData& wish)
{
    const auto totals = make<GodPowerEquip::S_C_GodPowerPanelData>();
    totals->nSystemId = wish.nSystemId;
    for (const auto& [code, value, _] : gainsOf(*session.role, wish.nSystemId).byCode()) {
        const auto one = make<GodPowerEquip::AttributeNode>();
        one->nAttrType = code;
        one->nValue = value;
        totals->attrList.add(one);
    }
    session.replyToWindow(godPowerWindow, 2, totals);
}

void GodPowerServer::strengthen(Session& session, const GodPowerEquip::C_S_Strengthen& wish)
{
    for (const Worn& worn : wornBy(*session.role)) {
        if (worn.part.position() != wish.nPos)
            continue;
        if (!canStrengthen(*session.role, worn))
            return session.refuse("这件装备现在无法强化");
        // Both rows exist and the materials are there, as canStrengthen has just shown.
        const auto now = worn.part.strength(worn.level), next = worn.part.strength(worn.level + 1);
        take(session, now->_consume[0]._key, now->_consume[0]._value);
        ++session.role->state<GodPowers>().levels[wish.nPos];
        // The item carries its own fight power, which already includes the old level. So it gains
        // only the difference: going from 100 to 130 adds 30.
        Belongings::addPower(worn.piece, Attributes(next->_fixAttr).fightPower() -
                                             Attributes(now->_fixAttr).fightPower());
        part<BelongingsServer>().tellItem(session, wish.nPos);
        tellPower(session);
        return tellStrength(session);
    }
}

void GodPowerServer::tellStrength(Session& session)
{
    const auto levels = make<GodPowerEquip::S_C_RefreshStrengthenData>();
    levels->Strengthenlist = describeStrength(*session.role);
    session.replyToWindow(godPowerWindow, 3, levels);
}

void GodPowerServer::raise(Session& session, const GodPowerEquip::C_S_EquipUpGrage& wish)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(wish.nPos);
    const auto row = piece && InterItemDef::IsGodPowerEquipWearedPos(wish.nPos)
                         ? JsonDB::GodPowerEquipConfigDBDict.get(piece->typeId)
                         : nullptr;
    // An empty place, a position in the bag and a piece without a successor all end here without
    // an answer.
    if (!row || row->_getEqpId < 1)
        return;
    if (powerOf(*session.role) < row->_upGradeNeedGodPowerVal)
        return session.refuse("神力值不足");
    // Taking the materials is the last test because it already changes the belongings, so the
    // refusals above cost nothing.
    if (!take(session, row->_upGradeConsume[0]._key, row->_upGradeConsume[0]._value))
        return session.refuse("升阶材料不足");
    const Belongings::Item next = Belongings::makeItem(row->_getEqpId);
    // The strength in a piece is what it has beyond a new one of its kind: 1300 against 1000
    // carries 300 over. The level needs no step here, as it is kept by position.
    const int64_t strength =
        piece->baseData->ce - Belongings::makeItem(piece->typeId)->baseData->ce;
    Belongings::addPower(next, strength);
    part<BelongingsServer>().put(session, wish.nPos, next);
    tellPower(session);
    const auto result = make<GodPowerEquip::S_C_EquipUpGrageSucc>();
    result->nSystemId = wish.nSystemId;
    result->nPos = wish.nPos;
    result->nFlag = 1;
    session.replyToWindow(godPowerWindow, 4, result);
}

// The strength belongs to the place, so the new piece gets it.
void GodPowerServer::wear(Session& session, const GodPowerEquip::C_S_DressEquip& wish)
{
    const Belongings& belongings = session.role->state<Belongings>();
    const Belongings::Item piece = belongings.at(wish.nPos);
    // The client names both position and id, so a request that no longer fits the bag changes
    // nothing.
    if (!belongings.isInBag(wish.nPos) || !piece || piece->typeId != wish.nEquipId ||
        !InterItemDef::IsGodPowerEquip(piece->typeId))
        return;
    const itemdefDB& row = *JsonDB::Get_itemdefDB(piece->typeId);
    if (session.role->level < row._need_level)
        return session.refuse("等级不足");
    if (!openTo(*session.role).contains(InterItemDef::GetGodPowerEquipSystem(row._sub_type)))
        return session.refuse("这种神力还没有开启");
    const int32_t place = InterItemDef::GetGodPowerEquipPos(row._sub_type);
    // The extra power moves with the place: the former piece loses exactly what the new one gains,
    // so it is not counted in both.
    if (const Belongings::Item former = belongings.at(place)) {
        const int64_t strength =
            former->baseData->ce - Belongings::makeItem(former->typeId)->baseData->ce;
        Belongings::addPower(former, -strength);
        Belongings::addPower(piece, strength);
    }
    part<BelongingsServer>().swap(session, wish.nPos, place);
    tellPower(session);
}

void GodPowerServer::tellPower(Session& session)
{
    int64_t power = 0;
    for (const int32_t id : JsonDB::GodPowerSubSystemDBDict.keys())
        power += gainsOf(*session.role, id).fightPower();
    // The exchange stores the new sum and returns the old one, so attributes go out only when the
    // sum has changed. The two messages below go out each time.
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["god powers"], power) != power)
        part<CharacterServer>().tellAttributes(session);
    const auto open = make<GodPowerEquip::S_C_RefreshSubSystem>();
    open->nOpenSystem = openTo(*session.role);
    session.replyToWindow(godPowerWindow, 5, open);
    const auto value = make<GodPowerEquip::S_C_RefreshGodPowerValue>();
    value->nGodPowerValue = powerOf(*session.role);
    session.replyToWindow(godPowerWindow, 8, value);
}

void GodPowerServer::tellShop(Session& session, const GodPowerEquip::C_S_GodPowerShopPanel& wish)
{
    const auto records = make<GodPowerEquip::S_C_GodPowerShopPanel>();
    records->nShopId = wish.nShopId;
    for (const auto& [id, row, _] : JsonDB::GodPowerShopDBDict)
        if (row->_shopId == wish.nShopId) {
            const auto record = make<GodPowerEquip::ShopBuyRecordNode>();
            record->nGoodsId = id;
            record->nTotalBuyCount = row->_limitNum;
            // With a limit of 5 and 2 bought, 3 remain, and the value never falls below 0. Looking
            // up goods that were never bought makes an entry of 0.
            record->nRemainBuyCount =
                std::max(row->_limitNum - session.role->state<GodPowers>().bought[id], 0);
            records->shopList.add(record);
        }
    session.replyToWindow(godPowerWindow, 9, records);
}

void GodPowerServer::buy(Session& session, const GodPowerEquip::C_S_BuyShopGoods& wish)
{
    const auto row = JsonDB::GodPowerShopDBDict.get(wish.nGoodsId);
    if (!row || wish.nBuyNum < 1)
        return;
    int32_t& bought = session.role->state<GodPowers>().bought[wish.nGoodsId];
    if (row->_limitNum > 0 && bought + wish.nBuyNum > row->_limitNum)
        return session.refuse("已达到购买上限");
    // Both products are widened to 64 bits before multiplying, so a large order does not overflow
    // them. If the charge fails, nothing is counted or given.
    if (!charge(session, row->_consumeItemId, int64_t(row->_consumeNum) * wish.nBuyNum))
        return;
    bought += wish.nBuyNum;
    give(session, row->_itemId, int64_t(row->_count) * wish.nBuyNum);
    // Answers as if the client had asked for the page again, so that it gets the new remaining
    // count.
    GodPowerEquip::C_S_GodPowerShopPanel page;
    page.nShopId = row->_shopId;
    tellShop(session, page);
}

}
