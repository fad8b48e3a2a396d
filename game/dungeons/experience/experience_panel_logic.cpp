#include "dungeons/experience/experience_panel_logic.h"

#include "core/global.h"
#include "messages/StoryCopy.h"
#include "messages/copy.h"
#include "net/inter_client.h"

using LogicLibrary::ExperiencePanelLogic;

void ExperiencePanelLogic::EnterCopy(int32_t typeId, int32_t layer)
{
    const auto request = make<copy::C_S_Enter_Copy>();
    request->nCopyTypeID = typeId;
    request->nLayer = layer;
    Global::SendLuaMsg("copy", 101, request);
}

void ExperiencePanelLogic::EnterOldCopy(int32_t type, int32_t id)
{
    if (type == teamCopy)
        Global::mInterClient->LuaMsg("zdfb", 400, std::to_string(id));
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

bool ExperiencePanelLogic::FailNeedAgain(int32_t typeId)
{
    return (typeId >= 100 && typeId <= 102) || CheckIsSelfBoss(typeId);
}

bool ExperiencePanelLogic::SuccessNeedNext(int32_t typeId)
{
    return FailNeedAgain(typeId);
}

int32_t ExperiencePanelLogic::AccountNeedSpecial(int32_t typeId)
{
    constexpr int32_t experienceDungeon = 103;
    return typeId == experienceDungeon;
}
