#pragma once

#include "core/events/event_bus.h"

// Takes a part of the main screen out of sight during a talk.
class NpcTalkSlideOut : public Component, public Listener {
public:
    bool left = false, up = false, right = false, down = false;

    bool isAtRest() const;

protected:
    void onCreate() override;
    void onFrame() override;
    void onDisable() override;

private:
    enum class MoveState { IDLE, MOVETO, MOVESAVE };

    void InitPosition();
    void OnSlideOut();
    void OnSlideIn(const Value& atOnce);

    MoveState moveState = MoveState::IDLE;
    Vec3 savePos;  // where the part stands at rest
    bool isAway = false;
};
