#include "dungeons/experience/experience_panel_logic.h"

#include "core/global.h"
#include "messages/StoryCopy.h"

using LogicLibrary::ExperiencePanelLogic;

void ExperiencePanelLogic::EnterOldCopy(int32_t type, int32_t id)
{
    if (type != storyCopy)
        return;
    const auto request = make<StoryCopy::Msg_C2S_EnterCopy>();
    request->copyId = id;
    Global::SendLuaMsg("story_copy", 102, request);
    MsgDispatch::SendMsg("ClickJuQingTiaoZhan", {}, true);
}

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
