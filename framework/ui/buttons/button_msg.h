#pragma once

#include "ui/buttons/button_call.h"

// Calls a method of another node when its own node is clicked or pressed.
class ButtonMsg : public Component, public ButtonCall {
public:
    void onClick();
    void onPress(bool down);
    void OpenChatPanel();  // the same call, for other controls

private:
    float clickTime = 0;  // of the last click that counted
};
