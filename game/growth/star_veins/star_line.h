#pragma once

#include "engine/base/math.h"
#include "engine/names.h"

namespace engine {
class Sprite;
}

// Lays a sprite as a line between two stars of the same parent.
void layStarLine(const Ref<Sprite>& line, Vec3 from, Vec3 to);
