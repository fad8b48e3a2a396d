#pragma once

#include "engine/render/gl/canvas.h"
#include "engine/render/sight.h"

namespace engine {

// The shadows that a projector throws, as one viewer sees them.
class Shadows {
public:
    // Draws the shapes of all figures whose shadows the viewer may see.
    Shadows(Canvas& canvas, const Projector& projector, const Camera& light, const Sight& viewer);

    bool areThrownBy(const Renderer& renderer) const { return light_.has(renderer); }
    bool fallOn(const Renderer& renderer) const;
    void addTo(Canvas::View& view) const;

private:
    Canvas::View view() const;
    Bounds reachOf(const Renderer& renderer) const;

    const Projector& projector_;
    const Camera& camera_;
    Sight light_;
};

}
