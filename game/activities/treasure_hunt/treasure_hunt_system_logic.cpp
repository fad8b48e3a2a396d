#include "activities/treasure_hunt/treasure_hunt_system_logic.h"

#include "core/global.h"
#include "messages/EquipTreasureHunt.h"
#include "messages/Misc.h"

namespace LogicLibrary {

static constexpr const char* ProtoName = "EquipTreasureHunt";
static constexpr const char* ProtoNameWarehourse = "misc";

void TreasureHuntSystemLogic::Send_OpenInfo(int32_t nTreasureHuntType)
{
    const auto request = make<EquipTreasureHunt::C_S_GetPanel>();
    request->nTreasureHuntType = nTreasureHuntType;
    Global::SendLuaMsg(ProtoName, 100, request);
}

bool TreasureHuntSystemLogic::Send_TreasureHunt(int32_t nTreasureHuntType, int32_t nType)
{
    if (!hunting.ask())
        return false;
    const auto request = make<EquipTreasureHunt::C_S_TreasureHunt>();
    request->nType = nType;
    request->nAutoBuy = AutoType;
    request->nTreasureHuntType = nTreasureHuntType;
    Global::SendLuaMsg(ProtoName, 200, request);
    return true;
}

void TreasureHuntSystemLogic::Send_pickItem(int32_t nPosFlag, int32_t nPos)
{
    const auto request = make<Misc::c_s_pickItem>();
    request->nPosFlag = nPosFlag;
    request->nPos = nPos;
    Global::SendLuaMsg(ProtoNameWarehourse, 118, request);
}

void TreasureHuntSystemLogic::Send_pickAllItem(int32_t nPosFlag)
{
    const auto request = make<Misc::c_s_pickAllItem>();
    request->nPosFlag = nPosFlag;
    Global::SendLuaMsg(ProtoNameWarehourse, 119, request);
}

void TreasureHuntSystemLogic::Result_OpenInfo(
    const Ref<EquipTreasureHunt::S_C_OpenEquipTreasureHuntPanel>& state)
{
    MsgDispatch::SendMsg("TreasureHunt_OpenInfo", state);
}

void TreasureHuntSystemLogic::Result_TreasureHunt(
    const Ref<EquipTreasureHunt::S_C_TreasureHunt>& result)
{
    hunting.answered();
    MsgDispatch::SendMsg("TreasureHunt_Find", result);
}

void TreasureHuntSystemLogic::Result_TreasureHuntBagIsFull(
    const Ref<EquipTreasureHunt::S_C_TreasureHuntBagIsFull>& full)
{
    hunting.answered();
    MsgDispatch::SendMsg("TreasureHunt_Full", full);
}

}
