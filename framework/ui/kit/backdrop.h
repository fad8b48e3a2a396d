#pragma once

#include "engine/names.h"
#include "engine/scene/component.h"

// Lets a picture fill a place of any shape without being stretched; `style: stage` has it. What
// doesn't fit is cut off, on both sides or above.
class Backdrop : public Component {
protected:
    void onCreate() override;
};
