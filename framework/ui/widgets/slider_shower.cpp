/*
 * Fills a bar by elapsed real time after Restart, and stands still once it is full.
 */
#include "ui/widgets/slider_shower.h"

#include "engine/base/clock.h"
#include "engine/widgets/controls.h"

void SliderShower::Restart()
{
    if (isStarting)
        return;
    currentValue = timeElapsed = 0;
    isStarting = true;
}

void SliderShower::onFrame()
{
    if (!isStarting)
        return;
    timeElapsed += Clock::unscaledFrameTime();
    // With 0.7 seconds, 0.35 elapsed give 0.5. A time of 0 fills the bar at once.
    currentValue = time > 0 ? std::clamp(timeElapsed / time, 0.f, 1.f) : 1;
    isStarting = currentValue < 0.99f;
    mSpriteLabel->setAlpha(isStarting ? 0.4f : 1);
    mUISlider->setValue(isStarting ? currentValue : 1);
}
