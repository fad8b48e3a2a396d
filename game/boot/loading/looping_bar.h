#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
class Tween;
}

class AutoPointPointPoint;

// A screen for waits whose end nobody knows: a bar that fills again and again, a text on it and a
// line below.
class LoopingBar : public CustomBehavior {
public:
    void HideProgressUI();
    bool ActiveSelf() const;

    Ref<Node> _instance;  // everything that is visible
    Ref<Sprite> progressSprite;
    Ref<Node> progressEffect;  // the glow at the bar's head
    Ref<Label> labelProgress;
    Ref<AutoPointPointPoint> ProgressTextAutoPoint;

protected:
    void onCreate() override;
    void onDestroy() override;

    void startBar();
    void restartBar();
    void showLine(const std::optional<Text>& text);  // without a text the line is hidden
    void OnUpdateValue(float value);

    Ref<Tween> valueTo;
    float tranProgressW = 0;
};
