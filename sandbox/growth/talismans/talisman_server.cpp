/*
 * Keeps a role's progress in spirit refining and answers the requests of its page. Level and
 * experience of a trigram lie in Refining, while talismans are ordinary items whose position says
 * whether they lie in the bag or hang in a trigram. The helpers at the top derive bonuses,
 * attributes and hints from these two. feed fills a trigram's experience, and raise turns it into
 * a level. Replies to changes carry the power from tellPower, which also passes news on to the
 * character and the wings.
 */
#include "sandbox/growth/talismans/talisman_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "growth/talismans/refining_logic.h"
#include "messages/Wing.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/talismans/talisman_items.h"
#include "sandbox/growth/wings/wing_server.h"
#include "tables/GossipArrayDB.h"
#include "tables/SpiritSymbolDB.h"
#include "tables/itemdefDB.h"
#include "tables/refineSpirit_publicDB.h"

using Rules = WingLianLingPanelLogic;

namespace sandbox {

namespace {

// A trigram that was never touched comes into being here, at level 1 and without experience. The
// role is const but its state isn't, so callers can change the trigram through this reference.
Refining::Trigram& trigramOf(const Role& role, int32_t trigram)
{
    return role.state<Refining>().trigrams[trigram];
}

// The table must have a row for the trigram and its level, as the result isn't checked. grow
// therefore turns away unknown ids first.
const GossipArrayDB& rowOf(const Role& role, int32_t trigram)
{
    return *Rules::GetGossipArrayDB(trigram, trigramOf(role, trigram).level);
}

// The highest level is the one after which the table has no row.
bool isAtTheTop(const Role& role, int32_t trigram)
{
    return !Rules::GetGossipArrayDB(trigram, trigramOf(role, trigram).level + 1);
}

Ref<Wing::gossipArrayData> describe(const Role& role, int32_t trigram)
{
    const auto state = make<Wing::gossipArrayData>();
    state->nId = trigram;
    state->nLevel = trigramOf(role, trigram).level;
    for (const DBVector2& need : TableText::pairs(rowOf(role, trigram)._level_exp)) {
        state->expList.add(make<Wing::expData>());
        state->expList.back()->nId = need._key;
        // A kind that was never fed is told as 0, so the client gets an entry for each need.
        state->expList.back()->nExp = trigramOf(role, trigram).experience[need._key];
    }
    return state;
}

// Returns whether the trigram can rise, by what it was fed and what the player could feed it.
bool canGrow(const Role& role, int32_t trigram)
{
    constexpr int32_t yang = 100;
    const Belongings& own = role.state<Belongings>();
    const GossipArrayDB& row = rowOf(role, trigram);
    const auto supplyOf = [&](const Text& materials) {
        int64_t supply = 0;
        for (const DBVector2& material : TableText::pairs(materials))
            supply += own.count(material._key) * material._value;
        return supply;
    };
    // Any kind but 100 counts as yin. With needs of 80 and 80, of which 80 yang and 50 yin are
    // fed, yangLack is 0 and yinLack is 30.
    int64_t yangLack = 0, yinLack = 0;
    for (const DBVector2& need : TableText::pairs(row._level_exp))
        (need._key == yang ? yangLack : yinLack) +=
            std::max(need._value - trigramOf(role, trigram).experience[need._key], 0);
    if (isAtTheTop(role, trigram))
        return false;
    // A full trigram waits just for its price. One that isn't full is judged by its food alone,
    // which must cover the whole lack.
    if (yangLack + yinLack == 0)
        return own.holds(row._level_cost);
    const auto settings = Rules::GetRefineSpirit_PublicDB();
    return (yangLack == 0 || supplyOf(settings->_sun_exp) >= yangLack) &&
           (yinLack == 0 || supplyOf(settings->_shade_exp) >= yinLack);
}

// An empty place and an item that isn't a talisman both count as no match.
bool isOfType(const Belongings::Item& item, int32_t talismanType)
{
    const auto kind = item ? JsonDB::SpiritSymbolDBDict.get(item->typeId) : nullptr;
    return kind && kind->_type == talismanType;
}

// Returns whether a talisman from the bag could hang in the empty trigram, or complete the chain of
// the talisman that hangs there.
bool canHoldMore(const Role& role, int32_t trigram)
{
    const Belongings& own = role.state<Belongings>();
    const Belongings::Item worn = own.at(trigram);
    const auto talisman = worn ? talismans::read(trigram, worn) : nullptr;
    // A closed chain leaves nothing to improve here, whatever lies in the bag.
    if (talisman && isOfType(own.at(talisman->pairedGua), talisman->wantedType))
        return false;
    // The role's items include worn talismans and other goods. Subtracting bagBegin leaves 0 to
    // 999 for what lies in the bag.
    return std::ranges::any_of(own.items, [&](const auto& held) {
        const int32_t place = held.first - talismans::bagBegin;
        return place >= 0 && place < talismans::bagSize &&
               (!talisman || isOfType(held.second, talisman->wantedType));
    });
}

// Level 1 counts as well, so a trigram adds the bonus of its first row as soon as it is open,
// without being fed.
int32_t arrayBonus(const Role& role)
{
    int32_t sum = 0;
    for (const int32_t trigram : Rules::guaIds())
        if (TalismanServer::isOpen(role, trigram))
            sum += BQUtil::ParseInt(rowOf(role, trigram)._attributes);
    return sum;
}

// Returns the bonus for all closed chains. A talisman's chain is closed if the trigram to which it
// leads holds a talisman of the wanted type.
int32_t chainBonus(const Role& role)
{
    int32_t sum = 0;
    const auto bonuses = TableText::pairs(Rules::GetRefineSpirit_PublicDB()->_soul_chain_attr);
    for (const Ref<LianLingItemData>& talisman : talismans::wornBy(role)) {
        // The chain runs one way: the far talisman has to be of the wanted type, but needn't lead
        // back. The quality that picks the bonus is that of the talisman where the chain starts.
        const Belongings::Item other = role.state<Belongings>().at(talisman->pairedGua);
        const Ref<SpiritSymbolDB> kind =
            other ? JsonDB::SpiritSymbolDBDict.get(other->typeId) : nullptr;
        for (const DBVector2& bonus : bonuses)
            if (kind && kind->_type == talisman->wantedType &&
                bonus._key == talisman->row()->_quality)
                sum += bonus._value;
    }
    return sum;
}

// Bonuses for levels and chains aren't in here; they are handed out through wingBonus.
Map<int32_t, int64_t> attributesOf(const Role& role)
{
    const Map<int32_t, int64_t> sums;
    for (const Ref<LianLingItemData>& talisman : talismans::wornBy(role))
        for (const auto& [code, value, _] : talismans::attributesOf(*talisman))
            sums[code] += value;
    return sums;
}

}

// An unknown trigram has no row and counts as closed, so callers may pass an id straight from a
// request.
bool TalismanServer::isOpen(const Role& role, int32_t trigram)
{
    const Ref<GossipArrayDB> row = Rules::GetGossipArrayDB(trigram);
    return row && role.level >= row->_open_level;
}

bool TalismanServer::hasWork(const Role& role)
{
    return std::ranges::any_of(Rules::guaIds().view(), [&](int32_t trigram) {
        return isOpen(role, trigram) && (canHoldMore(role, trigram) || canGrow(role, trigram));
    });
}

void TalismanServer::onOpen()
{
    using Self = TalismanServer;
    // Replies follow the same order: 200 is answered by message 2, 201 by 3, and so on up to 204
    // by 6.
    answer("wing", 200, &Self::open, Request::Form::Blank);
    answer("wing", 201, &Self::grow);
    answer("wing", 202, &Self::operate);
    answer("wing", 203, &Self::transform);
    answer("wing", 204, &Self::showTotals, Request::Form::Blank);
}

// The veteran has one talisman of each type in his bag, and none in a trigram.
void TalismanServer::makeVeteran(Role& role)
{
    Belongings& belongings = role.state<Belongings>();
    // Marked as begun, so that opening the page doesn't add the beginner's gifts to the set.
    role.state<Refining>().hasBegun = true;
    int32_t position = talismans::bagBegin;
    for (const int32_t type : JsonDB::SpiritSymbolDBDict.keys())
        belongings.put(position++, talismans::roll(type, chance));
}

void TalismanServer::add(Session& session, int32_t type, int64_t count)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // The free place is looked for anew in each round, because the last talisman took one. Once
    // the bag is full, the rest of the count is dropped.
    for (int64_t i = 0; i < count; ++i)
        if (const auto free = belongings.firstFree(talismans::bagBegin, talismans::bagSize))
            part<BelongingsServer>().put(session, *free, talismans::roll(type, chance));
}

int32_t TalismanServer::wingBonus(const Role& role)
{
    return arrayBonus(role) + chainBonus(role);
}

// A player who begins gets his first talismans, and material for a level.
void TalismanServer::open(Session& session)
{
    // exchange sets the mark while it tests it, so opening the page again brings no second gift as
    // long as the mark stands.
    if (!std::exchange(session.role->state<Refining>().hasBegun, true))
        give(session, "190101;1|191101;1|192102;1|8181;4|8183;4");
    const auto panel = make<Wing::S_C_RefineSpiritPanel>();
    for (const int32_t trigram : Rules::guaIds())
        panel->gossipArrayList.add(describe(*session.role, trigram));
    panel->nCe = tellPower(session);
    panel->nWingAdd = wingBonus(*session.role);
    session.replyToWindow(window, 2, panel);
}

void TalismanServer::showTotals(Session& session)
{
    const auto totals = make<Wing::S_C_RefineSpiritAllAttr>();
    totals->nGossipArrayAdd = arrayBonus(*session.role);
    totals->nSoulChainAdd = chainBonus(*session.role);
    totals->attributeList =
        listOf(attributesOf(*session.role), &Wing::sAttribute::key, &Wing::sAttribute::value);
    session.replyToWindow(window, 6, totals);
}

void TalismanServer::grow(Session& session, const Wing::C_S_ClickGossipLevel& wish)
{
    constexpr int32_t raises = 2;
    const Role& role = *session.role;
    // describe needs a row to read, so an unknown id gets no reply at all.
    if (!Rules::GetGossipArrayDB(wish.nId))
        return;
    const int32_t before = trigramOf(role, wish.nId).level;
    if (!isOpen(role, wish.nId))
        session.refuse("这个卦位还没有开启");
    else if (wish.nType == raises)
        raise(session, wish.nId);
    else
        feed(session, wish.nId, wish.nItemId);
    const auto result = make<Wing::S_C_GossipLevel>();
    result->gossipArray = describe(role, wish.nId);
    result->nCe = tellPower(session);
    // Says 2 just for a level that was gained. A raise that was refused is answered like feeding,
    // with 1.
    result->nType = trigramOf(role, wish.nId).level > before ? raises : 1;
    session.replyToWindow(window, 3, result);
}

// Feeds the trigram with one material, or with all if `material` is 0. It takes no more than it
// needs.
void TalismanServer::feed(Session& session, int32_t trigram, int32_t material)
{
    constexpr int32_t yang = 100;
    if (isAtTheTop(*session.role, trigram))
        return session.refuse("已经是最高等级");
    const auto settings = Rules::GetRefineSpirit_PublicDB();
    bool isFed = false;
    for (const DBVector2& need : TableText::pairs(rowOf(*session.role, trigram)._level_exp)) {
        int32_t& experience = trigramOf(*session.role, trigram).experience[need._key];
        for (const DBVector2& food :
             TableText::pairs(need._key == yang ? settings->_sun_exp : settings->_shade_exp)) {
            // Worked out anew for each food, since the one before may have filled part of the
            // lack.
            const int32_t lack = std::max(need._value - experience, 0);
            const auto held = int32_t(session.role->state<Belongings>().count(food._key));
            // Rounds up: with 65 of 80 reached, 15 are lacking, and a food worth 10 is taken
            // twice. The sum of 85 is then cut to 80, and the surplus is lost.
            const int32_t count = std::min(held, (lack + food._value - 1) / food._value);
            // take comes last in the condition, so nothing leaves the bag for a food that is
            // passed over.
            if (count == 0 || (material != 0 && material != food._key) ||
                !take(session, food._key, count))
                continue;
            experience = std::min(experience + count * food._value, need._value);
            isFed = true;
        }
    }
    if (!isFed)
        session.refuse("没有可以注入的材料");
}

void TalismanServer::raise(Session& session, int32_t trigram)
{
    const GossipArrayDB& row = rowOf(*session.role, trigram);
    Refining::Trigram& state = trigramOf(*session.role, trigram);
    for (const DBVector2& need : TableText::pairs(row._level_exp))
        if (state.experience[need._key] < need._value)
            return session.refuse("经验还没有满");
    if (isAtTheTop(*session.role, trigram))
        return session.refuse("已经是最高等级");
    // take charges the player, so it follows the other checks, and a refusal by those costs
    // nothing. The row was fetched at the old level, so its price is the one for leaving that
    // level.
    if (!take(session, row._level_cost))
        return session.refuse("银两不足");
    ++state.level;
    // Both kinds start from 0 at the new level. feed stops at the need, so there is no surplus to
    // carry over.
    state.experience.clear();
}

int32_t TalismanServer::tellPower(Session& session)
{
    const auto power = int32_t(Global::ComputeFightByAttri(attributesOf(*session.role)));
    // The power told last is kept with the role, so that the character's attributes are sent again
    // just when it differs.
    int64_t& told = session.role->state<FeaturePowers>().byFeature["talismans"];
    if (std::exchange(told, power) != power)
        part<CharacterServer>().tellAttributes(session);
    // Runs even if the power is the same, since a new level or a closed chain changes the wing's
    // bonus but not the sum above.
    if (session.role->state<Plumage>().hasBegun)
        part<WingServer>().tellPower(session);
    return power;
}

}
