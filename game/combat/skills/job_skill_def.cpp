/*
 * Wraps a job's table row and parses its two auto-combat lists once, on construction, so that
 * users read numbers instead of splitting text.
 */
#include "combat/skills/job_skill_def.h"

#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "tables/jobskilldefDB.h"

JobSkillDef::JobSkillDef(const Ref<jobskilldefDB>& row)
    : DB(row),
      fightlist_near(ParseFightList(row->_fightlist_near)),
      fightlist_far(ParseFightList(row->_fightlist_far))
{
}

List<int32_t> JobSkillDef::ParseFightList(const Text& str)
{
    List<int32_t> skills;
    // Order and duplicates are kept: "103|104|103" gives 103, 104, 103.
    for (const Text& part : StringHelper::SplitString(str, '|'))
        skills.add(BQUtil::ParseInt(part));
    return skills;
}
