#include "sandbox/combat/skill_server.h"

#include "config/json_db.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"

namespace sandbox {

Ref<skilldefDB> Skills::rowOf(int32_t skill, int32_t level)
{
    return JsonDB::skilldefDBDict.get(skill * 100 + level);
}

Ref<skilldefDB> Skills::learnt(int32_t skill) const
{
    return levels.contains(skill) ? rowOf(skill, levels.at(skill)) : nullptr;
}

void SkillServer::onEnter(Session& session)
{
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
    for (const int32_t skill : {job->_attack1, job->_attack2, job->_attack3, job->_skill1,
                                job->_skill2, job->_skill3, job->_skill4, job->_jump})
        if (const Ref<skilldefDB> row = Skills::rowOf(skill);
            row && row->_t_upgrade_limit <= role.level && !role.state<Skills>().learnt(skill))
            teach(session, skill, 1);
}

void SkillServer::teach(Session& session, int32_t skill, int32_t level)
{
    constexpr int32_t practice = 0;
    session.role->state<Skills>().levels[skill] = level;
    session.reply(Id::cNotifySkillChange, skill, level, practice);
}

}
