#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// Shows one picture while its button is pressed, and another one otherwise.
class ButtonStatus : public Component {
public:
    Ref<Sprite> ChangeTarget;
    Text DownName, UpName;

    void onPress(bool down);

protected:
    // These two do nothing. They are there for scripts to replace.
    void onStart() override;
    void onFrame() override;
};
