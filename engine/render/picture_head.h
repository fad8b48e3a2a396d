#pragma once

#include <cstdint>
#include <span>

struct SDL_RWops;
struct SDL_Surface;

namespace engine {

// What a picture's file says of its kind and size. It is read before a decoder takes memory for the
// picture.
struct PictureHead {
    // Decodes this kind of file only. None if the file is no PNG, JPEG or SVG, or its head is
    // damaged.
    SDL_Surface* (*decoder)(SDL_RWops*) = nullptr;
    uint32_t width = 0, height = 0;
    bool isWhole = false;  // the file has its end, so it counts as sound without being decoded

    static PictureHead of(std::span<const uint8_t> file);
    double pixels() const { return double(width) * height; }
    bool isDrawing() const;  // an SVG file
};

}
