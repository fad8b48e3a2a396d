#pragma once

#include "engine/names.h"

// The particles of a model, which scripts show and hide together.
class ModelEffect : public Component {
public:
    void ShowEffect();
    void HideEffect();
    void OneKeySetEffect();  // lists all active particles below the node
    void ChangeEffectLayer();

    List<Ref<Node>> effectList;
};
