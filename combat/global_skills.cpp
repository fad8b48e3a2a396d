#include "core/global.h"

bool Global::IsGodsSystemAttackSkill(int32_t skill_id)
{
    return skill_id >= 6200 && skill_id <= 6999;
}

bool Global::IsGodsSystemActiveSkill(int32_t skill_id)
{
    return skill_id >= 7000 && skill_id <= 7999;
}
