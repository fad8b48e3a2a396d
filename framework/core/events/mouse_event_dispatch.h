/*
 * Declares a component that checks the mouse on each frame, and the codes that its events carry.
 */
#pragma once

#include "engine/names.h"

// Posts the mouse's buttons as Mouse_Click events.
class MouseEventDispatch : public Component {
public:
    // The tens give the button and the units the state: 21 is the right button going up.
    static constexpr int32_t TYPE_LEFT_DOWN = 10, TYPE_LEFT_UP = 11, TYPE_LEFT_PRESS = 12;
    static constexpr int32_t TYPE_RIGHT_DOWN = 20, TYPE_RIGHT_UP = 21, TYPE_RIGHT_PRESS = 22;
    static constexpr int32_t TYPE_MIDDLE_DOWN = 30, TYPE_MIDDLE_UP = 31, TYPE_MIDDLE_PRESS = 32;

protected:
    void onFrame() override;

private:
    void InspectLeftKey();
    void InspectRightKey();
    void InspectMiddleKey();
    void inspect(int button, int32_t down, int32_t up, int32_t press);
    void SendMouseButtonEvent(int32_t type);
};
