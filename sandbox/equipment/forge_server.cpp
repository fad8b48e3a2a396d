/*
 * Strengthens the pieces a player wears, turns them into the next piece of their chain, and
 * activates the goals that such pieces reach. A request names a position, wornAt finds the piece
 * there, and pay takes the cost before the piece is changed. Each changed piece goes through
 * replace, which stores it, sends the attributes and has GoalServer work out its red points again.
 * Failed attempts and activated goals are kept in the role's state. GoalServer computes whether a
 * goal is reached from the worn pieces, gems and god skills whenever it is asked.
 */
#include "sandbox/equipment/forge_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "equipment/common/equip_pos.h"
#include "equipment/dress_tip/use_types.h"
#include "equipment/goals/equipment_goals.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "messages/AllTargetSpace.h"
#include "messages/sjsp.h"
#include "messages/upgrade.h"
#include "protocol/records/item_def.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/forge_purchase.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/growth/god_skills/god_skill_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/TargetAttriDB.h"
#include "tables/itemdefDB.h"
#include "tables/upgradesys_luaDB.h"
#include "ui/kit/attribute_sum.h"

#include <fmt/format.h>

#include <set>

namespace sandbox {

namespace {

using InterMsg::InterItemDef;

// The values go to the client as useflag, so their numbers must stay. StepImpossible is 4, and 3
// is not used here.
enum StepOutcome { StepFailed, StepRaised, StepNewStar, StepImpossible = 4 };

// Returns what one level of strength adds to a value of a piece: a tenth, rounded up.
int32_t tenthOf(int64_t base)
{
    // Adding 9 before the division rounds up: 41 gives 5, 40 gives 4, and 0 stays 0.
    return int32_t((base + 9) / 10);
}

struct Step {
    int32_t next = 0;  // the type of the next piece, or 0 at the end of the chain
    Text cost;
    int32_t level = 0;
};

// A type without a row gives an empty Step, whose next is 0, and raise then stops.
Step advanceOf(int32_t type)
{
    const Ref<EquipUpgradeDB> row = JsonDB::EquipUpgradeDBDict.get(type);
    return row ? Step{row->_next_equip_id, row->_need_item, row->_need_level} : Step();
}

// An improvement sets no level, so level stays 0 and the level check in raise lets it pass.
Step improvementOf(int32_t type)
{
    const Ref<EquipImproveDB> row = JsonDB::EquipImproveDBDict.get(type);
    return row ? Step{row->_next_equip_id, row->_need_item} : Step();
}

// The type needs a row in the item table, since the row is read before anything is checked. A
// needed job of 0 fits every job.
bool isWorthWearing(int32_t type, int32_t job)
{
    const itemdefDB& row = *JsonDB::Get_itemdefDB(type);
    return InterItemDef::IsEquip(type) && !InterItemDef::IsSpiritEquip(type) &&
           (useType::isOffered(row._use_type) || InterItemDef::IsGodPowerEquip(type)) &&
           (row._need_job == 0 || row._need_job == job);
}

int32_t placeOf(int32_t type)
{
    return InterItemDef::IsGodPowerEquip(type)
               ? InterItemDef::GetGodPowerEquipPos(JsonDB::Get_itemdefDB(type)->_sub_type)
               : InterItemDef::GetEquipPosition(type);
}

// Returns how much fight power a piece gains by becoming the given type at its present strength.
// From a power of 100 to one of 200 at strength 10, this is (200 + 10 * 20) - (100 + 10 * 10) =
// 200.
int64_t gainOfTurning(const Belongings::Item& piece, int32_t type)
{
    const auto plainPower = [&](int32_t ofType) {
        const int32_t power = JsonDB::Get_itemdefDB(ofType)->_combat_effectiveness;
        return power + piece->strongData->upgradeCount * int64_t(tenthOf(power));
    };
    return plainPower(type) - plainPower(piece->typeId);
}

// Worn pieces have negative positions, so a bag position sent by the client gives null. A piece
// without strongData gives null too, which lets callers read its strength after one check.
Belongings::Item wornAt(const Session& session, int32_t position)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(position);
    return position < 0 && piece && piece->strongData ? piece : nullptr;
}

}

// Changes the piece itself and returns the same one. It needs strongData and a row in the item
// table.
Belongings::Item ForgeServer::strengthened(const Belongings::Item& piece, int32_t level)
{
    const itemdefDB& row = *JsonDB::Get_itemdefDB(piece->typeId);
    item::StrongData& strength = *piece->strongData;
    // Only the difference to the old level is added, so this must run before upgradeCount changes.
    // From level 3 to 5 with a base power of 95, it adds 2 * 10 = 20. A lower level takes power
    // away.
    Belongings::addPower(piece,
                         (level - strength.upgradeCount) * tenthOf(row._combat_effectiveness));
    strength.upgradeCount = level;
    // These four values are worked out anew from the level and the type's row, not increased. That
    // is why turnedInto can call this with an unchanged level to bring them up to date.
    strength.strongVitality = level * tenthOf(row._vitality);
    strength.strongPower = level * tenthOf(row._power);
    strength.strongDef = level * tenthOf(row._defence);
    strength.strongMDef = level * tenthOf(row._magic_defence);
    return piece;
}

// With a worn piece at 12 and a new one at 3, they end at 3 and 12. If the new piece is as strong
// or stronger, both stay as they are. Both need strongData.
void ForgeServer::handOn(const Belongings::Item& worn, const Belongings::Item& piece)
{
    // The strength is copied first, because the first call below overwrites it on the worn piece.
    const int32_t strength = worn->strongData->upgradeCount;
    if (strength <= piece->strongData->upgradeCount)
        return;
    strengthened(worn, piece->strongData->upgradeCount);
    strengthened(piece, strength);
}

Belongings::Item ForgeServer::turnedInto(const Belongings::Item& piece, int32_t type)
{
    // The gain compares the piece's present type with the new one, so it must be added before
    // typeId changes.
    Belongings::addPower(piece, gainOfTurning(piece, type));
    piece->typeId = type;
    // The level stays the same, so this adds no power. It only recomputes the four strength values
    // from the new type's row.
    return strengthened(piece, piece->strongData->upgradeCount);
}

// Returns whether the player can strengthen a worn piece. Like the page, this asks for enough
// common stones for five steps.
bool ForgeServer::canStrengthen(const Role& role)
{
    constexpr int32_t commonStone = 1170, steps = 5, strengthenedPieces = 10;
    const Belongings& own = role.state<Belongings>();
    const auto isAffordable = [&](int32_t position) {
        // A place counts only if its piece can be strengthened and is still below the highest
        // strength of its type.
        const Belongings::Item piece = own.at(position);
        if (!piece || !piece->strongData ||
            piece->strongData->upgradeCount >= JsonDB::Get_itemdefDB(piece->typeId)->_strengthen)
            return false;
        // A strength without a row leaves the cost empty, which counts as not affordable.
        const auto step = JsonDB::upgradesys_luaDBDict.get(piece->strongData->upgradeCount);
        const List<DBVector2> cost = TableText::pairs(step ? step->_consume : "");
        // Only the first material of the cost is looked at. A step that costs 3 common stones
        // needs 15 of them here, while 3 of another material are enough for a cost of 3.
        return !cost.empty() && own.count(cost[0]._key) >=
                                    cost[0]._value * (cost[0]._key == commonStone ? steps : 1);
    };
    return std::ranges::any_of(EquipPos::inTheForge(strengthenedPieces).view(), isAffordable);
}

void ForgeServer::refuseFor(Session& session, int32_t lackingType)
{
    // The text names the material and says that there is too little of it, and that tapping it
    // shows where to get it. FusionServer refuses with it too.
    session.refuse(JsonDB::Get_itemdefDB(lackingType)->_name + "不足，点击材料可以查看获取途径");
}

void ForgeServer::onOpen()
{
    answer(Id::cReqUpgradeEquip, &ForgeServer::strengthen);
    answer(Id::cReqSuperEquipComposite, &ForgeServer::raise);
}

// The veteran wears the second best piece for each place. The best one is taken from him, so that
// he can still win it.
void ForgeServer::makeVeteran(Role& role)
{
    struct Piece {
        int64_t power;
        int32_t type, position;
        // Pieces are compared by power first, then type, then position, so the last one in a set
        // is the strongest. The position keeps two equal pieces apart, which a set would otherwise
        // merge.
        auto operator<=>(const Piece&) const = default;
    };
    Belongings& belongings = role.state<Belongings>();
    // The pieces are gathered before any is moved, so that belongings.items does not change while
    // the loop goes through it.
    std::map<int32_t, std::set<Piece>> wardrobe;  // by place
    for (const auto& [position, item] : belongings.items)
        if (belongings.isInBag(position) && isWorthWearing(item->typeId, role.job))
            wardrobe[placeOf(item->typeId)].insert({item->baseData->ce, item->typeId, position});
    for (const auto& [place, pieces] : wardrobe) {
        // A place is in the map only if it has a piece, so there is a last one. Of pieces with
        // powers 300, 500 and 800, the 800 is removed, the 500 is worn and the 300 stays in the
        // bag. A single piece is worn.
        auto chosen = std::prev(pieces.end());
        if (pieces.size() > 1) {
            belongings.put(chosen->position, nullptr);
            --chosen;
        }
        // The piece is read from its bag cell here, so the cell may be emptied only afterwards.
        belongings.put(place, belongings.at(chosen->position));
        belongings.put(chosen->position, nullptr);
    }
}

// Type 0 only asks for the gains of the next level. Types 1 and 2 try one step, 3 and 4 are steps
// of an automatic series, and the even ones may buy lacking material.
void ForgeServer::strengthen(Session& session, int32_t position, int32_t type)
{
    if (!wornAt(session, position))
        return;
    if (type != 0) {
        const auto result = make<upgrade::upgraderesult>();
        result->useflag = attempt(session, position, type > 2, type % 2 == 0);
        // This is read after the attempt, so it includes a failure just made, and is 0 after a
        // success.
        result->nFailedTimes = session.role->state<Failures>().byPosition[position];
        session.replyToWindow(7, 3, result);
        // The level did not change, so the gains that the client has still hold.
        if (result->useflag == StepFailed || result->useflag == StepImpossible)
            return;
    }
    tellGains(session, position);
}

// Tries to strengthen a piece by one level. The client stops an automatic series at a new star, so
// in a series only every tenth level is reported as one.
int32_t ForgeServer::attempt(Session& session, int32_t position, bool isAutomatic, bool buys)
{
    // The piece is not checked for null here, because strengthen has already done so.
    const Belongings::Item piece = wornAt(session, position);
    const int32_t level = piece->strongData->upgradeCount;
    const Ref<upgradesys_luaDB> step = JsonDB::upgradesys_luaDBDict.get(level);
    // pay stands last, so nothing is taken when the table has no further step or the piece has
    // reached its highest strength.
    if (!step || level >= JsonDB::Get_itemdefDB(piece->typeId)->_strengthen ||
        !pay(session, step->_consume, buys))
        return StepImpossible;
    // Failures count for the position, not for the piece, so another piece worn there goes on with
    // them.
    int32_t& failures = session.role->state<Failures>().byPosition[position];
    // The second material is optional. If the step names one and it can be taken, the step
    // succeeds without a draw.
    const bool isSure = !step->_consume_item_2.empty() && take(session, step->_consume_item_2);
    // The chance is in parts of 10000 and grows with each failure. With a rate of 3000, 500 added
    // per failure and 4 failures, a draw below 5000 succeeds.
    if (!isSure &&
        Random::index(10000) >= step->_upgrade_rate + failures * step->_failed_add_rate) {
        ++failures;
        return StepFailed;
    }
    failures = 0;
    // The failures are reset before this, and the piece is stored before the daily task is noted.
    replace(session, position, strengthened(piece, level + 1));
    part<DailyServer>().note(session, DailyServer::Strengthening);
    // In a series, the step from 18 to 19 gives StepRaised and the one from 19 to 20 StepNewStar.
    // A single step that succeeds gives StepNewStar at any level.
    return !isAutomatic || (level + 1) % 10 == 0 ? StepNewStar : StepRaised;
}

// Takes the materials in the order of the text, and refuses with the name of the first that can be
// neither taken nor bought. A cost that lists no material counts as paid.
bool ForgeServer::pay(Session& session, const Text& material, bool buys)
{
    for (const auto& [type, needed] : TableText::pairs(material))
        if (!takeOrBuy(part<BelongingsServer>(), session, type, needed, buys)) {
            refuseFor(session, type);
            return false;
        }
    return true;
}

void ForgeServer::tellGains(Session& session, int32_t position)
{
    const Belongings::Item piece = wornAt(session, position);
    const itemdefDB& row = *JsonDB::Get_itemdefDB(piece->typeId);
    const bool goesOn = piece->strongData->upgradeCount < row._strengthen;
    // At the highest strength there is no next level, so all gains are 0.
    const auto gain = [&](int64_t base) { return goesOn ? tenthOf(base) : 0; };
    const auto gains = make<upgrade::upgradesystem>();
    gains->attri = {gain(row._vitality), gain(row._power), gain(row._defence),
                    gain(row._magic_defence)};
    // The client reads this list by index. The four gains fill 0 to 3, the resize pads it up to 7,
    // and the piece's fight power and its gain follow at 8 and 9.
    gains->attri.resize(8);
    gains->attri.addAll({int32_t(piece->baseData->ce), gain(row._combat_effectiveness)});
    gains->nFailedTimes = session.role->state<Failures>().byPosition[position];
    session.replyToWindow(7, 1, gains);
}

void ForgeServer::raise(Session& session, int32_t position, int32_t type)
{
    // These are the request types as the client sends them, from 1 to 4.
    enum { Advance = 1, PreviewAdvance, Improve, PreviewImprovement };
    constexpr int32_t advanceWindow = 9, improvementWindow = 10;
    const Belongings::Item piece = wornAt(session, position);
    if (!piece || type < Advance || type > PreviewImprovement)
        return;
    const bool improves = type >= Improve;
    const Step step = improves ? improvementOf(piece->typeId) : advanceOf(piece->typeId);
    // The chain ends here, or the type has no row, so there is nothing to preview or to pay for.
    if (step.next < 1)
        return;
    // A preview comes before the checks of level and cost, so a player who has too little of
    // either still sees the power. It changes nothing.
    if (type == PreviewAdvance || type == PreviewImprovement) {
        const auto power = make<sjsp::Equipupgrade>();
        power->windowparam.add(int32_t(piece->baseData->ce + gainOfTurning(piece, step.next)));
        session.replyToWindow(improves ? improvementWindow : advanceWindow, 1, power);
    } else if (session.role->level < step.level)
        session.refuse("等级不足，还不能穿戴进阶后的装备");
    else if (pay(session, step.cost, false))
        replace(session, position, turnedInto(piece, step.next));
}

// The piece is stored first, since the attributes and the goals are worked out from what is worn.
void ForgeServer::replace(Session& session, int32_t position, const Belongings::Item& piece)
{
    part<BelongingsServer>().put(session, position, piece);
    part<CharacterServer>().tellAttributes(session);
    part<GoalServer>().tellRedPoint(session);
}

void GoalServer::onOpen()
{
    answer("AllTarget", 101, &GoalServer::tellGoals);
    answer("AllTarget", 102, &GoalServer::activate);
}

void GoalServer::onEnter(Session& session)
{
    tellRedPoint(session);
}

// Returns the row of the goal after the highest active one if the player meets it, or else null.
// There is also no row after the last goal.
Ref<TargetAttriDB> GoalServer::reachedNext(const Session& session, int32_t kind) const
{
    // Rows are numbered by kind and level: for kind 2 with level 3 active, the next is 2 * 100 + 3
    // + 1 = 204.
    const auto next = JsonDB::TargetAttriDBDict.get(
        kind * 100 + session.role->state<Goals>().activated[kind] + 1);
    // This reads next without a check, so it may run only where next is known to exist, as in the
    // last return.
    const auto meets = [&](int32_t position) {
        if (kind == AttrButeTipData::Gems)
            return session.role->state<Gems>().lowestLevel(position) >= next->_nowlv;
        const Belongings::Item piece = wornAt(session, position);
        if (!piece)
            return false;
        if (kind == AttrButeTipData::Strength)
            return piece->strongData->upgradeCount >= next->_nowlv;
        const itemdefDB& row = *JsonDB::Get_itemdefDB(piece->typeId);
        // For this kind, _nowlv packs the phase and the quality, with the quality as last digit:
        // 75 asks for phase 7 and quality 5, or higher in both.
        return kind == AttrButeTipData::Advance && row._phase >= next->_nowlv / 10 % 100 &&
               row._quality >= next->_nowlv % 10;
    };
    if (kind == AttrButeTipData::GodSkills)
        return next && GodSkillServer::practisedLevels(*session.role) >= next->_nowlv ? next
                                                                                      : nullptr;
    const List<int32_t> positions = EquipPos::inTheForge(8);
    return next && std::ranges::all_of(positions.view(), meets) ? next : nullptr;
}

void GoalServer::tellGoals(Session& session, const Text& kind)
{
    const auto goal = make<AllTargetSpace::TargetInfo>();
    // The clamp keeps odd input from adding entries of unknown kinds to the map below.
    const int32_t type = std::clamp(BQUtil::ParseInt(kind), 0, int32_t(AttrButeTipData::GodSkills));
    const int32_t activated = session.role->state<Goals>().activated[type];
    goal->nType = type;
    goal->nActLv = activated;
    // The level is one above the active one when the next goal can be activated: with 3 active and
    // the fourth reached, nLv is 4 and nActLv is 3.
    goal->nLv = activated + bool(reachedNext(session, type));
    goal->nID = type * 100 + activated;
    // Only the god skills show progress as text, such as 12/20. After their last goal there is no
    // next row, and the text stays unset.
    if (const auto next = JsonDB::TargetAttriDBDict.get(goal->nID + 1);
        next && type == AttrButeTipData::GodSkills)
        goal->sActState =
            fmt::format("{}/{}", GodSkillServer::practisedLevels(*session.role), next->_nowlv);
    const auto goals = make<AllTargetSpace::AllTargetInfo>();
    goals->vecInfo.add(goal);
    session.replyToWindow(87, 2, goals);
}

void GoalServer::activate(Session& session,
                          const AllTargetSpace::Msg_C2S_AllTarget_Notify_Active& goal)
{
    if (goal.nType < 1 || goal.nType > AttrButeTipData::GodSkills ||
        !reachedNext(session, goal.nType))
        return session.refuse("还没有达成这个目标");
    // One request activates one level. The count must rise first, because the replies below are
    // all worked out from it.
    ++session.role->state<Goals>().activated[goal.nType];
    tellGoals(session, std::to_string(goal.nType));
    tellPower(session);
    tellRedPoint(session);
    if (goal.nType == AttrButeTipData::GodSkills)
        part<GodSkillServer>().list(session);
}

void GoalServer::tellPower(Session& session)
{
    AttributeSum all;
    // Only the row of the active level counts for each kind, so lower levels add nothing of their
    // own. A level without a row is skipped.
    for (const auto& [kind, level] : session.role->state<Goals>().activated)
        if (const auto goal = JsonDB::TargetAttriDBDict.get(kind * 100 + level))
            all.add(goal->_attributecolumn);
    // The sum replaces the old one under its key, so calling this again does not add the power
    // twice.
    session.role->state<FeaturePowers>().byFeature["goals"] = all.fightPower();
    part<CharacterServer>().tellAttributes(session);
}

void GoalServer::tellRedPoint(Session& session)
{
    constexpr int32_t gemGoal = 1255, strengthGoal = 1256, advanceGoal = 1257;
    // Each mark is set to the present answer, so it also goes out when a goal is no longer
    // reached.
    part<RedPointServer>().set(session, gemGoal, bool(reachedNext(session, AttrButeTipData::Gems)));
    part<RedPointServer>().set(session, strengthGoal,
                               bool(reachedNext(session, AttrButeTipData::Strength)));
    part<RedPointServer>().set(session, advanceGoal,
                               bool(reachedNext(session, AttrButeTipData::Advance)));
    part<RedPointServer>().set(session, LogicLibrary::GodSkillPanelLogic::GodSkillTargetRedPointID,
                               bool(reachedNext(session, AttrButeTipData::GodSkills)));
}

}
