#pragma once

#include "engine/names.h"
#include "engine/render/graphics.h"

// A flash over a tab or button.
class TabEffect : public Component {
public:
    enum class EffectStatus { FadeIn, FadeOut };

    void PlayEffect();

    Ref<Node> childQuad;  // the node that flashes
    Ref<Material> effectMateral;
    Color startColor;
    EffectStatus mEffectStatus = EffectStatus::FadeIn;
    int32_t mCount = 0;                           // flashes still to come
    float mFadeInTime = 0, mFadeOutTime = 0;      // seconds since the last step
    float mFadeInSp = 0.01f, mFadeOutSp = 0.03f;  // seconds from step to step
    float mFadeInSize = 0.1f;                     // how much a step changes the alpha

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void setColor(Color color);
};
