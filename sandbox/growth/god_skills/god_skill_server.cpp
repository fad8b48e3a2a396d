/*
 * Keeps the god skills, looks and announced steps of a role in GodSkillState and answers the
 * client's requests about them. Holes grow by experience and stop at walls, while other skills
 * gain a level with each payment; both lie in one map and find their rows through rowOf. A request
 * checks the row and its demand, pays, changes the state and then tells the client. Fight power is
 * worked out from the whole state after each gain.
 */
#include "sandbox/growth/god_skills/god_skill_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "equipment/goals/equipment_goals.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "messages/CommonSpace.h"
#include "messages/GodSkill.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/GodSkillAdvanceNoticeDB.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/godSkill_appearanceDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

namespace {

using Logic = LogicLibrary::GodSkillPanelLogic;

constexpr int32_t godSkillWindow = 2004, levelsToTheWall = 5;

// Rows are keyed by skill and level: skill 104 at level 4 is row 10404. A skill not yet held
// counts as level 0. Requests can name unknown skills, so their handlers test the result for null.
Ref<GodSkillDB> rowOf(const GodSkillState& state, int32_t skill)
{
    const auto held = state.skills.find(skill);
    return JsonDB::GodSkillDBDict.get(skill * 100 +
                                      (held == state.skills.end() ? 0 : held->second.level));
}

int32_t goalOf(const Role& role)
{
    constexpr int32_t kind = AttrButeTipData::GodSkills;
    return kind * 100 + role.state<GoalServer::Goals>().activated[kind];
}

// Levels 5, 10 and so on stop practice until breakThrough sets hasBroken. The next level clears it
// again, so each wall needs its own break.
bool facesWall(const GodSkillState::Growth& growth)
{
    return growth.level > 0 && growth.level % levelsToTheWall == 0 && !growth.hasBroken;
}

bool meets(const GodSkillState& state, const GodSkillDB& row)
{
    constexpr int32_t looksFrom = 1000;
    const List<DBVector2> demands = TableText::pairs(row._uplevel);
    // Having no demand is enough for a hole, but not for other skills. Several demands at once are
    // never met.
    if (demands.size() != 1)
        return row._uplevel.empty() && JsonDB::GodSkill_hole_infoDBDict.has(row._godskill_id);
    const int32_t who = demands[0]._key;
    // Above 1000 the demand means a look: 1002 asks for look 2 at the given stage. Otherwise it
    // asks for the level of a skill, and one not held counts as 0.
    if (who > looksFrom)
        return state.looks.contains(who % looksFrom) &&
               state.looks.at(who % looksFrom) >= demands[0]._value;
    return (state.skills.contains(who) ? state.skills.at(who).level : 0) >= demands[0]._value;
}

Logic::Skill describe(const Role& role, int32_t skill)
{
    const GodSkillState& state = role.state<GodSkillState>();
    const Ref<GodSkillDB> row = rowOf(state, skill);
    const auto told = make<GodSkill::sGodSkillInfo>();
    told->nGodSkillID = row->_id;
    told->nGodSkillLevel = row->_level;
    if (const auto held = state.skills.find(skill); held != state.skills.end()) {
        told->nGodSkillExp = held->second.experience;
        told->nNeedBreak = facesWall(held->second);
    }
    // The last level has an _experience of 0 and so gets no red point. The list of items is tested
    // before its first entry is read.
    told->nPracticeRed =
        row->_experience > 0 && !row->_items.empty() && meets(state, *row) &&
        role.state<Belongings>().count(row->_items[0]._key) >= row->_items[0]._value;
    return told;
}

// The gifts of the learnt skills count in fights as well. Their values are hundredths of a percent.
int32_t givenByGodSkills(const Role& role, Bonus kind)
{
    constexpr int32_t protection = 9, damage = 10;
    const GodSkillState& state = role.state<GodSkillState>();
    int64_t given = 0;
    for (const auto& [skill, growth] : state.skills)
        for (const auto& [attribute, value] : rowOf(state, skill)->_t_attack_addition1)
            if ((attribute == protection && kind == Bonus::Protection) ||
                (attribute == damage && kind == Bonus::Damage))
                given += value;
    // Divides after adding: gifts of 150 and 150 make 3 percent, while dividing each one first
    // would leave 2.
    return int32_t(given / 100);
}

}

// The hole table tells holes from learnt skills, so the levels of learnt skills do not count here.
int32_t GodSkillServer::practisedLevels(const Role& role)
{
    int32_t levels = 0;
    for (const auto& [skill, growth] : role.state<GodSkillState>().skills)
        if (JsonDB::GodSkill_hole_infoDBDict.has(skill))
            levels += growth.level;
    return levels;
}

// Takes only the row of the present level of each hole, so _param_1 counts as the whole gain up to
// that level.
int32_t GodSkillServer::damageByPractice(const Role& role)
{
    const GodSkillState& state = role.state<GodSkillState>();
    int32_t more = 0;
    for (const auto& [skill, growth] : state.skills)
        if (JsonDB::GodSkill_hole_infoDBDict.has(skill))
            more += rowOf(state, skill)->_param_1;
    return more;
}

void GodSkillServer::onOpen()
{
    using Self = GodSkillServer;
    // The bonus is worked out from the present skills at each call, so nothing has to be
    // registered again when a skill grows.
    part<BonusServer>().add(&givenByGodSkills);
    answer(Logic::ProtoName, 100, &Self::list, Request::Form::Blank);
    answer(Logic::ProtoName, 101, &Self::practise);
    answer(Logic::ProtoName, 103, &Self::learn);
    answer(Logic::ProtoName, 104, &Self::tellSteps);
    answer(Logic::ProtoName, 105, &Self::enterStep);
    answer(Logic::ProtoName, 106, &Self::breakThrough);
    answer(Logic::ProtoName, 107, &Self::raiseLook);
    answer(Logic::ProtoName, 108, &Self::wear);
}

void GodSkillServer::onEnter(Session& session)
{
    showTaskBar(session);
    tellLook(session);
    tellPower(session);
}

void GodSkillServer::onLevelChange(Session& session)
{
    showTaskBar(session);
}

void GodSkillServer::showTaskBar(Session& session)
{
    // Hidden up to level 49 and shown from 50 on, which is why a change of level sends it again.
    constexpr int32_t opensAt = 50;
    const auto notice = make<GodSkill::Msg_S2C_SendTaskBarActiveNotice>();
    notice->nNeedHide = session.role->level < opensAt;
    session.replyToWindow(godSkillWindow, 4, notice);
}

void GodSkillServer::list(Session& session)
{
    const GodSkillState& state = session.role->state<GodSkillState>();
    const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
    // The tables have several rows for one skill or look, one for each level or stage. These sets
    // let each of them through once.
    std::set<int32_t> skills, looks;
    for (const auto& [key, row, _] : JsonDB::GodSkillDBDict)
        if (skills.insert(row->_godskill_id).second)
            all->godSkillInfo.add(describe(*session.role, row->_godskill_id));
    for (const auto& [key, row, _] : JsonDB::godSkill_appearanceDBDict) {
        if (!looks.insert(row->_type).second)
            continue;
        const auto look = make<GodSkill::SingleAppearanceInfo>();
        look->type = row->_type;
        look->level = state.looks.contains(row->_type) ? state.looks.at(row->_type) : 0;
        const auto next = Logic::nextStage(row->_type, look->level);
        // Look 1 can be worn without unlocking, so it gets no red point. After the last stage next
        // is null, so it is tested before its cost.
        look->redpoint = row->_type > 1 && next && !next->_cost_item.empty() &&
                         session.role->state<Belongings>().count(next->_cost_item[0]._key) >=
                             next->_cost_item[0]._value;
        all->appearanceList.add(look);
    }
    all->appearType = state.worn;
    all->godSkillTargetAttrId = goalOf(*session.role);
    session.replyToWindow(godSkillWindow, 1, all);
}

void GodSkillServer::practise(Session& session, const GodSkill::Msg_C2S_God_Notify_practice& wish)
{
    constexpr int32_t stopped = 5;
    GodSkillState& state = session.role->state<GodSkillState>();
    const Ref<GodSkillDB> row = rowOf(state, wish.nGodSkillID);
    // The call to take stands last because it already removes materials. The test of row comes
    // first, so skills[] makes no entry for an unknown skill. Rows with _add_exp 0 belong to
    // learn.
    if (!row || row->_experience == 0 || row->_add_exp == 0 || !meets(state, *row) ||
        facesWall(state.skills[wish.nGodSkillID]) ||
        !take(session, row->_items[0]._key, row->_items[0]._value))
        return session.replyToWindow(godSkillWindow, stopped);
    GodSkillState::Growth& growth = state.skills[wish.nGodSkillID];
    growth.experience += row->_add_exp;
    // Experience beyond the need is lost: at 150 of 200, adding 60 gives 210, then the next level
    // starts from 0. The new value also resets hasBroken.
    if (growth.experience >= row->_experience)
        growth = {.level = growth.level + 1};
    tell(session, wish.nGodSkillID);
}

void GodSkillServer::learn(Session& session,
                           const GodSkill::Msg_C2S_God_Notify_LearnPassivekill& wish)
{
    GodSkillState& state = session.role->state<GodSkillState>();
    const Ref<GodSkillDB> row = rowOf(state, wish.nGodSkillID);
    // Unlike in practise, _add_exp has to be 0 here: one payment gives a whole level, without
    // experience.
    if (!row || row->_experience == 0 || row->_add_exp != 0 || !meets(state, *row))
        return;
    if (!take(session, row->_items[0]._key, row->_items[0]._value))
        return session.refuse("神技材料不足");
    ++state.skills[wish.nGodSkillID].level;
    tell(session, wish.nGodSkillID);
}

void GodSkillServer::breakThrough(Session& session, const GodSkill::Msg_C2S_God_Notify_Break& wish)
{
    GodSkillState& state = session.role->state<GodSkillState>();
    const Ref<GodSkillDB> row = rowOf(state, wish.nGodSkillID);
    if (!row || row->_break_consume.empty() || !facesWall(state.skills[wish.nGodSkillID]))
        return;
    if (!take(session, row->_break_consume[0]._key, row->_break_consume[0]._value))
        return session.refuse("神技材料不足");
    // The level stays as it is; the flag alone lets practise go on past the wall.
    state.skills[wish.nGodSkillID].hasBroken = true;
    tell(session, wish.nGodSkillID);
}

// Reads the state, so it must come after the change. Fight power and the red point of the goals
// follow, as a new level can affect them.
void GodSkillServer::tell(Session& session, int32_t skill)
{
    const auto one = make<GodSkill::Msg_S2C_God_Notify_UpGodSkillSingleInfo>();
    one->godSkillInfo = describe(*session.role, skill);
    one->godSkillTargetAttrId = goalOf(*session.role);
    session.replyToWindow(godSkillWindow, 2, one);
    tellPower(session);
    part<GoalServer>().tellRedPoint(session);
}

void GodSkillServer::raiseLook(Session& session,
                               const GodSkill::C2S_GodSkill_Appearance_Upgrade& wish)
{
    GodSkillState& state = session.role->state<GodSkillState>();
    const auto next = Logic::nextStage(wish.type, state.looks[wish.type]);
    if (!next || next->_cost_item.empty())
        return;
    if (!take(session, next->_cost_item[0]._key, next->_cost_item[0]._value))
        return session.refuse("神技材料不足");
    ++state.looks[wish.type];
    // Sends the whole list, because the material just spent may also decide the red points of
    // other looks.
    list(session);
    tellPower(session);
}

void GodSkillServer::wear(Session& session, const GodSkill::C2S_GodSkill_Appearance_Wear& wish)
{
    GodSkillState& state = session.role->state<GodSkillState>();
    // Look 1 can be worn from the start, others from stage 1. The answer goes out either way, so
    // the client learns which look holds.
    if (wish.type == 1 || state.looks[wish.type] > 0)
        state.worn = wish.type;
    tellLook(session);
}

void GodSkillServer::tellLook(Session& session)
{
    const auto worn = make<GodSkill::Msg_S_C_GodSkill_Appearance_Type>();
    worn->appearType = session.role->state<GodSkillState>().worn;
    session.replyToWindow(godSkillWindow, 7, worn);
}

void GodSkillServer::tellPower(Session& session)
{
    const GodSkillState& state = session.role->state<GodSkillState>();
    AttributeSum all;
    // A skill can be held at level 0 with some experience, but it adds to the fight power only
    // from level 1.
    for (const auto& [skill, growth] : state.skills)
        if (const auto row = growth.level > 0 ? rowOf(state, skill) : nullptr)
            all.add(row->_t_attack_addition1);
    for (const auto& [type, stage] : state.looks)
        if (const auto row = Logic::lookRow(type, stage))
            all.add(row->_attr);
    const int64_t power = all.fightPower();
    // The sum has its own entry among the features, and attributes go out only if it has changed.
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["god skills"], power) != power)
        part<CharacterServer>().tellAttributes(session);
}

void GodSkillServer::tellSteps(Session& session)
{
    const auto steps = make<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>();
    for (const int32_t id : JsonDB::GodSkillAdvanceNoticeDBDict.keys()) {
        steps->list.add(make<GodSkill::sGodSkillAdvanceNotice>());
        steps->list.back()->nKey = id;
        steps->list.back()->nState = session.role->state<GodSkillState>().steps.contains(id);
    }
    session.replyToWindow(godSkillWindow, 3, steps);
}

void GodSkillServer::enterStep(Session& session, const Text& text)
{
    const int32_t step = BQUtil::ParseInt(text);
    const auto row = JsonDB::GodSkillAdvanceNoticeDBDict.get(step);
    const auto dungeon = row ? JsonDB::copy_common_configDBDict.get(row->_copy_id) : nullptr;
    // A cleared step cannot be entered again, so its reward comes once. An unknown step or one
    // without a dungeon ends here too.
    if (!dungeon || session.role->state<GodSkillState>().steps.contains(step))
        return;
    if (session.role->level < dungeon->_limit_level)
        return session.refuse("等级不足");
    // Only the first pair is used: its key is the kind of monster and its value how many there
    // are.
    const DBVector2 foes = TableText::pairs(dungeon->_monster)[0];
    part<TrialServer>().begin(
        session, {.map = dungeon->_map_id,
                  .monsterKind = foes._key,
                  .count = foes._value,
                  .seconds = dungeon->_limit_time,
                  .title = dungeon->_copy_name,
                  .won =
                      [this, step](Session& winner, double) {
                          // The number of the step is also the amount of the reward, so step 3
                          // gives 3. The item in the result only shows what give has already
                          // handed out.
                          constexpr int32_t reward = 8812;
                          winner.role->state<GodSkillState>().steps.insert(step);
                          give(winner, reward, step);
                          const auto won = make<CommonSpace::ItemNode>();
                          won->nItemID = reward;
                          won->nCount = step;
                          part<DungeonServer>().tellResult(
                              winner,
                              {DungeonServer::Result::Won, 0, step, DungeonServer::Items{won}});
                      },
                  .lost = part<DungeonServer>().tellsLoss()});
}

}
