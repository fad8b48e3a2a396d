#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Tween;
}

// Counts the hero's kills as long as each follows the last within two seconds.
class ContinuousKillPanel : public Component, public Listener {
public:
    void AdjustLabelPosition();

    Ref<Node> objContent;
    Ref<Label> labelCount;
    Ref<Node> tranLight, tranZhan;  // the light on the time bar, and the sign beside the count
    Ref<TextureWidget> ditu;
    // The count's scales when it begins to pop, when it has settled, and at the peak, and the
    // seconds that it grows and shrinks. The names with X are the same for the sign.
    float small = 1, middle = 1.3f, big = 2.5f, up = 0.035f, down = 0.025f;
    float smallX = 1, middleX = 1.3f, bigX = 2.5f, upX = 0.035f, downX = 0.025f;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void addKill();
    void pop();
    void show(bool isShown);
    void end();

    static constexpr float ALL_TIME = 2;

    int32_t killCount = 0;
    float killTime = 0;  // seconds left for the next kill
    Ref<Tween> popping;
};
