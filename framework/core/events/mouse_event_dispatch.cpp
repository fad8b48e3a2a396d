/*
 * Asks the input about three mouse buttons on each frame and posts a Mouse_Click event for each
 * state it finds, with a code for button and state as the parameter.
 */
#include "core/events/mouse_event_dispatch.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/platform/input.h"

void MouseEventDispatch::onFrame()
{
    InspectLeftKey();
    InspectRightKey();
    InspectMiddleKey();
}

void MouseEventDispatch::InspectLeftKey()
{
    inspect(0, TYPE_LEFT_DOWN, TYPE_LEFT_UP, TYPE_LEFT_PRESS);
}

void MouseEventDispatch::InspectRightKey()
{
    inspect(1, TYPE_RIGHT_DOWN, TYPE_RIGHT_UP, TYPE_RIGHT_PRESS);
}

void MouseEventDispatch::InspectMiddleKey()
{
    inspect(2, TYPE_MIDDLE_DOWN, TYPE_MIDDLE_UP, TYPE_MIDDLE_PRESS);
}

void MouseEventDispatch::inspect(int button, int32_t down, int32_t up, int32_t press)
{
    // The checks don't exclude each other: one frame can post several codes for a button, in the
    // order down, up, press.
    if (Input::buttonDown(button))
        SendMouseButtonEvent(down);
    if (Input::buttonUp(button))
        SendMouseButtonEvent(up);
    if (Input::buttonHeld(button))
        SendMouseButtonEvent(press);
}

void MouseEventDispatch::SendMouseButtonEvent(int32_t type)
{
    MsgDispatch::SendMsg(LocalMsgType::Mouse_Click, type);
}
