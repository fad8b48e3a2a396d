#pragma once

#include "engine/render/painter.h"

namespace engine {

// Draws the buttons and texts that were added to Tools in the last frame.
void paintTools(Painter& painter);

}
