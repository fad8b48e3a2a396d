/*
 * Feeds the strip at the lower edge from two kinds of sources. Experience arrives by event and
 * moves the bar through targetInt, toward which grow() steps nowExp. The clock and delay are
 * refreshed by a one-second tick, and the battery by a routine of its own; both are left out on a
 * PC. Routines start only while the node is active, so onEnable repeats the updates.
 */
#include "main_screen/bottom/exp_controller.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "main_screen/root/main_panel.h"
#include "net/answer_time.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

void ExpController::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyExpChange, &ExpController::UpdateExperience);
    listen(InterMsg::InterProtocol::cNotifyCharacterLoad, &ExpController::Process_CHARACTER_LOAD);
    listen(LocalMsgType::CHANGE_UI_SIZE, &ExpController::spanScreen);
    // isOnPc must be known before onEnable, which decides by it whether to watch the battery.
    CheckSceneUIType();
}

void ExpController::CheckSceneUIType()
{
    isOnPc = MainPanel::hasPcLayout();
    hideParent->setActive(!isOnPc);
}

// Catches up with what happened while this part was hidden.
void ExpController::onEnable()
{
    Process_CHARACTER_LOAD();
    UpdateExperience();
    showClockAndDelay();
}

void ExpController::onStart()
{
    spanScreen();
}

void ExpController::spanScreen()
{
    Global::ComputeAndSetUIScale(expTransform, false, 1280, 720);
}

void ExpController::onFrame()
{
    timeTick += Clock::frameTime();
    if (timeTick < 1 || isOnPc)
        return;
    // Subtracting keeps the remainder, so the tick doesn't drift: 0.98 plus a frame of 0.05 leaves
    // 0.03.
    timeTick -= 1;
    showClockAndDelay();
}

void ExpController::showClockAndDelay()
{
    LocalTime->setText(getTimeString());
    // The delay is held in seconds: 0.0456 is shown as "46ms".
    labelPing->setText(fmt::format("{:.0f}ms", AnswerTime::ofLastPing() * 1000));
}

Text ExpController::getTimeString() const
{
    const engine::LocalTime now = Clock::local();
    return TimeFormatHelper::TimeToDisplay(now.hour, now.minute, 0, true, true, false);
}

void ExpController::Process_CHARACTER_LOAD()
{
    // The old watch ends first, so repeated loads don't leave several running. A new one reads the
    // battery at once, then every 120 seconds.
    updateBatteryTasklet.stop();
    if (!isOnPc && node()->activeInTree())
        updateBatteryTasklet.start(watchBattery());
}

Routine ExpController::watchBattery()
{
    for (;;) {
        UpdateBattery(GameSdkManager::_instance()->getBatteryPercent());
        co_await seconds(120);
    }
}

void ExpController::UpdateBattery(float battery)
{
    batteryBar->setValue(battery);
}

void ExpController::UpdateExperience()
{
    // Without a hero, or with 0 as the next goal, the bar stays as it is; this also avoids a
    // division by zero.
    if (const auto hero = world::self(); hero && hero->mExperienceNext != 0)
        AutoGoTarget(float(hero->mExperience) / float(hero->mExperienceNext));
}

void ExpController::AutoGoTarget(float target)
{
    // Clamped because nowExp only takes values from 0 to 100, and grow() would never meet a target
    // of 130.
    targetInt = std::clamp(toInt(target * 100), 0, 100);
    if (nowExp == targetInt)
        ChangeExpPer(nowExp);
    else if (!growing.running() && node()->activeInTree())
        growing.start(grow());
}

Routine ExpController::grow()
{
    while (nowExp != targetInt) {
        // From 98 to a target of 2 the bar shows 99, 100, 0, 1, 2.
        nowExp = nowExp < 100 ? nowExp + 1 : 0;
        ChangeExpPer(nowExp);
        co_await nextFrame();
    }
}

void ExpController::ChangeExpPer(int32_t percent)
{
    expSlider->setValue(float(percent) / 100);
}
