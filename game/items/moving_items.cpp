#include "items/moving_items.h"

#include "core/time/answer_slot.h"
#include "engine/names.h"

namespace movingItems {

static const Map<int32_t, DeedSlot> asked;  // by place

bool ask(int32_t position)
{
    return asked[position].ask(position);
}

bool isMoving(int32_t position)
{
    return asked[position].isAwaited();
}

}
