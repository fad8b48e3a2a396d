#include "world/interact/target_pointer.h"

#include "engine/base/clock.h"

void TargetPointer::Init()
{
    _time = 0;
    node()->setActive(false);  // hidden for a moment, so that its animations begin anew
    node()->setActive(true);
}

void TargetPointer::onFrame()
{
    constexpr float shownSeconds = 1.5f;
    _time += Clock::unscaledFrameTime();
    if (_time > shownSeconds)
        node()->setActive(false);
}
