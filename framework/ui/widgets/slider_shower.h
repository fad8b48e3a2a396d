#pragma once

#include "engine/names.h"

namespace engine {
class Slider;
class Sprite;
}

// A bar that fills itself once, with a picture that is faint meanwhile.
class SliderShower : public Component {
public:
    Ref<Slider> mUISlider;
    Ref<Sprite> mSpriteLabel;
    float time = 0.7f;  // seconds of real time until it is full

    void Restart();  // fills the bar anew, unless it is just filling

protected:
    void onFrame() override;

private:
    bool isStarting = false;
    float currentValue = 0;
    float timeElapsed = 0;
};
