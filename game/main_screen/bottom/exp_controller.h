#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

// The lower edge of the main screen: experience, the clock, the battery and the line's delay.
class ExpController : public Component, public Listener {
public:
    void CheckSceneUIType();
    void Process_CHARACTER_LOAD();
    void UpdateBattery(float battery);
    Text getTimeString() const;

    // The bar of experience only grows, by one percent a frame. To reach a lower value it fills up
    // first, and starts again from 0.
    void UpdateExperience();
    void AutoGoTarget(float target);
    void ChangeExpPer(int32_t percent);

    Ref<Node> expTransform;
    Ref<Node> hideParent;  // all but the bar of experience; hidden on a PC
    Ref<Slider> expSlider, batteryBar;
    Ref<Label> labelPing, LocalTime;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onFrame() override;

private:
    Routine grow();
    Routine watchBattery();
    void spanScreen();
    void showClockAndDelay();

    bool isOnPc = false;
    float timeTick = 0;
    int32_t nowExp = 0, targetInt = 0;  // percent
    RoutineSlot growing{this}, updateBatteryTasklet{this};
};
