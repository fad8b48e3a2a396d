/*
 * Hands each question to the slot of its position in one shared map.
 */
#include "items/moving_items.h"

bool MovingItems::ask(int32_t position)
{
    return asked[position].ask(position);
}

bool MovingItems::isMoving(int32_t position)
{
    return asked[position].isAwaited();
}
