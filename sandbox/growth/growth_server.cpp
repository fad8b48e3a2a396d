/*
 * Runs the growth systems of a role: a request is checked, paid for, applied to the role's Growth
 * and answered. Points fill a star. A full star leads from addPoints to enter, or waits for
 * breakThrough if its stage sets a condition. Requests change the stage of an existing system only
 * through enter, which also hands out awards, levels and looks. The tell methods read the state
 * afresh, so they must run after a change.
 */
#include "sandbox/growth/growth_server.h"

#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "engine/base/clock.h"
#include "growth/skills/growth_skill.h"
#include "messages/PlayerSystemIDSpace.h"
#include "messages/funcsystem.h"
#include "protocol/records/skill.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/souls/soul_server.h"
#include "sandbox/growth/wings/wing_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/WingDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/collect_fairyismDB.h"
#include "tables/itemdefDB.h"
#include "tables/playerSystemSkillDB.h"
#include "tables/playersystem_attri_csv_jsonDB.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "tables/skilldefDB.h"
#include "ui/kit/attribute_sum.h"
#include "world/scene/display_ground.h"

namespace sandbox {

namespace {

// A stage is system * 100000 + grade * 100 + star. So 20000104 is star 4 in grade 1 of system 200.
constexpr int32_t stagesOfSystem = 100000, stagesOfGrade = 100;
constexpr int32_t wing = 100, step = 401, soulRing = 410;

// Use this only for a stage that has a row. Where the stage may not exist, as with the next grade
// in tellElixir, ask the dictionary itself.
const playersystem_lua_jsonDB& rowOfStage(int32_t stage)
{
    return *JsonDB::Get_playersystem_lua_jsonDB(stage);
}

// The remainder drops the system and the division drops the star: 20000104 gives 104, then 1.
int32_t gradeOfStage(int32_t stage)
{
    return stage % stagesOfSystem / stagesOfGrade;
}

DBVector2 firstOf(const Text& pairs)
{
    const List<DBVector2> list = TableText::pairs(pairs);
    return list.empty() ? DBVector2() : list[0];
}

// The wing counts the layers of one dungeon, and all other systems share those of the second.
int32_t layersWon(const Role& role, int32_t system)
{
    using Dungeons = LogicLibrary::ExperiencePanelLogic;
    return role.state<FloorServer::Climbs>()[system == wing ? Dungeons::trial : Dungeons::palace]
        .ever;
}

// Mounts and wings also win grades on a page of their own. Players see the look of the higher
// grade.
int32_t gradeElsewhere(const Role& role, int32_t system)
{
    // With 0 for the other systems, the comparison in enter always holds for them, so each new
    // grade shows its look.
    switch (system) {
    case wing: return role.state<Plumage>().row()._stepNum;
    case GrowthServer::mount: return role.state<Stable>().grade;
    default: return 0;
    }
}

// An active skill rises with the grade of its system. The player learns and raises the others
// himself.
Attributes givenBySkill(const Growth::System& system, const playerSystemSkillDB& skill)
{
    // The grade serves as the level of an active skill, so nothing about it is stored in the
    // system. A passive skill is looked up by its stored level. A skill without a row gives no
    // attributes.
    if (skill._skill_type == InterMsg::InterSkill::Active) {
        const auto row = SkillUtil::GetDefByIDAndLevel(skill._skill_id, gradeOfStage(system.stage));
        return row ? Attributes(row->_attributecolumn) : Attributes();
    }
    const auto learned = system.skills.find(skill._skill_id);
    const auto row = learned == system.skills.end()
                         ? nullptr
                         : DisplayGround::GetBufftriggerDB(skill._skill_id, learned->second);
    return row ? Attributes(row->_attributecolumn) : Attributes();
}

// Adds up what the stage, the skills and the elixirs give. The elixirs must come last, because
// their second kind raises the sum of all the rest by a share.
std::map<int32_t, int64_t> attributesGiven(const Growth::System& system)
{
    std::map<int32_t, int64_t> values;
    const playersystem_lua_jsonDB& row = rowOfStage(system.stage);
    if (const auto gains = JsonDB::playersystem_attri_csv_jsonDBDict.get(system.stage))
        for (const DBVector2& gain : TableText::pairs(gains->_attributecolumn))
            values[gain._key] += gain._value;
    for (const auto& [key, skill, _] : JsonDB::playerSystemSkillDBDict)
        if (skill->_system_id == system.stage / stagesOfSystem)
            for (const auto& [code, value] : givenBySkill(system, *skill).entries)
                values[code] += value;
    // Elixirs count only at a stage that lists both kinds.
    const List<DBVector2> elixirs = TableText::pairs(row._danuse);
    if (elixirs.size() < 2)
        return values;
    const itemdefDB& plain = *JsonDB::Get_itemdefDB(elixirs[0]._key);
    const itemdefDB& share = *JsonDB::Get_itemdefDB(elixirs[1]._key);
    values[1] += int64_t(system.elixirs[0]) * plain._vitality;
    values[2] += int64_t(system.elixirs[0]) * plain._power;
    // The share is in thousandths. With a sum of 2000, 3 elixirs and a _vitality of 5, this adds
    // 2000 * 3 * 5 / 1000 = 30. Dividing last keeps small shares from being rounded down to 0 too
    // early.
    values[1] += values[1] * system.elixirs[1] * share._vitality / 1000;
    values[2] += values[2] * system.elixirs[1] * share._power / 1000;
    return values;
}

int64_t powerOf(const Growth::System& system)
{
    return AttributeSum(attributesGiven(system)).fightPower();
}

}

// Creates the system on first use. A stage of 0 marks a new entry, which then starts at star 0 of
// grade 1, such as 20000100. The step starts at grade 0, with 40100000. Callers that must not open
// a system have to ask systems.contains first.
Growth::System& Growth::of(int32_t system)
{
    System& own = systems[system];
    if (own.stage == 0)
        own.stage = system * stagesOfSystem + (system == step ? 0 : stagesOfGrade);
    return own;
}

// Unlike of, this leaves an unopened system unopened and reports grade 0 for it.
int32_t Growth::grade(int32_t system) const
{
    const auto found = systems.find(system);
    return found == systems.end() ? 0 : gradeOfStage(found->second.stage);
}

// Sets the stage to star 0 of the grade and touches nothing else: no award is given, and points,
// skills and elixirs stay as they are.
void Growth::reach(int32_t system, int32_t grade)
{
    systems[system].stage = system * stagesOfSystem + grade * stagesOfGrade;
}

int64_t Growth::power() const
{
    int64_t sum = 0;
    for (const auto& [id, system] : systems)
        sum += powerOf(system);
    return sum;
}

int64_t Growth::power(int32_t system) const
{
    const auto found = systems.find(system);
    return found == systems.end() ? 0 : powerOf(found->second);
}

// The id is also the front part of the system's stages, and the name is what requests are matched
// by. Wing and mount share window 2, so the window number alone doesn't identify a system.
std::span<const GrowthServer::Known> GrowthServer::known()
{
    // clang-format off
    static constexpr Known systems[] = {
        {100, "wing",    2,   0},  // Its pieces lie in the bag of shields.
        {200, "mount",   2,   1241},
        {300, "matrix",  3,   1247},
        {400, "totems",  4,   0},
        {401, "step",    82,  1250},
        {407, "jade",    108, 1259},
        {408, "cloak",   109, 1262},
        {409, "trump",   110, 1265},
        {410, "HunHuan", 111, 133401},
        {411, "HuDun",   112, 133501},
    };
    // clang-format on
    return systems;
}

const GrowthServer::Known& GrowthServer::knownAs(const Text& name)
{
    // The name must be in the table, as the result of the search is used without a check. The
    // handlers are registered under names from the same table.
    return *std::ranges::find(known(), name, &Known::name);
}

// A break-through is due at the last star of a grade, and before the step's first grade.
bool GrowthServer::isBreakDue(const Growth::System& system)
{
    // Points stop at _max_bless in addPoints, so a full star with a condition stays due until
    // breakThrough moves the stage on.
    const playersystem_lua_jsonDB& row = rowOfStage(system.stage);
    return !row._upgrade_lv_condition.empty() && system.points >= row._max_bless;
}

int32_t GrowthServer::levelOf(const Role& role, int32_t system)
{
    // If the mount has grade 3, the soul ring grade 1 and the Stable grade 2, both systems get
    // level 3. An unopened system counts as 0.
    const Growth& growth = role.state<Growth>();
    return system == mount || system == soulRing
               ? std::max({growth.grade(mount), growth.grade(soulRing), role.state<Stable>().grade})
               : growth.grade(system);
}

void GrowthServer::onOpen()
{
    using Self = GrowthServer;
    // Each system gets the same handlers. Where two numbers share one, the handler may have to
    // look at the number again: tellElixir takes the kind from it, and breakThrough tells one
    // portion from all.
    for (const auto& [id, name, window, equipment] : known()) {
        answer(name, 100, &Self::show);
        for (const int32_t once : {101, 102})
            answer(name, once, &Self::advance);
        for (const int32_t kind : {104, 105})
            answer(name, kind, &Self::tellElixir);
        answer(name, 106, &Self::takeElixirs);
        for (const int32_t all : {107, 109})
            answer(name, all, &Self::breakThrough);
        answer(name, 108, &Self::raiseSkill);
        answer(name, 110, &Self::raiseByItem);
    }
}

void GrowthServer::makeVeteran(Role& role)
{
    // Since reach creates the entries, a veteran has all systems open and show never welcomes him
    // with the first material.
    for (const Known& system : known())
        role.state<Growth>().reach(system.id, system.id == wing ? 1 : 2);
    // This must follow the loop, which has just put the mount at grade 2.
    role.state<Growth>().reach(mount, 3);
}

void GrowthServer::onEnter(Session& session)
{
    // Telling the mount's level also tells that of the soul rings, so the loop below leaves both
    // out.
    tellLevel(session, mount);  // A mount can wear pieces even before it has a star.
    for (const auto& [system, state] : session.role->state<Growth>().systems)
        if (system != mount && system != soulRing)
            tellLevel(session, system);
}

void GrowthServer::tellLevel(Session& session, int32_t system)
{
    Growth& growth = session.role->state<Growth>();
    const bool isShared = system == mount || system == soulRing;
    for (const int32_t id : isShared ? std::vector{mount, soulRing} : std::vector{system}) {
        const auto stage = make<PlayerSystemIDSpace::PlayerSystemInfo>();
        stage->nSystemID = id;
        // The test comes before of, which would otherwise open the system just by telling its
        // level. An unopened one is told with stage 0.
        stage->nAttriID = growth.systems.contains(id) ? growth.of(id).stage : 0;
        stage->nSystemLevel = levelOf(*session.role, id);
        session.replyToWindow(79, 2, stage);
    }
}

// Returns whether a request comes from a page of growth systems. The page where the wing is
// cultivated sends requests with the same numbers, but they hold a message.
static bool isOfAPage(const Request& request)
{
    return request.payload.size() <= 1;
}

void GrowthServer::show(Session& session, const Request& request)
{
    if (!isOfAPage(request))
        return;
    const Known& system = knownAs(request.system);
    // This must be asked before of is called below. Once of has created the entry, the system no
    // longer looks new and the welcome would be skipped.
    if (!session.role->state<Growth>().systems.contains(system.id))
        welcome(session, system.id);
    Growth::System& own = session.role->state<Growth>().of(system.id);
    // Points run out when the page is next shown, without a timer. Clearing the end as well lets
    // the next points start a new period.
    if (own.pointsEnd != 0 && own.pointsEnd <= Clock::unixSeconds())
        own.points = own.pointsEnd = 0;
    tellLevel(session, system.id);
    tellState(session, system, Asked);
    tellSkills(session, system);
}

// A player who opens a system for the first time gets enough material for its first stars. He also
// gets its look, unless he has one already.
void GrowthServer::welcome(Session& session, int32_t system)
{
    constexpr int32_t advances = 20;
    const Growth::System& own = session.role->state<Growth>().of(system);
    // The step's grade 0 begins with a break-through, so its material is read from grade 1:
    // 40100000 becomes 40100100. The other systems begin at grade 1 and use their own stage.
    const int32_t first = own.stage / stagesOfGrade * stagesOfGrade + (system == step ? 100 : 0);
    give(session, firstOf(rowOfStage(first)._consume)._key, advances);
    const auto kind = Looks::System(system);
    if (session.role->state<Looks>().own[kind] == 0)
        part<LooksServer>().show(session, kind, rowOfStage(own.stage)._avata);
    // This pays for the step's first break-through, which needs a material of its own.
    if (system == step)
        give(session, JsonDB::Get_collect_fairyismDB(1)->_consume);
}

void GrowthServer::advance(Session& session, const Request& request)
{
    constexpr int32_t advancesToCrit = 5;
    if (!isOfAPage(request))
        return;
    const Known& system = knownAs(request.system);
    Growth::System& own = session.role->state<Growth>().of(system.id);
    const playersystem_lua_jsonDB& row = rowOfStage(own.stage);
    if (row._next_id == 0)
        return refuse(session, system, "已达最高阶");
    if (isBreakDue(own))
        return refuse(session, system, "需要先突破");
    // Payment comes after the other checks, so a refused advance costs nothing.
    if (!pay(session, firstOf(row._consume), request.text() == "1"))
        return refuse(session, system, "进阶材料不足");
    // Every fifth paid advance counts double: when the counter goes from 4 to 5, a _siglevalue of
    // 10 gives 20 points. The counter runs on across stars and grades.
    const int32_t crit = ++own.advances % advancesToCrit == 0 ? 2 : 1;
    tellState(session, system, addPoints(session, system.id, row._siglevalue * crit), crit);
}

// If the player allows it, money replaces the material that he lacks.
bool GrowthServer::pay(Session& session, DBVector2 cost, bool helpedByMoney)
{
    constexpr int32_t price = 10;
    const auto held = int32_t(session.role->state<Belongings>().count(cost._key));
    const int32_t missing = std::max(cost._value - held, 0);
    // With a cost of 5 and 3 held, 2 are missing, so the player pays 20 bound diamonds and then
    // his 3 pieces. Money is touched only if something is missing and the player has agreed.
    if (missing > 0 && !(helpedByMoney && take(session, ItemType::boundDiamonds, missing * price)))
        return false;
    return take(session, cost._key, cost._value - missing);
}

GrowthServer::Reason GrowthServer::addPoints(Session& session, int32_t system, int32_t points)
{
    constexpr int32_t hour = 3600;
    Growth::System& own = session.role->state<Growth>().of(system);
    const playersystem_lua_jsonDB& row = rowOfStage(own.stage);
    // Points beyond the star are lost: 45 + 10 with a maximum of 50 gives 50, and the next star
    // starts from 0.
    own.points = std::min(own.points + points, row._max_bless);
    if (own.points == row._max_bless && !isBreakDue(own))
        return enter(session, system, row._next_id);
    // Only the first points set the end. Later ones don't extend it. A _counttime of 24 gives
    // 86400 seconds.
    if (own.pointsEnd == 0 && row._counttime > 0)
        own.pointsEnd = Clock::unixSeconds() + row._counttime * hour;
    return PointsWon;
}

GrowthServer::Reason GrowthServer::enter(Session& session, int32_t system, int32_t stage)
{
    Growth::System& own = session.role->state<Growth>().of(system);
    // The old stage is swapped out here, so left is the row of the stage just finished while
    // own.stage already holds the new one.
    const playersystem_lua_jsonDB& left = rowOfStage(std::exchange(own.stage, stage));
    own.points = own.breakPoints = 0;
    own.pointsEnd = 0;
    // An award is normally given on leaving a grade, so the last stage has to hand out its own on
    // arrival.
    if (rowOfStage(stage)._next_id == 0)
        give(session, rowOfStage(stage)._award);  // nobody leaves the last grade
    // From 20000104 to 20000105 only a star is won. From there to 20000200 the grade changes from
    // 1 to 2, and the rest follows.
    if (gradeOfStage(stage) == gradeOfStage(left._id))
        return StarWon;
    give(session, left._award);
    // The level is read from the stage, so it can be told only after the change above.
    tellLevel(session, system);
    if (gradeOfStage(stage) >= gradeElsewhere(*session.role, system))
        part<LooksServer>().show(session, Looks::System(system), rowOfStage(stage)._avata);
    return GradeWon;
}

void GrowthServer::raiseByItem(Session& session, const Request& request)
{
    const Known& system = knownAs(request.system);
    const auto wish = request.message<funcsystem::C_S_ReqDirectUpOneStar>();
    Growth::System& own = session.role->state<Growth>().of(system.id);
    // Asked stands for nothing done yet. The loop keeps the greatest reason, so the order of the
    // enum matters: one grade among several stars is told as a grade.
    Reason reason = Asked;
    for (int32_t i = 0; i < wish->nUseNum; ++i) {
        // The row is read anew in each round, because the last item may have moved the stage on.
        const playersystem_lua_jsonDB& row = rowOfStage(own.stage);
        // The semicolon ends the number, so item 12 doesn't match a material that begins with 123.
        const bool wins = row._up_star_material.starts_with(std::to_string(wish->nItemId) + ";");
        // The item is taken last, once it is certain to have an effect.
        if (!wins || row._next_id == 0 || isBreakDue(own) || !take(session, wish->nItemId, 1))
            break;
        // Adding the full maximum always fills the star, however many points it had. Before a
        // break-through the stage stays, and the next round stops.
        reason = std::max(reason, addPoints(session, system.id, row._max_bless));
    }
    if (reason == Asked)
        return refuse(session, system, "现在不能使用升星丹");
    tellState(session, system, reason);
}

// A system breaks through with material and with enough layers of a trial. The step only takes
// material, bit by bit.
void GrowthServer::breakThrough(Session& session, const Request& request)
{
    constexpr int32_t one = 107;
    const Known& system = knownAs(request.system);
    Growth::System& own = session.role->state<Growth>().of(system.id);
    const playersystem_lua_jsonDB& row = rowOfStage(own.stage);
    if (!isBreakDue(own))
        return refuse(session, system, "还不能突破");
    if (system.id == step) {
        // The larger number lets feedStep go on until the material is gone or the grade is won.
        const Reason reason = feedStep(session, request.number == one ? 1 : INT32_MAX);
        return reason == Asked ? refuse(session, system, "突破材料不足")
                               : tellState(session, system, reason);
    }
    // The layers are checked before the material is taken, so that a player who has won too few
    // loses nothing.
    if (layersWon(*session.role, system.id) < firstOf(row._upgrade_lv_condition)._value)
        return refuse(session, system, "试炼的层数不足");
    if (!take(session, row._upgrade_lv_material))
        return refuse(session, system, "突破材料不足");
    tellState(session, system, enter(session, system.id, row._next_id));
}

GrowthServer::Reason GrowthServer::feedStep(Session& session, int32_t most)
{
    Growth::System& own = session.role->state<Growth>().of(step);
    const playersystem_lua_jsonDB& row = rowOfStage(own.stage);
    // For the step, the condition holds the number of a row that sets the price and worth of a
    // portion. For the other systems the same field holds the layers needed.
    const auto need = JsonDB::Get_collect_fairyismDB(firstOf(row._upgrade_lv_condition)._value);
    Reason reason = Asked;
    for (; most > 0 && take(session, need->_consume); --most) {
        own.breakPoints += need->_siglevalue;
        // With 10 points per portion and 50 needed, the fifth portion ends the loop even if more
        // were allowed. It must return here, as need belongs to the stage just left. Otherwise the
        // points stay in breakPoints for the next request.
        if (own.breakPoints >= need->_max_bless)
            return enter(session, step, row._next_id);
        reason = BreakPointsWon;
    }
    return reason;
}

void GrowthServer::raiseSkill(Session& session, const Request& request)
{
    constexpr int32_t buff = InterMsg::InterSkill::Buff;
    const Known& system = knownAs(request.system);
    const int32_t skill = request.message<funcsystem::C_S_UpgradeSkill>()->nSkillTypeID;
    Growth& growth = session.role->state<Growth>();
    // A skill not yet learned gets an entry with level 0. The reference points into the role's
    // state, so raising it below is all that is needed to keep the new level.
    int32_t& level = growth.of(system.id).skills[skill];
    // Within this method, step is the next level of the skill and hides the system of that name.
    // Without a next level, the request is refused like one with too low a grade.
    const auto step = GrowthSkillStep::after(skill, level, buff);
    if (!step || growth.grade(system.id) < step->grade)
        session.refuse("等阶不足，不能提升技能");
    else if (!take(session, step->cost._key, step->cost._value))
        session.refuse("技能材料不足");
    else
        ++level;
    // Both replies are sent after a refusal too, so the page always shows the level that really
    // holds.
    tellSkills(session, system);
    tellAttributes(session, system);
}

void GrowthServer::tellElixir(Session& session, const Request& request)
{
    constexpr int32_t firstKind = 104;
    const Known& system = knownAs(request.system);
    const Growth::System& own = session.role->state<Growth>().of(system.id);
    // Request 104 asks for kind 0 and 105 for kind 1, while the reply counts from 1.
    const int32_t kind = request.number - firstKind;
    const auto allowed = [kind](int32_t stage) {
        const auto row = JsonDB::playersystem_lua_jsonDBDict.get(stage);
        const List<DBVector2> elixirs = row ? TableText::pairs(row->_danuse) : List<DBVector2>();
        return kind < elixirs.size() ? elixirs[kind]._value : 0;
    };
    // Rounds down to the grade and goes one up: 20000104 becomes 20000200.
    const int32_t nextGrade = own.stage / stagesOfGrade * stagesOfGrade + stagesOfGrade;
    const auto info = make<funcsystem::SysMedicalInfo>();
    info->nMedicalType = kind + 1;
    info->nNowUse = own.elixirs[size_t(kind)];
    info->nCanUse = allowed(own.stage);
    // If this grade allows 10 and the next 20, then 10 are added. After the last grade no row is
    // found, allowed gives 0, and the maximum keeps the difference from going below 0.
    info->nNextAdd = std::max(allowed(nextGrade) - info->nCanUse, 0);
    session.replyToWindow(system.window, 2, info);
}

void GrowthServer::takeElixirs(Session& session, const Request& request)
{
    const Known& system = knownAs(request.system);
    Growth& growth = session.role->state<Growth>();
    Growth::System& own = growth.of(system.id);
    const int32_t kind = BQUtil::ParseInt(request.text()) - 1;
    const List<DBVector2> elixirs = TableText::pairs(rowOfStage(own.stage)._danuse);
    const auto result = make<funcsystem::SysMedicalResult>();
    // The text comes from the client, so the kind is checked against the stage's list and against
    // the two counters in Growth::System.
    if (kind >= 0 && kind < std::min(elixirs.size(), 2)) {
        const auto [type, most] = elixirs[kind];
        int32_t& taken = own.elixirs[size_t(kind)];
        const auto held = int32_t(session.role->state<Belongings>().count(type));
        // With 8 held, 10 allowed and 4 taken, he takes 6. The allowance covers all elixirs of
        // this kind ever taken, not those of one grade.
        const int32_t count = std::min(held, most - taken);
        if (count > 0 && growth.grade(system.id) >= JsonDB::Get_itemdefDB(type)->_need_param &&
            take(session, type, count)) {
            taken += count;
            result->nResult = 1;
        } else
            session.refuse(held == 0 ? "没有可以服用的丹药" : "本阶不能再服用");
    }
    session.replyToWindow(system.window, 3, result);
    tellAttributes(session, system);
}

// The second reply ends an automatic advance.
void GrowthServer::refuse(Session& session, const Known& system, const Text& words)
{
    session.refuse(words);
    session.replyToWindow(system.window, 6);
}

void GrowthServer::tellState(Session& session, const Known& system, Reason reason, int32_t crit)
{
    constexpr int32_t unused = 0;
    const Growth::System& own = session.role->state<Growth>().of(system.id);
    // The page gets the seconds that remain, not the time of the end. 0 means that the points
    // don't run out.
    const int32_t left = own.pointsEnd == 0 ? 0 : int32_t(own.pointsEnd - Clock::unixSeconds());
    const auto state = make<funcsystem::funcsystem>();
    state->windowparam = {own.stage, unused, own.points, rowOfStage(own.stage)._max_bless, left};
    state->nOpenType = reason;
    state->nCrit = crit;
    state->nDressFashion = session.role->state<Wardrobe>().wornOver(Looks::System(system.id));
    state->upgradeLvParam = {system.id == step ? own.breakPoints
                                               : layersWon(*session.role, system.id)};
    // This works on the same message, so it has to happen before the reply is sent.
    part<SoulServer>().describe(session, system.id, *state);
    session.replyToWindow(system.window, 0, state);
    if (reason == GradeWon)
        tellSkills(session, system);  // The active skill has risen with the grade.
    tellAttributes(session, system);
}

void GrowthServer::tellAttributes(Session& session, const Known& system)
{
    const Growth::System& own = session.role->state<Growth>().of(system.id);
    const auto notice = make<funcsystem::SystemAttNtfy>();
    notice->SystemID = system.id;
    notice->CE = powerOf(own);
    notice->SystemAttr = listOf(attributesGiven(own), &funcsystem::singleAttribe::attribeCode,
                                &funcsystem::singleAttribe::attribeValue);
    notice->Size = notice->SystemAttr.size();
    session.replyToWindow(system.window, 10, notice);
    // The role's attributes are told along with those of the system, as the one feeds into the
    // other.
    part<CharacterServer>().tellAttributes(session);
}

void GrowthServer::tellSkills(Session& session, const Known& system)
{
    Growth& growth = session.role->state<Growth>();
    const auto told = make<funcsystem::S_C_SystemSkillInfo>();
    for (const auto& [key, row, _] : JsonDB::playerSystemSkillDBDict) {
        if (row->_system_id != system.id)
            continue;
        const auto skill = make<funcsystem::S_C_SystemSkill>();
        skill->nSkillTypeID = row->_skill_id;
        skill->nType = row->_skill_type;
        // A passive skill that was never learned is told with level 0, and reading it this way
        // also creates its entry.
        skill->nLevel = row->_skill_type == InterMsg::InterSkill::Active
                            ? growth.grade(system.id)
                            : growth.of(system.id).skills[row->_skill_id];
        told->skillList.add(skill);
    }
    told->Size = told->skillList.size();
    if (told->Size > 0)
        session.replyToWindow(system.window, 12, told);
}

}
