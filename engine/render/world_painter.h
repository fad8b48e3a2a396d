#pragma once

#include "engine/render/painter.h"
#include "engine/render/projection.h"
#include "engine/render/renderer.h"

namespace engine {

// Draws what a camera sees of the world: models as boxes with their name, the ground as a grid.
class WorldPainter {
public:
    static void add(Renderer& renderer);
    static void remove(Renderer& renderer);
    static void updateVisibility();  // tells those who come into a view or leave it

    WorldPainter(Painter& painter, const Camera& camera);
    void paintSurroundings();
    // The boxes whose materials stand before that number in the order of drawing, and that have not
    // been painted yet: models on a panel lie between its widgets.
    void paintBefore(int renderQueue);

private:
    static void tellOf(const Ref<Node>& node);
    static bool isShown(const Renderer& renderer);
    bool sees(const Renderer& renderer) const;
    Vec2 pixel(Vec3 world) const;
    void paintSky();
    void paintGround();
    void paintLine(Vec3 from, Vec3 to, Color color);
    void paintShape(std::span<const Vec3> corners, Color color);
    void paintBox(const Renderer& renderer);
    void paintName(const Text& name, Vec2 middle);

    Painter& painter_;
    const Camera& camera_;
    Projection projection_;

    struct Box {
        int renderQueue;
        float depth;
        const Renderer* renderer;
    };
    std::vector<Box> boxes_;  // the next one to paint last
};

}
