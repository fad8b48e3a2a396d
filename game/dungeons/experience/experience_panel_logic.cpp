#include "dungeons/experience/experience_panel_logic.h"

using LogicLibrary::ExperiencePanelLogic;

bool ExperiencePanelLogic::CheckIsAwake(int32_t typeId)
{
    return typeId == 351;
}

bool ExperiencePanelLogic::CheckIsSelfBoss(int32_t typeId)
{
    return typeId >= 113 && typeId <= 143;
}

bool ExperiencePanelLogic::CheckIsNormalExperience(int32_t typeId)
{
    return (typeId >= 100 && typeId <= 102) || typeId == 1000 || typeId == 1003 ||
           CheckIsSelfBoss(typeId);
}
