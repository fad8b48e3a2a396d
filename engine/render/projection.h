#pragma once

#include "engine/scene/camera.h"
#include "engine/scene/node.h"

namespace engine {

// Converts places between the world and the screen, as a camera sees them at this moment. It spares
// work if many places are asked for.
class Projection {
public:
    explicit Projection(const Camera& camera);

    Vec3 toScreen(Vec3 world) const;  // pixels from the lower left, and the depth
    Vec3 toWorld(Vec3 pixelAndDepth) const;
    float nearClip() const { return near_; }
    float farClip() const { return far_; }

private:
    Transform eye_, toEye_;
    Vec2 middle_;   // of the screen, in pixels
    float pixels_;  // for a unit of the world; in perspective, for one at depth 1
    bool orthographic_;
    float near_, far_;
};

}
