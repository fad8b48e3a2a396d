#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}

// A button with a count and a lock; scripts supply its logic.
class SDTButtonData : public BQBaseData {
public:
    Ref<Sprite> mSprite, mBoxLight;
    Ref<Label> mLabel, mNumLabel;
    Ref<Node> mLock, mTimeObj;

    void Button_Click();
    void ButtonSound();

protected:
    void onCreate() override;
    void onDestroy() override;
};
