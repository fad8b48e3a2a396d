/*
 * Turns pictures, boxes and characters into screen triangles in three growing lists: vertices,
 * indices and batches. A batch is a run of indices with one picture and one clip. Each shape first
 * calls start(), which opens a batch or goes on with the last one, then adds its vertices and
 * joins them in a fan. Placement, alpha and grey are worked into the vertices, so changing them
 * needs no new batch. Flip and fill act in picture(), and so in sliced(), but not on characters
 * and boxes.
 */
#include "engine/render/painter.h"

#include "engine/render/glyphs.h"
#include "engine/render/mesh.h"

namespace engine {

void Painter::clear()
{
    batches_.clear();
    vertices_.clear();
    indices_.clear();
}

void Painter::setFlip(Flip flip, Rect around)
{
    flipX_ = flip == Flip::Horizontal || flip == Flip::Both;
    flipY_ = flip == Flip::Vertical || flip == Flip::Both;
    flipAround_ = around;
}

// Each part in fill_ is cut out and drawn by itself; within a part all half planes must hold.
// Right with an amount of 0.25 on an area from 0 to 200 shows what lies left of 50.
void Painter::setFill(FillDirection direction, float amount, Rect area)
{
    const Vec2 low{area.x, area.y}, high{area.x + area.width, area.y + area.height};
    const Vec2 centre = (low + high) / 2;
    fill_.clear();
    if (amount >= 1)
        return;
    switch (direction) {
    case FillDirection::Right: fill_ = {{{{lerp(low.x, high.x, amount), 0}, {-1, 0}}}}; break;
    case FillDirection::Left: fill_ = {{{{lerp(high.x, low.x, amount), 0}, {1, 0}}}}; break;
    case FillDirection::Up: fill_ = {{{{0, lerp(low.y, high.y, amount)}, {0, -1}}}}; break;
    case FillDirection::Down: fill_ = {{{{0, lerp(high.y, low.y, amount)}, {0, 1}}}}; break;
    case FillDirection::Clockwise: {
        const float angle = amount * 360 * degrees;
        const HalfPlane right{centre, {1, 0}}, left{centre, {-1, 0}};
        // The hand points up at angle 0 and turns clockwise; the normal looks back to where it
        // came from. Half planes together only give convex shapes, so beyond half a turn the right
        // half is one part and the rest, on the left, another. With 0.75 the hand points left, and
        // the left part shows its lower half.
        const HalfPlane beforeHand{centre, {-std::cos(angle), std::sin(angle)}};
        if (amount <= 0.5f)
            fill_ = {{right, beforeHand}};
        else
            fill_ = {{right}, {left, beforeHand}};
        break;
    }
    }
}

void Painter::picture(const std::shared_ptr<const Pixels>& picture, Rect source, Rect area,
                      Color color)
{
    if (!picture || area.width <= 0 || area.height <= 0)
        return;
    float left = source.x / float(picture->width);
    float right = (source.x + source.width) / float(picture->width);
    float top = source.y / float(picture->height);
    float bottom = (source.y + source.height) / float(picture->height);
    // Mirrors the area about the middle of flipAround_: in a rectangle from 0 to 100, x 10 with
    // width 20 goes to 70. This comes before the fill's cuts, so the fill keeps its direction.
    if (flipX_) {
        area.x = flipAround_.x * 2 + flipAround_.width - area.x - area.width;
        std::swap(left, right);
    }
    if (flipY_) {
        area.y = flipAround_.y * 2 + flipAround_.height - area.y - area.height;
        std::swap(top, bottom);
    }
    const Vec2 low{area.x, area.y}, high{area.x + area.width, area.y + area.height};
    const Polygon corners = {{{low.x, high.y}, {left, top}},
                             {high, {right, top}},
                             {{high.x, low.y}, {right, bottom}},
                             {low, {left, bottom}}};
    start(picture);
    if (fill_.empty())
        return add(corners, color, color);
    for (const std::vector<HalfPlane>& corner : fill_) {
        Polygon shown = corners;
        for (const HalfPlane& half : corner)
            shown = cut(shown, half);
        add(shown, color, color);
    }
}

// Draws nine cells, of which the corners do not stretch with the area. Borders are in the area's
// units, and `density` turns them into source pixels: 10 at density 2 takes 20 pixels. Cells
// without width or height are dropped by picture().
void Painter::sliced(const SpritePicture& slices, Rect area, Color color)
{
    if (!slices.pixels)
        return;
    const float width = float(slices.pixels->width), height = float(slices.pixels->height);
    const auto [left, top, right, bottom] = slices.borders;
    const float density = slices.density;
    // If the area is smaller than two opposite borders together, these shrink to fit.
    const float x = left + right > area.width ? area.width / std::max(left + right, 1.f) : 1;
    const float y = top + bottom > area.height ? area.height / std::max(top + bottom, 1.f) : 1;
    const float farX = area.x + area.width, farY = area.y + area.height;
    const float sourceX[] = {0, left * density, width - right * density, width};
    const float sourceY[] = {0, top * density, height - bottom * density, height};
    const float targetX[] = {area.x, area.x + left * x, farX - right * x, farX};
    // The source's rows run downwards but the area's y upwards, so these values fall from the top
    // edge.
    const float targetY[] = {farY, farY - top * y, area.y + bottom * y, area.y};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            picture(slices.pixels,
                    {sourceX[column], sourceY[row], sourceX[column + 1] - sourceX[column],
                     sourceY[row + 1] - sourceY[row]},
                    {targetX[column], targetY[row + 1], targetX[column + 1] - targetX[column],
                     targetY[row] - targetY[row + 1]},
                    color);
}

void Painter::character(const Glyph& glyph, Vec2 pen, Color top, Color bottom)
{
    if (!glyph.page)
        return;
    start(glyph.page);
    const Vec2 size{float(glyph.width), float(glyph.height)};
    const Vec2 page{float(glyph.page->width), float(glyph.page->height)};
    const bool upright = placement_.upright();
    // These are unit vectors, so that a glyph covers as many screen pixels as it has on its page,
    // whatever the placement's scale.
    const Vec2 right =
        upright ? Vec2{std::copysign(1.f, placement_.x.x), 0} : placement_.x / length(placement_.x);
    const Vec2 down = upright ? Vec2{0, std::copysign(1.f, -placement_.y.y)}
                              : -placement_.y / length(placement_.y);
    Vec2 start = placement_.at(pen);
    if (upright)
        start = {std::round(start.x), std::round(start.y)};
    start += right * float(glyph.left) + down * float(glyph.top);
    const int first = int(vertices_.size());
    for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}})
        addVertex(start + right * (corner.x * size.x) + down * (corner.y * size.y),
                  corner.y > 0 ? bottom : top,
                  {(float(glyph.x) + corner.x * size.x) / page.x,
                   (float(glyph.y) + corner.y * size.y) / page.y});
    addFan(first, 4);
}

void Painter::box(Rect area, Color top, Color bottom)
{
    start(nullptr);
    const Vec2 high{area.x + area.width, area.y + area.height};
    add({{{area.x, high.y}, {}}, {high, {}}, {{high.x, area.y}, {}}, {{area.x, area.y}, {}}}, top,
        bottom);
}

void Painter::start(const std::shared_ptr<const Pixels>& picture)
{
    // Only the last batch may go on; joining an earlier one would draw the shape too soon.
    const bool same = !batches_.empty() && batches_.back().picture == picture &&
                      SDL_RectEquals(&batches_.back().clip, &clip_);
    if (!same)
        batches_.push_back({picture, clip_, int(indices_.size()), 0, int(vertices_.size())});
}

void Painter::add(const Polygon& polygon, Color top, Color bottom)
{
    if (polygon.size() < 3)
        return;
    const int first = int(vertices_.size());
    const bool upright = placement_.upright();
    for (const Corner& corner : polygon) {
        const Vec2 pixel = placement_.at(corner.local);
        // This needs a lower corner at the end of the polygon. After a cut there may be another,
        // but picture() passes the same colour twice.
        const bool isLow = corner.local.y <= polygon.back().local.y;
        // Whole pixels keep upright edges sharp; in turned shapes, rounding would bend them.
        addVertex(upright ? Vec2{std::round(pixel.x), std::round(pixel.y)} : pixel,
                  isLow ? bottom : top, corner.uv);
    }
    addFan(first, int(polygon.size()));
}

void Painter::addVertex(Vec2 pixel, Color color, Vec2 uv)
{
    color.a *= alpha_;
    vertices_.push_back({pixel, uv, toBytes(color), grey_ ? 1.f : 0.f});
}

void Painter::addFan(int first, int count)
{
    for (int i = 2; i < count; ++i)
        indices_.insert(indices_.end(), {first, first + i - 1, first + i});
    batches_.back().count = int(indices_.size()) - batches_.back().first;
}

// Walks round the polygon, keeps the corners on the shown side and adds one where an edge crosses
// the line. With distances of 3 and -1, the crossing lies at 3/4 of the edge. A corner right on
// the line is kept once, since the strict comparisons add no second one.
Painter::Polygon Painter::cut(const Polygon& polygon, const HalfPlane& half)
{
    const auto inside = [&](const Corner& corner) {
        const Vec2 from = corner.local - half.point;
        return from.x * half.normal.x + from.y * half.normal.y;
    };
    Polygon shown;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Corner& corner = polygon[i];
        const Corner& next = polygon[(i + 1) % polygon.size()];
        const float here = inside(corner), there = inside(next);
        if (here >= 0)
            shown.push_back(corner);
        if ((here > 0 && there < 0) || (here < 0 && there > 0)) {
            const float part = here / (here - there);
            shown.push_back({lerp(corner.local, next.local, part), lerp(corner.uv, next.uv, part)});
        }
    }
    return shown;
}

}
