/*
 * Raises and rerolls the prayer lines of equipment. A prayer works on the lowest line and tries to
 * lift it by one level; a wash draws new kinds and qualities for chosen lines but keeps their
 * levels. Both write through setLine, which keeps the piece's power in step with its lines. Line
 * numbers start at 1, and linesOf must be above 0 before a line is read.
 */
#include "sandbox/equipment/prayer/prayer_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "equipment/common/equip_pos.h"
#include "equipment/prayer/pray_line.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_purchase.h"
#include "tables/itemdefDB.h"
#include "tables/pray_consume_lua_jsonDB.h"

namespace sandbox {

namespace {

using Prayed = item::WashPrayData;
constexpr int32_t lineKinds = 8;
constexpr std::array<std::pair<int32_t Prayed::*, int32_t Prayed::*>, PrayLine::count> lineFields{{
    {&Prayed::washPrayAdd1, &Prayed::washPrayflags1},
    {&Prayed::washPrayAdd2, &Prayed::washPrayflags2},
    {&Prayed::washPrayAdd3, &Prayed::washPrayflags3},
    {&Prayed::washPrayAdd4, &Prayed::washPrayflags4},
    {&Prayed::washPrayAdd5, &Prayed::washPrayflags5},
    {&Prayed::washPrayAdd6, &Prayed::washPrayflags6},
}};

PrayLine lineOf(const Belongings::Item& piece, int32_t number)
{
    const auto [value, flag] = lineFields.at(size_t(number - 1));
    return {*piece->wpData.*value, *piece->wpData.*flag};
}

// Gives 0 for no piece and for one without prayer data, so a test of this count also guards the
// access to wpData.
int32_t linesOf(const Belongings::Item& piece)
{
    return piece && piece->wpData ? JsonDB::Get_itemdefDB(piece->typeId)->_pol_att_cnt : 0;
}

int32_t lowestLine(const Belongings::Item& piece)
{
    int32_t lowest = 1;
    for (int32_t number = 2; number <= linesOf(piece); ++number)
        if (lineOf(piece, number).level() < lineOf(piece, lowest).level())
            lowest = number;
    return lowest;
}

// Only a prayer gives a line its value. A washed line has a kind and a quality even before that.
bool hasPrayer(const Belongings::Item& piece)
{
    for (int32_t number = 1; number <= linesOf(piece); ++number)
        if (lineOf(piece, number).value > 0)
            return true;
    return false;
}

// Returns the chance of a prayer in thousandths.
int32_t prayerChance(int32_t level)
{
    // Levels 1 and 2 are certain, level 3 succeeds in 900 of 1000 cases, and from level 11 on the
    // chance stays at 100.
    return std::clamp(1200 - 100 * level, 100, 1000);
}

}

// The flag packs three numbers: kind 4, the best quality and level 3 make 41003. The level must
// stay below 1000 to keep the digits apart.
void PrayerServer::setLine(const Belongings::Item& piece, int32_t number, int32_t kind, bool isBest,
                           int32_t level)
{
    constexpr int32_t powerOfAPoint = 10;
    const auto [value, flag] = lineFields.at(size_t(number - 1));
    const int32_t points = level * (isBest ? 18 : 12);
    // Adds the difference to the old value, so it must run before the value is overwritten. Going
    // from 24 to 36 points adds 120 power.
    Belongings::addPower(piece, powerOfAPoint * (points - *piece->wpData.*value));
    *piece->wpData.*value = points;
    *piece->wpData.*flag = kind * 10000 + isBest * 1000 + level;
}

void PrayerServer::handOn(const Belongings::Item& worn, const Belongings::Item& piece)
{
    const int32_t lines = linesOf(worn);
    // Prayers move only if the new piece has room for each line and no prayer of its own, which
    // would otherwise be exchanged for the old one.
    if (linesOf(piece) < lines || !hasPrayer(worn) || hasPrayer(piece))
        return;
    for (int32_t number = 1; number <= lines; ++number) {
        // Both lines are read before either is written. setLine works out the points again and
        // moves the power along with them.
        const PrayLine prayed = lineOf(worn, number), empty = lineOf(piece, number);
        setLine(piece, number, prayed.kind(), prayed.isBest(), prayed.level());
        setLine(worn, number, empty.kind(), empty.isBest(), empty.level());
    }
}

bool PrayerServer::canPray(const Role& role)
{
    // The page is marked only if the bag holds enough for five prayers, counted by the first
    // material of the price.
    constexpr int32_t prayers = 5, prayedPieces = 10;
    const Belongings& own = role.state<Belongings>();
    const auto isAffordable = [&](int32_t position) {
        const Belongings::Item piece = own.at(position);
        if (linesOf(piece) == 0)
            return false;
        const int32_t level = lineOf(piece, lowestLine(piece)).level() + 1;
        const auto step = JsonDB::pray_consume_lua_jsonDBDict.get(level);
        // A level without a row gives an empty price, which the test below rejects before it reads
        // the first entry.
        const List<DBVector2> price = TableText::pairs(step ? step->_eqconsume : "");
        return level <= JsonDB::Get_itemdefDB(piece->typeId)->_polished && !price.empty() &&
               own.count(price[0]._key) >= prayers * price[0]._value;
    };
    return std::ranges::any_of(EquipPos::inTheForge(prayedPieces).view(), isAffordable);
}

void PrayerServer::onOpen()
{
    answer(Id::cReqPrayerEquip, &PrayerServer::pray);
    answer("pray", 100, &PrayerServer::wash);
}

// With type 0 the page only asks for the state.
void PrayerServer::pray(Session& session, int32_t position, int32_t type)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(position);
    if (linesOf(piece) == 0)
        return;
    if (type != 0) {
        const auto result = make<equippray::praysystemresult>();
        // The number tells the outcome: above 0 the line that rose, below 0 the line that failed,
        // 0 if no attempt was made.
        result->useflag = tryOnce(session, piece);
        if (result->useflag > 0)
            tellPiece(session, position);
        session.replyToWindow(PrayLine::replyWindow, 3, result);
    }
    // Sent after an attempt too, and worked out anew, since the lowest line may now be another
    // one.
    const auto state = make<equippray::praysystem>();
    state->level = lineOf(piece, lowestLine(piece)).level() + 1;
    state->successrate = prayerChance(state->level);
    session.replyToWindow(PrayLine::replyWindow, 1, state);
}

int32_t PrayerServer::tryOnce(Session& session, const Belongings::Item& piece)
{
    const int32_t number = lowestLine(piece);
    const PrayLine line = lineOf(piece, number);
    const int32_t level = line.level() + 1;
    const auto cost = JsonDB::pray_consume_lua_jsonDBDict.get(level);
    // The limit and the row are checked first, so take runs only for a possible step. Both parts
    // of the price are joined and paid in one call.
    if (level > JsonDB::Get_itemdefDB(piece->typeId)->_polished || !cost ||
        !take(session, cost->_eqconsume + '|' + cost->_r_eqconsume))
        return 0;
    // The materials are already spent here, so a failure costs the full price.
    if (Random::index(1000) >= prayerChance(level))
        return -number;
    // A line with a value keeps its kind. One without gets a random kind, even if a wash gave it
    // one before, but its quality stays.
    setLine(piece, number, line.value > 0 ? line.kind() : Random::between(1, lineKinds),
            line.isBest(), level);
    return number;
}

void PrayerServer::wash(Session& session, const equippray::Msg_C2S_Pary_Reset& request)
{
    constexpr int32_t material = 1220, oddsOfTheBest = 5;
    const Belongings& own = session.role->state<Belongings>();
    const Belongings::Item piece = own.at(request.nPos);
    const auto washed = make<equippray::Msg_S2C_Pary_Reset>();
    // Going through the piece's own lines drops numbers it doesn't have and repeated ones. With no
    // piece there are no lines, and the request ends below.
    for (int32_t number = 1; number <= linesOf(piece); ++number)
        if (request.useflagList.contains(number))
            washed->useflagList.add(number);
    if (washed->useflagList.empty())
        return;

    // Lines left out of the wash count as locked and cost diamonds: with 3 of 5 washed, 2 are
    // locked and the second number of the setting applies.
    const int32_t locked = linesOf(piece) - washed->useflagList.size();
    const int32_t price =
        locked > 0 ? TableText::numbers(Global::GetGlobalConfig("PRAY_RESET_COST"))[locked - 1] : 0;
    // The diamonds are compared first, so a player who has too few doesn't lose the material.
    if (own.count(ItemType::diamonds) < price ||
        !takeOrBuy(part<BelongingsServer>(), session, material, 1, request.bDiamond))
        return session.refuse("重置符不足，可以在商城购买");
    take(session, ItemType::diamonds, price);
    // One wash in five gives the best quality. As the level stays, a line of level 5 has 60
    // points, or 90 with the best.
    for (const int32_t number : washed->useflagList)
        setLine(piece, number, Random::between(1, lineKinds), Random::index(oddsOfTheBest) == 0,
                lineOf(piece, number).level());
    tellPiece(session, request.nPos);
    session.replyToWindow(PrayLine::replyWindow, 4, washed);
}

void PrayerServer::tellPiece(Session& session, int32_t position)
{
    part<BelongingsServer>().tellItem(session, position);
    part<CharacterServer>().tellAttributes(session);
}

}
