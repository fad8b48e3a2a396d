#pragma once

#include "ui/buttons/button_call.h"

// Calls a method of another node when its own node is clicked or pressed.
class ButtonMsg : public Component, public ButtonCall {
public:
    void onClick();
    void onPress(bool down);
    void OpenChatPanel();  // makes the same call, whatever the trigger is

private:
    float clickTime = 0;  // the time of the last click that counted
};
