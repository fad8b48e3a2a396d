/*
 * Leads the hero from one treasure map to the next. A request asks the server for a dig, and a
 * given place is turned into an automatic walk. The place is left in DigDic, from which the
 * digging panel later takes its id. The prizes that come back are passed on to that panel as a
 * local message.
 */
#include "activities/treasure_map/treasure_map_panel_logic.h"

#include "actors/hero/player3d_main.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "messages/DigSystem.h"
#include "tasks/xml_data_parse.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

void TreasureMapPanelLogic::DigNextTreasureMap(bool needTip)
{
    // Without needTip the bag is not checked here and the request goes out at once. Otherwise the
    // hero must have at least one map.
    if (!needTip || CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(TreasureMapId, 1, false, true))
        Global::SendLuaMsg("DigSystem", 101);
}

// Sends the hero to a treasure. DigDic is set last, because CrossAutoFindRoad clears it.
void TreasureMapPanelLogic::StartGoToTreasureMap(const Ref<DigSystem::DigInfo>& place)
{
    constexpr int32_t walks = 1;
    // Nothing is touched without a hero or a named map, so his present orders stay in force.
    if (!DisplayMap::mTarget || !place->strMapSpecified())
        return;
    DisplayMap::mTarget->dropOrders();
    if (BqWindowMgr::Instance)
        BqWindowMgr::Instance->Close();
    DisplayMap::mLastFindMap = place->strMap;
    DisplayMap::mLastFindMapX = place->nPosX;
    DisplayMap::mLastFindMapY = place->nPosY;
    // The goal is a point on the map and not a character, so the name and id of an earlier target
    // are cleared.
    DisplayMap::setMLastFindTargetName("");
    DisplayMap::mLastFindTargetID = 0;
    DisplayMap::mWalk = walks;
    DisplayMap::CrossAutoFindRoad(place->strMap, place->nPosX, place->nPosY, "", walks, false);
    DisplayMap::DigDic = ValueMap{{"map", Text(place->strMap)},
                                  {"x", int32_t(place->nPosX)},
                                  {"y", int32_t(place->nPosY)},
                                  {"id", int32_t(place->nTargetid)}};
}

void TreasureMapPanelLogic::UpdateAwardInfo(
    const Ref<DigSystem::Msg_S2C_DigSystem_Notify_Lottery>& prizes)
{
    MsgDispatch::SendMsg(TreasureMapPanelData_UpdateAwardInfo, prizes);
}

}

void XmlDataParse::Link_treasuremap(const ParsedLink&)
{
    // The link's own content is not used. A click checks for a map first, unlike the panel's
    // automatic next step.
    ModelManager::Get<LogicLibrary::TreasureMapPanelLogic>()->DigNextTreasureMap(true);
}
