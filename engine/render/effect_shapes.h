#pragma once

#include "engine/render/mesh.h"

namespace engine {

class Renderer;
struct Pixels;

// The triangles, in the world, of particles or a trail as that eye sees them now.
Geometry shapeOfEffect(const Renderer& renderer, const Transform& eye);

const std::shared_ptr<const Pixels>& softDot();  // white, and clear towards its edge

}
