#include "combat/skills/job_skill_def.h"

#include "config/table_text.h"
#include "tables/jobskilldefDB.h"

JobSkillDef::JobSkillDef(const Ref<jobskilldefDB>& row)
    : DB(row),
      fightlist_near(TableText::numbers(row->_fightlist_near)),
      fightlist_far(TableText::numbers(row->_fightlist_far))
{
}
