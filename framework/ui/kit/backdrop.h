#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"

// Lets a picture fill any place without being stretched: `style: stage` has it. What juts out is
// cut off, on both sides or above.
class Backdrop : public Component {
protected:
    void onCreate() override;
};
