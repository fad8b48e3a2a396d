#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}

// Shows a fight power, and for a moment by how much it has changed.
class PubPowerData : public CustomBehavior {
public:
    Ref<Label> add_lbl;  // the change; its node has an alpha tween
    Ref<Label> powerLabel;
    Ref<Sprite> bgSprite;
    Ref<Node> powerWordTf;  // the caption

    void SetPower(int64_t power, bool show_add);
    void SetPower(const Text& power);
    void SetBgWidth(const Text& power);  // moves the caption aside for a long power

protected:
    void onCreate() override;

private:
    Routine showChange(int64_t change);

    int64_t curPower = -1;     // -1: none yet
    float captionPlace = -40;  // for a short power
    bool isFilled = false;     // whether a power was set, maybe before onCreate
    RoutineHandle addCor;
};
