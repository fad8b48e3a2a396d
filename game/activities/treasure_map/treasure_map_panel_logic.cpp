#include "activities/treasure_map/treasure_map_panel_logic.h"

#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "net/inter_client.h"

void LogicLibrary::TreasureMapPanelLogic::DigNextTreasureMap(bool needTip)
{
    constexpr int32_t treasureMap = 1456;
    if (!needTip || CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(treasureMap, 1, true, false))
        Global::SendLuaMsg("DigSystem", 101);
}
