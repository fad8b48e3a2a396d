/*
 * Sends a configured call to a target on a click, a press or a direct request.
 */
#include "ui/buttons/button_msg.h"

#include "core/timers.h"

void ButtonCall::send() const
{
    target->send(functionName, Msg.empty() ? Value() : Value(Msg));
}

void ButtonMsg::onClick()
{
    constexpr float doubleClick = 0.3f;  // seconds
    const float now = RealTime::time();
    // A dropped click leaves clickTime alone: of clicks at 10.0, 10.2 and 10.4, the last is sent.
    if (trigger != OnClick || (clickTime > 0 && now - clickTime <= doubleClick))
        return;
    clickTime = now;
    send();
}

void ButtonMsg::onPress(bool down)
{
    if (isOnPress(down))
        send();
}

void ButtonMsg::OpenChatPanel()
{
    send();
}
