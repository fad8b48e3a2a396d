#pragma once

#include "engine/render/pixels.h"
#include "engine/render/sprite_book.h"
#include "engine/widgets/widget.h"

#include <SDL_rect.h>

namespace engine {

struct Glyph;

// Where a widget's units lie on the screen, in pixels from the upper left corner.
struct Placement {
    Vec2 origin, x{1, 0}, y{0, -1};

    Vec2 at(Vec2 local) const { return origin + x * local.x + y * local.y; }
    float scale() const { return length(y); }
    bool upright() const { return std::abs(x.y) < 1e-3f && std::abs(y.x) < 1e-3f; }
};

// Collects a frame's triangles, in drawing order, for the canvas to draw.
class Painter {
public:
    struct Point {
        Vec2 pixel, uv;
        std::array<uint8_t, 4> color;
        float grey;
    };
    struct Batch {
        std::shared_ptr<const Pixels> picture;
        SDL_Rect clip;
        int first, count;  // the range of its indices
        int firstVertex;
    };

    void clear();
    const std::vector<Batch>& batches() const { return batches_; }
    const std::vector<Point>& vertices() const { return vertices_; }
    const std::vector<int>& indices() const { return indices_; }

    // These apply to all shapes that are drawn afterwards.
    void place(const Placement& placement) { placement_ = placement; }
    const Placement& placement() const { return placement_; }
    void setClip(SDL_Rect clip) { clip_ = clip; }
    void setAlpha(float alpha) { alpha_ = alpha; }
    void setGrey(bool grey) { grey_ = grey; }
    bool isGrey() const { return grey_; }
    void setFlip(Flip flip, Rect around);
    void setFill(FillDirection direction, float amount, Rect around);

    // The source counts pixels from the picture's upper left corner.
    void picture(const std::shared_ptr<const Pixels>& picture, Rect source, Rect area, Color color);
    void sliced(const SpritePicture& picture, Rect area, Color color);
    void character(const Glyph& glyph, Vec2 pen, Color top, Color bottom);
    void box(Rect area, Color top, Color bottom);

private:
    struct Corner {
        Vec2 local, uv;
    };
    using Polygon = std::vector<Corner>;
    struct HalfPlane {  // only what lies on the side of the normal shows
        Vec2 point, normal;
    };

    void start(const std::shared_ptr<const Pixels>& picture);
    void add(const Polygon& polygon, Color top, Color bottom);
    void addVertex(Vec2 pixel, Color color, Vec2 uv);
    void addFan(int first, int count);
    static Polygon cut(const Polygon& polygon, const HalfPlane& half);

    std::vector<Batch> batches_;
    std::vector<Point> vertices_;
    std::vector<int> indices_;

    Placement placement_;
    SDL_Rect clip_{};
    float alpha_ = 1;
    bool grey_ = false, flipX_ = false, flipY_ = false;
    Rect flipAround_;
    // Each entry is a part of the shape that shows, cut out by half planes. If there is none, the
    // whole shape shows.
    std::vector<std::vector<HalfPlane>> fill_;
};

}
