/*
 * Passes the taps, the start and the end of a settings page on to the callbacks that its logic has
 * bound, and holds the steps for going back to the characters or the login.
 */
#include "settings/pages/settings_page.h"

#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/game_panel_controller.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

void SettingsPageData::onStart()
{
    LogicStart();
}

void SettingsPageData::onDestroy()
{
    LogicOnDestroy();
}

void SettingsPageData::OnReturnCharacter()
{
    LogicOnReturnCharacter();
}

void SettingsPageData::OnSwitchAccount()
{
    LogicOnSwitchAccount();
}

void SettingsPageData::OnReset()
{
    // A tap on reset asks for the defaults; false is for logic that wants the stored values back.
    LogicOnReset(true);
}

void TickPageData::TickClick(const Ref<Node>& box)
{
    Global::PlayTabSound();
    OnCheck(box->name());
}

void TickPageData::OnCheck(const Text& name)
{
    LogicOnCheck(name);
}

void toggleTick(const Ref<Node>& tick)
{
    tick->setActive(!tick->active());
}

void returnToCharacters()
{
    MsgDispatch::SendMsg(LocalMsgType::BACKSELECTCHAR, {}, true);
    DisplayMap::mIsAutoLogin = false;
}

void switchAccount()
{
    LoggerHelper::Debug(fmt::format("!!! LogicOnSwitchAccount{}", Clock::gameTime()));
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, true, true);
    // Switched off before the last message, so that whoever hears it finds automatic login off.
    DisplayMap::mIsAutoLogin = false;
    MsgDispatch::SendMsg("Recieve_SwitchAccount", true, true);
}

void forgetChats()
{
    // Emptied before the message, so that listeners find no old lines. The game panel's controller
    // must exist by now.
    Global::uiMsgReceive->_GamePanelController->mLabaDataTb = {};
    MsgDispatch::SendMsg("ChangeAccountHide_ChatHorn");
    Global::DeleteSocialMessage();
}
