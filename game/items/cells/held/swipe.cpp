/*
 * Compares the touch's x at the end of a drag with the one that begin() stored beforehand.
 */
#include "items/cells/held/swipe.h"

#include "engine/platform/input.h"
#include "engine/widgets/events.h"

void Swipe::begin()
{
    StartDragPosX = Ui::currentTouch().position.x;
}

Text Swipe::end(float least) const
{
    const float way = Ui::currentTouch().position.x - StartDragPosX;
    return way > least ? "PageUp" : way < -least ? "PageDown" : "";
}
