#pragma once

#include "engine/render/gl/canvas.h"
#include "engine/render/projection.h"
#include "engine/render/shadows.h"

namespace engine {

// Draws the renderers that one camera sees, in the order of their materials' queues.
class WorldPainter {
public:
    WorldPainter(Canvas& canvas, const Camera& camera);

    void paintSky();
    // Paints everything with a lower render queue that hasn't been painted yet. Called between
    // widgets, it puts the models of a panel between them.
    void paintBefore(int renderQueue);

private:
    struct Draw {
        int queue = 0;
        float depth = 0;
        const Renderer* renderer = nullptr;
        size_t part = 0;
        Canvas::Style style;
    };

    void add(const Renderer& renderer, float depth);
    void addPart(const Renderer& renderer, float depth, size_t part, const Material& material);
    bool isSpared(const Renderer& renderer) const;
    bool mayHideFollowed(const Renderer& renderer) const;
    Canvas::View view() const;
    void paint(const Draw& draw);

    Canvas& canvas_;
    const Camera& camera_;
    Sight sight_;
    Projection projection_;
    std::optional<Shadows> shadows_;
    float grey_ = 0;
    std::vector<Draw> draws_;
    size_t painted_ = 0;
};

// Returns where the renderer's mesh is in the world: a place for each joint, or a single one.
std::vector<Transform> placesOf(const MeshRenderer& renderer);

}
