/*
 * Fills the login's input fields from saved settings and takes over what the player types. Name
 * and address are kept in the settings, so that the next login can show them again. While a
 * hand-over is pending, the saved name and the last server are left untouched.
 */
#include "boot/login/login_controller.h"
#include "boot/login/new_login_logic.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/widgets/controls.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

// In a demo build the player writes his name, the channel and the server's address himself.
namespace LogicLibrary {

void NewLoginLogic::showDemoInputs()
{
    const Text channel = GameSdkManager::_instance()->GetChannel();
    Data->mServerInput->setValue(channel);
    Data->mServerInput->setDefaultText(channel);

    // Without a saved name the player gets one with four digits, such as "Random_4821".
    const Text name =
        Settings::getText("login_name", fmt::format("Random_{}", Random::between(1000, 9999)));
    Data->IDInput->setValue(name);
    if (!LoginController::isHandOverPending()) {
        DisplayMap::mLoginName = name;
        Settings::set("login_name", name);
    }

    Global::serverIP = Settings::getText("savedip");
    Data->mIPInput->setValue(Global::serverIP);
    Data->mIPInput->setDefaultText(Global::GetTip("N_L_L_10830"));
}

void NewLoginLogic::IPInput()
{
    // A valid address is used at once and saved for showDemoInputs.
    if (const Text typed = Data->mIPInput->value(); IsCorrectIP(typed)) {
        Global::serverIP = typed;
        return Settings::set("savedip", typed);
    }
    Settings::remove("savedip");
    // An invalid entry also drops the saved address. The chosen server's address takes its place,
    // or the hint if there is none.
    if (!mServerData || mServerData->ip.empty())
        return Data->mIPInput->setValue(Global::GetTip("N_L_L_10830"));
    Global::serverIP = mServerData->ip;
    Data->mIPInput->setValue(mServerData->ip);
}

bool NewLoginLogic::IsCorrectIP(const Text& text)
{
    return GameHttpManager::IsIpValid(text);
}

void NewLoginLogic::ServerInput()
{
    // The former server's address must not remain while the information for the new entry is
    // requested.
    Global::serverIP.clear();
    if (!LoginController::isHandOverPending())
        Settings::remove("lastserver_id");
    TryGetServerInfo();
}

}
