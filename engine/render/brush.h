#pragma once

#include "engine/render/pixels.h"
#include "engine/base/math.h"

#include <functional>

namespace engine {

// Draws smooth shapes, shaded from top to bottom, into a picture. Boxes are measured in interface
// units from the picture's edges; the other shapes lie in a square from -1 to 1, y downwards.
class Brush {
public:
    Brush(Pixels& picture, float density) : picture_(picture), density_(density) {}

    void box(float inset, float liftBelow, float radius, uint32_t top, uint32_t bottom,
             float alpha = 1);
    // Across the picture, from and to so far below its upper edge.
    void band(float from, float to, float inset, uint32_t top, uint32_t bottom, float alpha = 1);
    void shine(float inset, float alpha);  // light on the upper half
    void hole(float inset, float radius);  // takes out what lies within
    void disc(float x, float y, float radius, uint32_t top, uint32_t bottom);
    void diamond(float radius, uint32_t top, uint32_t bottom);
    void star(float radius, uint32_t top, uint32_t bottom);
    void block(Vec2 from, Vec2 to, uint32_t top, uint32_t bottom);
    void line(Vec2 from, Vec2 to, float halfWidth, uint32_t color);

private:
    // A pixel's distance outside a shape, in pixels.
    using Shape = std::function<float(Vec2 pixel)>;
    void fill(const Shape& shape, Color top, Color bottom);
    void fillInSquare(const std::function<float(Vec2)>& shape, uint32_t top, uint32_t bottom);
    Shape roundedBox(float inset, float liftBelow, float radius) const;

    Pixels& picture_;
    float density_;
};

}
