#pragma once

#include "engine/render/pixels.h"
#include "engine/base/math.h"

namespace engine {

// A sprite's picture, whose borders keep their size while the middle stretches.
struct SkinPicture {
    std::shared_ptr<const Pixels> pixels;
    int border = 0;     // pixels on each side; 0: the whole picture stretches
    float density = 1;  // pixels for an interface unit
};

// The look of the interface, drawn by the program. The game's sprite names say what they are, so
// that a family of names has one shape, coloured as the name says.
namespace Skin {

constexpr uint32_t ink = 0x633A14;  // of texts on the interface's paper
constexpr uint32_t buttonCaption = 0xFFF6E0;

bool has(std::string_view atlas, std::string_view sprite);
Vec2 size(std::string_view sprite);  // zero for an unknown one
// For a screen with that many pixels for an interface unit; none for an unknown one.
SkinPicture picture(std::string_view sprite, float pixelsPerUnit);

}

}
