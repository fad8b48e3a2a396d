#pragma once

#include "engine/names.h"

// Marks for a moment where the player has tapped the ground.
class TargetPointer : public Component {
public:
    void Init();

protected:
    void onFrame() override;

private:
    float _time = 0;
};
