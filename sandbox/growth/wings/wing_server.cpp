/*
 * Cultivates a role's wing along the rows of a table: Plumage holds the key of the current row and
 * the growth within it. Full growth leads to the next row, either at once or, where the row asks
 * for it, through a break-through that costs another item. The wing's power comes from the row,
 * the elixirs taken and a talisman bonus. A click first changes Plumage, then sends the power and
 * the panel with the outcome, so both show the new state.
 */
#include "sandbox/growth/wings/wing_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/Wing.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/talismans/talisman_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/WingAttrElixirDB.h"
#include "tables/WingDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

constexpr int32_t wingWindow = 1;

// Only the first pair of the list counts. An empty list gives a default pair.
DBVector2 firstMaterial(const Text& material)
{
    const List<DBVector2> materials = TableText::pairs(material);
    return materials.empty() ? DBVector2() : materials[0];
}

AttributeSum elixirGains(const Plumage& wing)
{
    AttributeSum gains;
    for (const auto& [key, elixir, _] : JsonDB::WingAttrElixirDBDict)
        if (const auto taken = wing.elixirs.find(elixir->_itemId); taken != wing.elixirs.end())
            gains.add(elixir->_addAttr, taken->second);
    return gains;
}

int64_t powerOfWing(const Role& role)
{
    constexpr int32_t whole = 10000;
    const Plumage& wing = role.state<Plumage>();
    AttributeSum all = elixirGains(wing);
    all.add(wing.row()._attributecolumn);
    // The bonus counts in ten-thousandths: a power of 2000 with a bonus of 1200 gives 2000 * 11200
    // / 10000 = 2240. Dividing last keeps the bonus from being lost to whole numbers.
    return all.fightPower() * (whole + TalismanServer::wingBonus(role)) / whole;
}

// Returns whether a request comes from the page where the wing is cultivated. The page of its stars
// sends requests with the same numbers, but they hold at most one letter.
bool isOfCultivation(const Request& request)
{
    return request.payload.size() > 1;
}

}

// The key must exist in the table. The row belongs to the key of the moment, so call this again
// after the key changes.
const WingDB& Plumage::row() const
{
    return *JsonDB::Get_WingDB(key);
}

// While this holds, cultivate refuses, and only breakThrough moves the wing on.
bool Plumage::isBreakDue() const
{
    return row()._can_break == 1 && growth >= row()._need_value;
}

void WingServer::onOpen()
{
    using Self = WingServer;
    answer("wing", 100, &Self::open);
    answer("wing", 101, &Self::click);
    answer("wing", 102, &Self::hide);
    answer("wing", 205, &Self::showElixirs);
    // The bag sends this for items of other kinds too; takeElixir passes over types that aren't in
    // the elixir table.
    answer(Id::cReqBagUseItem, &Self::takeElixir);
}

void WingServer::makeVeteran(Role& role)
{
    // The flag also keeps open from handing a veteran the beginner's material.
    role.state<Plumage>().hasBegun = true;
    role.state<FeaturePowers>().byFeature["wing"] = powerOfWing(role);
}

// A new level may open a trigram, which makes the wing stronger.
void WingServer::onLevelChange(Session& session)
{
    // Until the player has begun, the wing adds no power, so there is nothing to update.
    if (session.role->state<Plumage>().hasBegun)
        tellPower(session);
}

bool WingServer::hasWork(const Role& role)
{
    const Plumage& wing = role.state<Plumage>();
    const WingDB& row = wing.row();
    const Belongings& own = role.state<Belongings>();
    // A due break-through is looked at first, since feathers are of no use until it is done.
    if (wing.isBreakDue())
        return role.level >= row._break_need_level && own.holds(row._break_item);
    return row._next_id != 0 && own.holds(row._need_item);
}

// A player who begins gets enough material for the first steps.
void WingServer::open(Session& session, const Request& request)
{
    constexpr int32_t steps = 20;
    if (!isOfCultivation(request))
        return;
    Plumage& wing = session.role->state<Plumage>();
    // exchange sets the flag and returns its old value, so the gift comes only with the first
    // opening. From then on the wing's power counts.
    if (!std::exchange(wing.hasBegun, true)) {
        give(session, firstMaterial(wing.row()._need_item)._key, steps);
        tellPower(session);
    }
    tell(session, None);
}

void WingServer::click(Session& session, const Request& request)
{
    constexpr int32_t cultivates = 1;
    if (!isOfCultivation(request))
        return;
    const auto wish = request.message<Wing::C_S_ClickButton>();
    const bool buysMissing = wish->bSelectBuy == 1;
    const Outcome outcome = wish->nClickType == cultivates ? cultivate(session, buysMissing)
                                                           : breakThrough(session, buysMissing);
    tellPower(session);
    tell(session, outcome);
}

WingServer::Outcome WingServer::cultivate(Session& session, bool buysMissing)
{
    Plumage& wing = session.role->state<Plumage>();
    const WingDB& row = wing.row();
    // A full step and the last row are refused before any material is paid.
    if (wing.isBreakDue() || row._next_id == 0)
        return Refused;
    if (!part<MountServer>().pay(session, firstMaterial(row._need_item), buysMissing)) {
        session.refuse("培养材料不足");
        return Refused;
    }
    // Growth beyond the need is lost: 35 plus 20 with a need of 40 gives 40.
    wing.growth = std::min(wing.growth + row._grow_value, row._need_value);
    // This must come before the next test, which would otherwise enter the next row without a
    // break-through.
    if (wing.isBreakDue())
        return Done;
    if (wing.growth == row._need_value) {
        wing.key = row._next_id;
        wing.growth = 0;
    }
    // The row is read anew because the key may have changed. GoesOn is reported as long as another
    // row follows.
    return wing.row()._next_id == 0 ? Done : GoesOn;
}

WingServer::Outcome WingServer::breakThrough(Session& session, bool buysMissing)
{
    Plumage& wing = session.role->state<Plumage>();
    const WingDB& row = wing.row();
    if (!wing.isBreakDue() || session.role->level < row._break_need_level)
        return Refused;
    if (!part<MountServer>().pay(session, firstMaterial(row._break_item), buysMissing)) {
        session.refuse("突破材料不足");
        return Refused;
    }
    wing.key = row._next_id;
    wing.growth = 0;
    // The new model is shown only if its step is at least the grade that Growth holds for the
    // wing. With step 2 and grade 3, the present look stays.
    if (wing.row()._stepNum >= session.role->state<Growth>().grade(Looks::Wing))
        part<LooksServer>().show(session, Looks::Wing, wing.row()._modeid);
    return Done;
}

void WingServer::hide(Session& session, const Request& request)
{
    if (!isOfCultivation(request))
        return;
    const bool hides = request.message<Wing::C_S_ClickHideButton>()->nClickResult == 1;
    // The flag is what the panel reports, and the looks are told separately, so the two must be
    // set together.
    session.role->state<Plumage>().isHidden = hides;
    part<LooksServer>().hide(session, Looks::Wing, hides);
    tell(session, None);
}

void WingServer::tell(Session& session, Outcome outcome)
{
    const Plumage& wing = session.role->state<Plumage>();
    const auto answer = make<Wing::S_C_OpenPanel>();
    answer->nAttriId = wing.key;
    answer->nCe = int32_t(powerOfWing(*session.role));
    answer->curGrowthValue = wing.growth;
    answer->bSelectHide = wing.isHidden;
    answer->nWingAdd = TalismanServer::wingBonus(*session.role);
    // Opening the panel or hiding the wing sends no result; only a click has an outcome to report.
    if (outcome != None) {
        answer->gradeResult = make<Wing::clickResult>();
        answer->gradeResult->bSuccess = outcome != Refused;
        answer->gradeResult->bContinue = outcome == GoesOn;
    }
    session.replyToWindow(wingWindow, 1, answer);
}

void WingServer::tellPower(Session& session)
{
    session.role->state<FeaturePowers>().byFeature["wing"] = powerOfWing(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

void WingServer::showElixirs(Session& session)
{
    const Plumage& wing = session.role->state<Plumage>();
    const auto panel = make<Wing::S_C_AttrElixirPanel>();
    panel->elixirData =
        listOf(wing.elixirs, &Wing::AttrElixirUseData::nItemId, &Wing::AttrElixirUseData::nCount);
    panel->attrList =
        listOf(elixirGains(wing).byCode(), &Wing::sAttribute::key, &Wing::sAttribute::value);
    session.replyToWindow(wingWindow, 7, panel);
}

// Gives elixirs from the bag to the wing. Each step allows more of them.
void WingServer::takeElixir(Session& session, int32_t position, int32_t type, int32_t count,
                            int32_t, int32_t)
{
    Plumage& wing = session.role->state<Plumage>();
    const Belongings::Item item = session.role->state<Belongings>().at(position);
    for (const auto& [key, elixir, _] : JsonDB::WingAttrElixirDBDict) {
        // The item at the position must exist and be of the requested type, or the request is
        // passed over.
        if (elixir->_itemId != type || !item || item->typeId != type)
            continue;
        // A step that the elixir's list of limits doesn't name allows none.
        int32_t allowed = 0;
        for (const DBVector2& limit : elixir->_limit)
            if (limit._key == wing.row()._stepNum)
                allowed = limit._value;
        // The limit covers all elixirs of this type taken so far: with 5 allowed, 3 taken and 10
        // requested, 2 are used. Nothing left, or a count below 1, is refused.
        const int32_t taken = std::min(count, allowed - wing.elixirs[type]);
        if (taken <= 0)
            return session.refuse("本阶羽翼不能再服用");
        // The elixirs count only once the bag has given them up.
        if (!part<BelongingsServer>().subtractAt(session, position, taken))
            return;
        wing.elixirs[type] += taken;
        return tellPower(session);
    }
}

}
