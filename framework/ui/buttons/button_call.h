#pragma once

#include "engine/names.h"

// Which method of another node's components a button calls, and when.
struct ButtonCall {
    enum Trigger { OnClick, OnPressUp, OnPressDown };

    Ref<Node> target;
    Text functionName;
    Text Msg;  // the method's argument; empty: none
    Trigger trigger = OnClick;

    bool isOnPress(bool down) const { return trigger == (down ? OnPressDown : OnPressUp); }
    void send() const;
};
