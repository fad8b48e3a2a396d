/*
 * Sends both soul skill replies on unchanged through MsgDispatch, each under the name its
 * listeners use; nothing is kept here.
 */
#include "growth/pets/bonds/slave_skill_logic.h"

#include "messages/SlaveSoulSkill.h"

namespace LogicLibrary {

void SlaveSkillLogic::ResSoulSkillPanelFun(const Ref<SlaveSoulSkill::S_C_SoulSkillPanel>& skills)
{
    MsgDispatch::SendMsg(ResSoulSkillPanel, skills);
}

void SlaveSkillLogic::ResSoulSkillUpLevelResultFun(
    const Ref<SlaveSoulSkill::S_C_SoulSkillUpLevelResult>& raised)
{
    MsgDispatch::SendMsg(ResSoulSkillUpLevelResult, raised);
}

}
