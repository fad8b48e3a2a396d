#pragma once

#include "engine/base/containers.h"

#include <future>
#include <memory>
#include <span>

namespace engine {

// A picture in memory: rows from the top, each pixel 0xAARRGGBB.
struct Pixels {
    int width = 0, height = 0;
    uint32_t version = 0;  // grows with each change, so that copies on the graphics card follow

    Pixels(int width, int height)
        : width(width), height(height), colors_(size_t(width) * size_t(height))
    {
    }
    // Of a file that is decoded when somebody first looks at the picture.
    Pixels(int width, int height, Bytes file) : width(width), height(height), file_(std::move(file))
    {
    }

    // False until a large file is decoded. The first question begins that, on another thread; who
    // asks for the colours instead waits for them.
    bool isAtHand() const;

    std::vector<uint32_t>& colors() { return decoded(); }
    const std::vector<uint32_t>& colors() const { return decoded(); }
    uint32_t* row(int y) { return &colors()[size_t(y) * width]; }
    const uint32_t* row(int y) const { return &colors()[size_t(y) * width]; }

private:
    struct Decoded {
        std::vector<uint32_t> colors;
        Text problem;
    };
    std::vector<uint32_t>& decoded() const
    {
        if (!file_.empty() || coming_.valid())
            take(coming_.valid() ? coming_.get() : decode(std::exchange(file_, {}), width, height));
        return colors_;
    }
    static Decoded decode(const Bytes& file, int width, int height);
    void take(Decoded decoded) const;

    mutable std::vector<uint32_t> colors_;
    mutable Bytes file_;                   // until it is being decoded
    mutable std::future<Decoded> coming_;  // until somebody looks
};

// None, with the reason in `problem`, for bytes that are no picture.
std::shared_ptr<Pixels> decodePicture(std::span<const uint8_t> bytes, Text& problem);
std::shared_ptr<Pixels> drawSvg(std::string_view svg, int width, int height);  // none for no SVG
bool savePicture(const Pixels& picture, const Text& path);

}
