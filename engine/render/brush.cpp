/*
 * Draws shapes by distance: a shape tells how many pixels a point lies outside it, negative
 * within, and fill turns that into a smooth edge and blends the shade over the picture. Boxes and
 * bands measure in pixels by way of the density, while the other shapes go through fillInSquare,
 * which fits a unit square into the picture. Each call works on what earlier ones left, so their
 * order matters.
 */
#include "engine/render/brush.h"

namespace engine {

namespace {

// The edge is one pixel wide: a pixel whose centre lies on it is half covered, one 0.25 outside
// gets 0.25, and one 0.5 outside gets nothing.
float coverage(float distance)
{
    return std::clamp(0.5f - distance, 0.0f, 1.0f);
}

Color unpack(uint32_t pixel)
{
    return Color::fromHex(pixel & 0xFFFFFF, float(pixel >> 24) / 255);
}

// Parts have to lie within 0 to 1, as a larger one would spill into the neighbouring byte.
uint32_t pack(Color color)
{
    const auto byte = [](float part) { return uint32_t(std::lround(part * 255)); };
    return byte(color.a) << 24 | byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
}

// Each colour counts by its share of the final opacity: two layers of alpha 0.5 give 0.75, of
// which the upper one makes up 0.5 / 0.75, two thirds.
Color over(Color above, Color below)
{
    const float alpha = above.a + below.a * (1 - above.a);
    if (alpha <= 0)
        return {0, 0, 0, 0};
    Color mixed = (above * above.a + below * (below.a * (1 - above.a))) * (1 / alpha);
    mixed.a = alpha;
    return mixed;
}

}

void Brush::fill(const Shape& shape, Color top, Color bottom)
{
    for (int y = 0; y < picture_.height; ++y) {
        const Color shade = lerp(top, bottom, (float(y) + 0.5f) / float(picture_.height));
        for (int x = 0; x < picture_.width; ++x) {
            Color color = shade;
            color.a *= coverage(shape({float(x) + 0.5f, float(y) + 0.5f}));
            if (color.a > 0) {
                uint32_t& pixel = picture_.row(y)[x];
                pixel = pack(over(color, unpack(pixel)));
            }
        }
    }
}

Brush::Shape Brush::roundedBox(float inset, float liftBelow, float radius) const
{
    const float left = inset * density_, right = float(picture_.width) - left;
    const float bottom = float(picture_.height) - (inset + liftBelow) * density_;
    const Vec2 centre{(left + right) / 2, (left + bottom) / 2};
    // No rounder than half the shorter side, or the inner box would get a negative size.
    const float round = std::min({radius * density_, (right - left) / 2, (bottom - left) / 2});
    const Vec2 half{(right - left) / 2 - round, (bottom - left) / 2 - round};
    return [=](Vec2 pixel) {
        const Vec2 beyond{std::abs(pixel.x - centre.x) - half.x,
                          std::abs(pixel.y - centre.y) - half.y};
        // The first part counts outside the inner box, the second within. If the upper edge is at
        // 2 and the rounding 8, the inner box starts at 10: a pixel at 0.5 is 9.5 beyond it, less
        // 8 makes 1.5.
        return length(Vec2{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)}) +
               std::min(std::max(beyond.x, beyond.y), 0.0f) - round;
    };
}

void Brush::box(float inset, float liftBelow, float radius, uint32_t top, uint32_t bottom,
                float alpha)
{
    fill(roundedBox(inset, liftBelow, radius), Color::fromHex(top, alpha),
         Color::fromHex(bottom, alpha));
}

void Brush::band(float from, float to, float inset, uint32_t top, uint32_t bottom, float alpha)
{
    const float upper = from * density_, lower = to * density_;
    const float left = inset * density_, right = float(picture_.width) - left;
    // The shades run over the whole picture, so that the band begins and ends with its own.
    const Color begin = Color::fromHex(top, alpha);
    // The change per pixel, for which from and to have to differ. With a band from 20 to 60, first
    // lies 20 steps before begin, so that begin falls on 20.
    const Color change = (Color::fromHex(bottom, alpha) - begin) * (1 / (lower - upper));
    const Color first = begin - change * upper;
    fill([=](Vec2 at) { return std::max({upper - at.y, at.y - lower, left - at.x, at.x - right}); },
         first, first + change * float(picture_.height));
}

void Brush::shine(float inset, float alpha)
{
    const Shape box = roundedBox(inset, 0, 4);
    const float middle = float(picture_.height) * 0.48f;
    // The larger of two distances describes what both shapes have in common, here the box above
    // the middle.
    fill([&](Vec2 pixel) { return std::max(box(pixel), pixel.y - middle); }, {1, 1, 1, alpha},
         {1, 1, 1, 0});
}

void Brush::hole(float inset, float radius)
{
    const Shape box = roundedBox(inset, 0, radius);
    for (int y = 0; y < picture_.height; ++y)
        for (int x = 0; x < picture_.width; ++x) {
            uint32_t& pixel = picture_.row(y)[x];
            Color color = unpack(pixel);
            // Only the opacity shrinks: a pixel that is half covered keeps half of its alpha.
            color.a *= 1 - coverage(box({float(x) + 0.5f, float(y) + 0.5f}));
            pixel = pack(color);
        }
}

void Brush::fillInSquare(const std::function<float(Vec2)>& shape, uint32_t top, uint32_t bottom)
{
    const float half = float(std::min(picture_.width, picture_.height)) / 2;
    const Vec2 centre{float(picture_.width) / 2, float(picture_.height) / 2};
    // Shapes answer in units of the square, and coverage needs pixels: with a half of 32, a
    // distance of 0.25 becomes 8.
    fill([&](Vec2 pixel) { return shape((pixel - centre) / half) * half; }, Color::fromHex(top),
         Color::fromHex(bottom));
}

void Brush::disc(float x, float y, float radius, uint32_t top, uint32_t bottom)
{
    fillInSquare([=](Vec2 at) { return length(at - Vec2{x, y}) - radius; }, top, bottom);
}

void Brush::diamond(float radius, uint32_t top, uint32_t bottom)
{
    // Straight away from a slanted side the sum grows by the root of 2 per unit, which 0.707 evens
    // out.
    fillInSquare([=](Vec2 at) { return (std::abs(at.x) + std::abs(at.y) - radius) * 0.707f; }, top,
                 bottom);
}

void Brush::star(float radius, uint32_t top, uint32_t bottom)
{
    fillInSquare(
        [=](Vec2 at) {
            // Folded into one half of a point, the star's edge is a straight line.
            constexpr float tenth = 36 * degrees;
            const float size = length(at);
            float angle = std::abs(std::atan2(at.x, -at.y));
            // The angle to the nearest tip, with one tip every 72 degrees: 100 becomes 28.
            angle = std::abs(std::remainder(angle, tenth * 2));
            const Vec2 folded{size * std::sin(angle), size * std::cos(angle)};
            const Vec2 tip{0, radius};
            const Vec2 notch{radius * 0.45f * std::sin(tenth), radius * 0.45f * std::cos(tenth)};
            const Vec2 edge = notch - tip;
            // The cross product is negative on the centre's side of the edge, and dividing by the
            // edge's length makes it a distance.
            return ((folded.y - tip.y) * edge.x - (folded.x - tip.x) * edge.y) / length(edge);
        },
        top, bottom);
}

void Brush::block(Vec2 from, Vec2 to, uint32_t top, uint32_t bottom)
{
    fillInSquare(
        [=](Vec2 at) { return std::max({from.x - at.x, at.x - to.x, from.y - at.y, at.y - to.y}); },
        top, bottom);
}

void Brush::line(Vec2 from, Vec2 to, float halfWidth, uint32_t color)
{
    fillInSquare(
        [=](Vec2 at) {
            const Vec2 along = to - from, beyond = at - from;
            // Keeping the nearest point between the ends rounds them off. The ends have to differ,
            // since their squared distance is the divisor.
            const float part = std::clamp((beyond.x * along.x + beyond.y * along.y) /
                                              (along.x * along.x + along.y * along.y),
                                          0.0f, 1.0f);
            return length(beyond - along * part) - halfWidth;
        },
        color, color);
}

}
