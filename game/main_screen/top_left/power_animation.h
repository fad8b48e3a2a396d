#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "ui/kit/effect_slot.h"

// The banner on which the fight power rolls from its old value to the new one.
class PowerAnimation : public Component, public Listener {
public:
    void OnUpdateCheckComplete();
    void PreLoadEffect();

    void PlayPowerUpAnimation(const Value& change);  // a map with "oldAllce" and "newAllce"
    void StartPlay();
    void ReSetAll();
    Routine UpAnim(int64_t speed);  // the speed is in points a second
    Routine DownAnim(int64_t speed);
    Routine AlphaDown();
    void SetTextPos();
    void Reset();

    Ref<Panel> mMyPanel;
    Ref<Label> Label1, Label2;  // the power, and its change
    Ref<Sprite> mArrow;
    Ref<Node> effectParent;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void findPlace();
    Routine roll(double speed);

    double mOldAllce = 0, mNewAllce = 0;  // mOldAllce is the value that is shown
    int64_t mDifference = 0;
    EffectSlot mEffect1{this};
    RoutineSlot show{this};
};
