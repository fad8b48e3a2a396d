/*
 * Runs the greeting from opening to closing. It hides the main screen, plays a sound and waits
 * autoCloseTime seconds; a tap or the end of that wait starts a fade, which closes the panel once
 * it is invisible. QUITNEWPLAYERTIPS goes out on destruction, whichever way the panel was closed.
 */
#include "guides/new_player_tips_data.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/panels/ui_manager.h"

void NewPlayerTipsData::onCreate()
{
    Global::uiMsgReceive->showMainScreen(false);
}

void NewPlayerTipsData::onStart()
{
    startRoutine(WaitForCloseUI());
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "welcome", true);
}

void NewPlayerTipsData::onDestroy()
{
    MsgDispatch::SendMsg(LocalMsgType::QUITNEWPLAYERTIPS);
}

Routine NewPlayerTipsData::WaitForCloseUI()
{
    co_await seconds(autoCloseTime);
    PlayGradientAlpha();
}

void NewPlayerTipsData::MaskClick()
{
    PlayGradientAlpha();
}

void NewPlayerTipsData::BeginClick()
{
    PlayGradientAlpha();
}

void NewPlayerTipsData::CloseClick()
{
    PlayGradientAlpha();
}

// Each tap starts one more fade, so that the greeting disappears sooner for an impatient player.
void NewPlayerTipsData::PlayGradientAlpha()
{
    startRoutine(ChangeAlpha());
}

Routine NewPlayerTipsData::ChangeAlpha()
{
    // Subtracting the frame time keeps the speed independent of the frame rate. Fades that run
    // together all lower the same alpha, so two of them take half as long.
    while (mPanel->alpha() > 0) {
        mPanel->setAlpha(mPanel->alpha() - Clock::frameTime());
        co_await nextFrame();
    }
    Close();
}

void NewPlayerTipsData::Close()
{
    UIManager::Close(panelName);
}
