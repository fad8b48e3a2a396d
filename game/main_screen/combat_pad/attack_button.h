#pragma once

#include "engine/names.h"

class RotaryButton;
class RotaryContrillers;

// Takes the taps for a skill's button, and clicks it again and again while it is held.
class AttactButton : public Component {
public:
    void onClick();
    void onPress(bool isDown);
    void Tab_Click(int32_t type);  // chooses the next target of this kind

    Ref<RotaryButton> rotaryButton;
    Ref<RotaryContrillers> rotaryContrillers;
    bool isDesIcon = false;  // letting go takes the skill off the button
    float mCDTime = 10;

protected:
    void onFrame() override;
    void onDisable() override;

private:
    void repeatWhileHeld();
    void sweep();

    bool DownMode = false;
    float time = 0;  // seconds since the last click
};
