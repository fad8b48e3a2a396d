#pragma once

#include "core/time/answer_slot.h"
#include "engine/names.h"

// Lets only one request at a time move, put on or take off what lies at a position. The next one
// has to wait until the item there has changed.
class MovingItems {
public:
    static bool ask(int32_t position);
    static bool isMoving(int32_t position);

private:
    static inline Map<int32_t, DeedSlot> asked;  // by position
};
