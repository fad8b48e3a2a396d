#pragma once

#include "engine/names.h"

// Whether auto-combat follows a route through the present dungeon, and where it is on it.
class FubenNavigate : public Object {
public:
    void NeedNavigate();
    void NoNavigate();

    bool isInFuben = false, movingToDes = false;
    int32_t navigateIndex = 0;
};

// The switch of auto-combat.
class HookController : public Component {
public:
    void Hook(std::optional<bool> wanted = {});  // without a wish it toggles
    void SetWait();                              // on a map whose fight begins with a count-down
    void ReSetHookButton();

    static Ref<HookController> instance;
    static Ref<FubenNavigate> fubenNavigate;
    bool mIsHooking = false, isWaitingCountDown = false;

protected:
    void onCreate() override;
};
