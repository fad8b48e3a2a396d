#include "items/cells/held/swipe.h"

#include "engine/platform/input.h"
#include "engine/widgets/events.h"

void Swipe::begin()
{
    StartDragPosX = Ui::currentTouch().position.x;
}

Text Swipe::end() const
{
    const float x = Ui::currentTouch().position.x;
    return x > StartDragPosX ? "PageUp" : x < StartDragPosX ? "PageDown" : "";
}
