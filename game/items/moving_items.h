#pragma once

#include "core/time/answer_slot.h"
#include "engine/names.h"

// Whoever moves, puts on or takes off what lies at a place waits until it has changed there.
class MovingItems {
public:
    static bool ask(int32_t position);
    static bool isMoving(int32_t position);

private:
    static inline Map<int32_t, DeedSlot> asked;  // by place
};
