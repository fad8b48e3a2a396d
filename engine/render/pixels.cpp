#include "engine/render/pixels.h"

#include "engine/base/log.h"

#include <SDL_image.h>

#include <cstring>

namespace engine {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

static constexpr int64_t mostPixels = 64 << 20;  // a damaged header may promise any size

struct Promised {
    uint32_t width = 0, height = 0;
    bool isJpeg = false;
    double pixels() const { return double(width) * height; }
};

// By the header of a PNG or JPEG file, before the decoder makes room for them; else nothing.
static Promised promisedBy(std::span<const uint8_t> bytes)
{
    const auto number = [&](size_t at, size_t size) {
        uint32_t value = 0;
        for (size_t i = at; i < at + size && i < bytes.size(); ++i)
            value = value << 8 | bytes[i];
        return value;
    };
    constexpr uint32_t png = 0x89504E47, jpeg = 0xFFD8;
    constexpr uint32_t firstJpegFrame = 0xFFC0, lastJpegFrame = 0xFFC2;
    if (number(0, 4) == png)
        return {number(16, 4), number(20, 4)};
    if (number(0, 2) == jpeg)
        for (size_t at = 2; at < bytes.size(); at += 2 + number(at + 2, 2))
            if (number(at, 2) >= firstJpegFrame && number(at, 2) <= lastJpegFrame)
                return {number(at + 7, 2), number(at + 5, 2), true};
    return {};
}

static std::shared_ptr<Pixels> pixelsOf(const Surface& loaded, Text& problem)
{
    const Surface surface(
        loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr,
        SDL_FreeSurface);
    if (!surface) {
        problem = SDL_GetError();
        return nullptr;
    }
    if (int64_t(surface->w) * surface->h > mostPixels) {
        problem = "it is too large";
        return nullptr;
    }
    auto picture = std::make_shared<Pixels>(surface->w, surface->h);
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(picture->row(y), static_cast<uint8_t*>(surface->pixels) + y * surface->pitch,
                    size_t(surface->w) * 4);
    return picture;
}

static std::shared_ptr<Pixels> decodeNow(std::span<const uint8_t> bytes, Text& problem)
{
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    return pixelsOf({IMG_Load_RW(stream, true), SDL_FreeSurface}, problem);
}

std::shared_ptr<Pixels> decodePicture(std::span<const uint8_t> bytes, Text& problem)
{
    const Promised promised = promisedBy(bytes);
    if (bytes.empty() || promised.pixels() > mostPixels) {
        problem = bytes.empty() ? "it is empty" : "it is too large";
        return nullptr;
    }
    constexpr uint8_t jpegEnd[] = {0xFF, 0xD9};
    if (promised.isJpeg && promised.pixels() > 0 && std::ranges::equal(bytes.last(2), jpegEnd))
        return std::make_shared<Pixels>(int(promised.width), int(promised.height),
                                        Bytes(bytes.begin(), bytes.end()));
    return decodeNow(bytes, problem);
}

void Pixels::decode() const
{
    Text problem = "its size is another";
    const std::shared_ptr<Pixels> picture = decodeNow(std::exchange(file_, {}), problem);
    if (picture && picture->width == width && picture->height == height)
        colors_ = std::move(picture->colors_);
    else {
        Log::error("A picture: can't read the picture: " + problem);
        colors_.resize(size_t(width) * size_t(height));
    }
}

std::shared_ptr<Pixels> drawSvg(std::string_view svg, int width, int height)
{
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(svg.data(), int(svg.size())), SDL_RWclose);
    Text problem;
    return stream ? pixelsOf({IMG_LoadSizedSVG_RW(stream.get(), width, height), SDL_FreeSurface},
                             problem)
                  : nullptr;
}

bool savePicture(const Pixels& picture, const Text& path)
{
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
                              const_cast<uint32_t*>(picture.colors().data()), picture.width,
                              picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_ARGB8888),
                          SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0)
        return true;
    Log::error(path + ": can't write the picture: " + SDL_GetError());
    return false;
}

}
