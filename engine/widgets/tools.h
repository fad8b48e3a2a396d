#pragma once

#include "engine/base/containers.h"

namespace engine {

// Buttons and texts for developers, one below the other at the left edge of the screen. They last
// for one frame, so components add them anew in each onTools.
namespace Tools {

bool button(const Text& text);  // true in the frame in which it is pressed
void label(const Text& text);

}

}
