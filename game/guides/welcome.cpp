/*
 * Decides, from a configured mode, whether to greet the player: mode "2" asks the server, mode "1"
 * decides here, and other values do nothing.
 */
#include "core/global.h"
#include "guides/new_player_tips_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

void DisplayGround::ShowNewPlayerTipsPanel()
{
    const Text way = Global::GetGlobalConfig("SHOW_NEWPLAYERTIPS_TYPE");
    if (way == "2")  // the server decides whether to greet the player
        Global::SendLuaMsg("misc", 108);
    if (way != "1")
        return;
    const bool isShown = UIManager::IsPanelDisplay(NewPlayerTipsData::panelName);
    // The exchange must stay on the left of ||, so that the first-entry flag is cleared even while
    // the greeting is shown.
    const bool greets = std::exchange(DisplayMap::mIsFirstInGame, false) || isShown;
    Global::uiMsgReceive->showMainScreen(!greets);
    if (greets && !isShown)
        UIManager::Open(NewPlayerTipsData::panelName);
}
