#pragma once

#include "engine/render/painter.h"

namespace engine {

void paintTools(Painter& painter);  // those asked for in the last frame

}
