#pragma once

#include "engine/render/mesh.h"

namespace engine {

class Renderer;
struct Pixels;

// Returns the triangles of particles or a trail, in the world, as they face that eye now; none for
// any other renderer.
Geometry shapeOfEffect(const Renderer& renderer, const Transform& eye);

const std::shared_ptr<const Pixels>& softDot();  // a white dot, transparent towards its edge

}
