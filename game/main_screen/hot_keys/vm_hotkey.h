#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

class hotKeyParam;

// Turns keys and gamepad into the commands that the touch controls give.
class VMHotkey : public Component, public Listener {
public:
    static constexpr int32_t noDirection = -1;

    void ChangeState(bool isOpen);
    int32_t GetDirection();
    void OpenPanel(const Text& panelname, int32_t uid);  // or closes it, if it is open

    static Ref<hotKeyParam> mHotKey;  // the player's bindings
    bool OpenHotkey = false;
    float AxisInputX = 0, AxisInputY = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    void handleMovement();
    // These two tell whether one of their keys was pressed.
    bool handleActions();
    bool handleSwitches();
    void handlePanels();
};
