#pragma once

#include <cstdint>
#include <span>

struct SDL_RWops;
struct SDL_Surface;

namespace engine {

// What a picture's file says of itself, before a decoder makes room for it.
struct PictureHead {
    // For that kind of file alone; none for what is no picture, or doesn't tell its size.
    SDL_Surface* (*decoder)(SDL_RWops*) = nullptr;
    uint32_t width = 0, height = 0;
    bool isWhole = false;  // it has its end, so that nobody need decode it to know that it is sound

    static PictureHead of(std::span<const uint8_t> file);
    double pixels() const { return double(width) * height; }
    bool isDrawing() const;  // made of shapes
};

}
