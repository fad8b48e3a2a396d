/*
 * Keeps the skills of a role in step with its job and level, and raises them for practice points.
 * Both ways end in teach, which stores a level and tells the client of it together with the points
 * practised so far. onLevelChange brings new skills at level 1, while practise spends points that
 * untilNextLevel has worked out. The points of an unfinished level stay in Skills::practice until
 * the skill rises.
 */
#include "sandbox/combat/skill_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "messages/SkillUpgrade.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"
#include "tables/vipfuncDB.h"

namespace sandbox {

static std::array<int32_t, 9> skillsOf(const jobskilldefDB& job)
{
    return {job._attack1, job._attack2, job._attack3, job._skill1, job._skill2,
            job._skill3,  job._skill4,  job._skill5,  job._jump};
}

Ref<skilldefDB> Skills::rowOf(int32_t skill, int32_t level)
{
    // Skill 12 at level 3 has the row 1203, so levels must stay below 100 to keep out of the next
    // skill's rows.
    return JsonDB::skilldefDBDict.get(skill * 100 + level);
}

Ref<skilldefDB> Skills::learnt(int32_t skill) const
{
    return levels.contains(skill) ? rowOf(skill, levels.at(skill)) : nullptr;
}

void SkillServer::onOpen()
{
    answer("SkillUpgrade", 100, &SkillServer::practiseOne);
    answer("SkillUpgrade", 200, &SkillServer::practiseAll);
}

void SkillServer::onEnter(Session& session)
{
    // teach assigns to a key that exists, which leaves this iteration valid. It is called here for
    // its message to the client.
    for (const auto& [skill, level] : session.role->state<Skills>().levels)
        teach(session, skill, level);
    onLevelChange(session);
}

void SkillServer::onLevelChange(Session& session)
{
    const Role& role = *session.role;
    const Ref<jobskilldefDB> job = JsonDB::jobskilldefDBDict.get(role.job);
    if (!job)
        return;
    // The row of level 1 names the role level that the skill asks for. Learnt skills must be left
    // out, since teach would set them back to level 1.
    for (const int32_t skill : skillsOf(*job))
        if (const Ref<skilldefDB> row = Skills::rowOf(skill);
            row && row->_t_upgrade_limit <= role.level && !role.state<Skills>().learnt(skill))
            teach(session, skill, 1);
}

void SkillServer::teach(Session& session, int32_t skill, int32_t level)
{
    Skills& skills = session.role->state<Skills>();
    skills.levels[skill] = level;
    // For a new skill this lookup adds an entry of 0 points.
    session.reply(Id::cNotifySkillChange, skill, level, skills.practice[skill]);
}

void SkillServer::practiseOne(Session& session, const Text& skill)
{
    const auto answer = make<SkillUpgrade::Skillupgrade>();
    answer->leastid = BQUtil::ParseInt(skill);
    answer->windowparam.add(answer->leastid);
    if (!practise(session, answer->leastid))
        return session.refuse("等级或灵力不足，无法修炼");
    session.replyToWindow(23, 1, answer);
}

void SkillServer::practiseAll(Session& session, const Text& skills)
{
    const auto answer = make<SkillUpgrade::Skillupgrade>();
    // Skills are served in the order of the list, so the first ones may use up the points. The
    // answer names those that rose or took points.
    for (const int32_t skill : TableText::numbers(skills, ';'))
        if (practise(session, skill))
            answer->windowparam.add(skill);
    if (answer->windowparam.empty())
        return session.refuse("等级或灵力不足，无法修炼");
    session.replyToWindow(23, 2, answer);
}

bool SkillServer::hasWork(const Role& role)
{
    const Ref<jobskilldefDB> job = JsonDB::jobskilldefDBDict.get(role.job);
    const int64_t points = role.state<Belongings>().count(practicePoints);
    // The points must cover the whole lack here, while practise also accepts a part of it.
    return job && std::ranges::any_of(skillsOf(*job), [&](int32_t skill) {
               const std::optional<int64_t> lack = untilNextLevel(role, skill);
               return lack && *lack <= points;
           });
}

// Returns the practice points that the skill still needs for its next level, or none if it can't
// rise now.
std::optional<int64_t> SkillServer::untilNextLevel(const Role& role, int32_t skill)
{
    const Skills& skills = role.state<Skills>();
    const Ref<skilldefDB> row = skills.learnt(skill);
    if (!row || !Skills::rowOf(skill, row->_t_grade + 1) || role.level < row->_t_upgrade_limit)
        return {};
    const Ref<vipfuncDB> vip = JsonDB::vipfuncDBDict.get(role.state<Character>().vipLevel);
    // Adding 99 rounds the cost up: 15 points less 10 percent are 13.5, and become 14.
    const int32_t cost = (row->_t_upgrade_cost * (100 - (vip ? vip->_skillrem : 0)) + 99) / 100;
    const auto practice = skills.practice.find(skill);
    const int32_t practised = practice == skills.practice.end() ? 0 : practice->second;
    // A new VIP rank may lower the cost below what he has practised.
    return std::max(cost - practised, 0);
}

bool SkillServer::practise(Session& session, int32_t skill)
{
    const Role& role = *session.role;
    const std::optional<int64_t> lack = untilNextLevel(role, skill);
    if (!lack)
        return false;
    const int64_t spent = std::min(*lack, role.state<Belongings>().count(practicePoints));
    // A lack of 0 skips the payment, and the skill rises for free.
    if (*lack > 0 && (spent == 0 || !take(session, practicePoints, spent)))
        return false;
    // With 20 points against a lack of 30, the skill keeps its level and its practice grows by 20.
    // With 30 or more, 30 are spent, the level rises and practice starts again at 0.
    const bool rises = spent == *lack;
    int32_t& practice = role.state<Skills>().practice[skill];
    practice = rises ? 0 : practice + int32_t(spent);
    teach(session, skill, role.state<Skills>().levels.at(skill) + rises);
    return true;
}

}
