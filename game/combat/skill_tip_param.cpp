/*
 * Gives a new tip its two default texts, which callers may overwrite.
 */
#include "combat/skill_tip_param.h"

#include "core/global.h"

SkillTipParam::SkillTipParam()
    : fontText(Global::GetTip("W_S_T_D_11571")), titleText(Global::GetTip("W_S_T_D_11567"))
{
}
