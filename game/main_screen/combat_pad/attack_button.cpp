/*
 * Feeds taps on a skill button to its RotaryButton. A tap clicks once, a held press clicks again
 * every repeatSeconds, and each frame advances the cooldown, whose progress lies in the
 * RotaryButton while its length lies here.
 */
#include "main_screen/combat_pad/attack_button.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "main_screen/combat_pad/rotary_button.h"

void AttactButton::onClick()
{
    rotaryButton->ClickHander();
}

void AttactButton::onPress(bool isDown)
{
    DownMode = isDown;
    time = 0;
    // Clearing the flag along with the test takes the skill off just once.
    if (!isDown && std::exchange(isDesIcon, false))
        rotaryButton->SetButton(0, 0, 0, 0, -1, true);
}

void AttactButton::Tab_Click(int32_t type)
{
    Global::PlayTabSound();
    MsgDispatch::SendMsg(LocalMsgType::TAB_TARGET, type);
}

void AttactButton::onFrame()
{
    if (DownMode)
        repeatWhileHeld();
    if (rotaryButton->mCDBegin)
        sweep();
}

void AttactButton::onDisable()
{
    // Keeps a hold from going on when the button is enabled again.
    DownMode = false;
}

void AttactButton::repeatWhileHeld()
{
    time += Clock::unscaledFrameTime();
    if (time + Clock::tolerance < RotaryButton::repeatSeconds)
        return;
    time = 0;
    rotaryButton->ClickHander();
}

void AttactButton::sweep()
{
    rotaryButton->mCurCDTime += Clock::unscaledFrameTime();
    const bool over = rotaryButton->mCurCDTime >= mCDTime;
    rotaryButton->SetCDFillAMount(over ? 0 : rotaryButton->mCurCDTime / mCDTime, false);
    rotaryButton->mCDBegin = !over;
}
