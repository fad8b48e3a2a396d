#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace engine {
class Sprite;
}

// Asks UIEffectManager for an effect on a panel.
struct UIEffectParam : Object {
    Text effectName;
    Ref<Sprite> uiCenterSprite;  // the effect is drawn right above it
    bool isUseShardedMat = true;
    Ref<Node> parentTf;
    Callback<Ref<Node>> loadDoneAction;  // gets the effect
    Callback<> failedAction;             // runs if the effect can't be loaded, maybe at once
};
