#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/scene/node.h"

// Lets scripts slide the shop and the battery out of the upper right corner, and back.
class LittleMapAnimation : public Component {
public:
    using MoveCompleted = Callback<>;
    static constexpr int32_t RightOutScreen = 0, RightTopIdle = 1, Reset = 2;

    static void SendMsg(int32_t msgtype,
                        const MoveCompleted& completed);  // called after sliding out

    void MoveOutScreen(const MoveCompleted& completed);
    void MoveIntoScreen();
    void ResetPosition();

    Ref<Node> shop, battery;

protected:
    void onEnable() override;
    void onDisable() override;

private:
    void slide(float from, float to);  // from and to: how far to the right of their places
    Routine MoveOutScreenDelay(float delaySec, MoveCompleted completed);
    Routine AfterOut(MoveCompleted completed);
    Routine AfterIn();

    static inline Ref<LittleMapAnimation> instance;

    bool start_moveout = false, start_movein = false;
};
