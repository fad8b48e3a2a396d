#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// Tells one of its children "Select", and the others that are shown "UnSelect".
class SelectChild : public Component {
public:
    void Select(const Ref<Node>& go);
};

// The flickering frame around what is selected.
class SelectItemEffect : public Component {
public:
    Ref<Sprite> SelectedEffect;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    float mTime = 0;
    int32_t SelectedState = 1;  // the number of the picture, from 1 to 4
};
