#pragma once

#include "engine/names.h"

// The particles of a model, for scripts to switch together.
class ModelEffect : public Component {
public:
    void ShowEffect();
    void HideEffect();
    void OneKeySetEffect();  // lists all that are active below it
    void ChangeEffectLayer();

    List<Ref<Node>> effectList;
};
