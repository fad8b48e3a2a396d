#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}

// The panel "tasktipspanel": the floating notice of Global::Alert, which goes by itself.
class TaskTips : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the text
    void CloseTaskTipStart();

    Ref<Label> TaskLabel;
    Ref<Sprite> mBgSpr;
};
