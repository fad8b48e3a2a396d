#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}

// A fight power, and for a moment by how much it has changed.
class PubPowerData : public CustomBehavior {
public:
    Ref<Label> add_lbl;  // has an alpha tween
    Ref<Label> powerLabel;
    Ref<Sprite> bgSprite;
    Ref<Node> powerWordTf;  // the caption

    void SetPower(int64_t power, bool show_add);
    void SetPower(const Text& power);
    void SetBgWidth(const Text& power);  // moves the caption aside for a long one

protected:
    void onCreate() override;

private:
    Routine showChange(int64_t change);

    int64_t curPower = -1;  // none yet
    bool isFilled = false;  // a hidden widget may be, before it is created
    RoutineHandle addCor;
};
