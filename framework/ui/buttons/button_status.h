#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
}

// Shows another picture while it is pressed.
class ButtonStatus : public Component {
public:
    Ref<Sprite> ChangeTarget;
    Text DownName, UpName;

    void onPress(bool down);

protected:
    void onStart() override;  // both are there for scripts
    void onFrame() override;
};
