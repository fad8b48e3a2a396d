#pragma once

#include "engine/scene/camera.h"
#include "engine/scene/node.h"

namespace engine {

// How a camera sees the world at this moment, for those who ask about many points.
class Projection {
public:
    explicit Projection(const Camera& camera);

    Vec3 toScreen(Vec3 world) const;  // pixels from the lower left, and the depth
    Vec3 toWorld(Vec3 pixelAndDepth) const;
    float nearClip() const { return near_; }
    float farClip() const { return far_; }

private:
    Transform eye_, toEye_;
    Vec2 middle_;   // of the screen
    float pixels_;  // for a unit of the view, at depth 1 where the view is a cone
    bool orthographic_;
    float near_, far_;
};

}
