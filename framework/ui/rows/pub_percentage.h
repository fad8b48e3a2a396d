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
    float highMaxNum = 1;                               // the liquid's height when it is full
    float rippleYPosMaxNum = 66, rippleYInitPos = -33;  // the surface's whole way, and its start

    void SetPercentageNum(int32_t percent);
    void SetSpeed(float speed);
    void SetHighColor(float r, float g, float b, float a);  // of the liquid; each of 255
    void SetRippleColor(float r, float g, float b);         // of its surface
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
    Routine paint(const Ref<Material>& material, Text property, Color color);  // a field of its own
    Routine loaded();

    static constexpr int32_t noTarget = std::numeric_limits<int32_t>::max();

    Ref<Node> go_high, go_rippleParent;  // the liquid, its surface
    Ref<Material> mHighMaterial, mRippleMaterial;
    bool isLoadDone = false;
    bool aniIsOver = false;
    int32_t targetNumValue = noTarget;
    float speed = 1;
    float surfaceWidth = 0;  // to which it is on its way
    RoutineHandle highColor, rippleColor, countdown;
};
