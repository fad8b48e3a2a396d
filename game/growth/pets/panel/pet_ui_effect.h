#pragma once

#include "engine/names.h"

// Effects of a layout that are shown and hidden together.
class PetUIEffect : public Component {
public:
    void ShowEffect();
    void HideEffect();
    void OneKeySetEffect();  // takes all particles below this node, hidden ones too

    List<Ref<Node>> effectList;
};
