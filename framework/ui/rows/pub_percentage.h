#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Material;
}

// A globe whose liquid rises to a percentage.
class PubPercentageData : public CustomBehavior {
public:
    Ref<Node> effectParent_tf;  // has the sprite that the globe is drawn above
    Text EFFECT_NAME = "effect_percentage";
    float highMaxNum = 1;  // the liquid's height when the globe is full
    // The whole way of the surface, and where it starts.
    float rippleYPosMaxNum = 66, rippleYInitPos = -33;

    void SetPercentageNum(int32_t percent);
    void SetSpeed(float speed);
    // Sets the colour of the liquid; each part is from 0 to 255.
    void SetHighColor(float r, float g, float b, float a);
    void SetRippleColor(float r, float g, float b);  // the colour of its surface
    void SetDepth(int32_t depth);

protected:
    void onStart() override;
    void onEnable() override;

private:
    void takeEffect(const Ref<Node>& effect);
    void drain();
    Routine fill(int32_t percent);
    void shapeSurface(float percent);
    void hideSurface();
    // Sets a colour as soon as the globe has loaded, which also brings the material.
    Routine paint(Ref<Material> PubPercentageData::* material, Text property, Color color);
    Routine loaded();

    static constexpr int32_t noTarget = std::numeric_limits<int32_t>::max();

    Ref<Node> go_high, go_rippleParent;  // the liquid, and its surface
    Ref<Material> mHighMaterial, mRippleMaterial;
    bool isLoadDone = false;
    bool aniIsOver = false;
    int32_t targetNumValue = noTarget;
    float speed = 1;
    float surfaceWidth = 0;  // the width that the surface is growing or shrinking to
    RoutineHandle highColor, rippleColor, countdown;
};
