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
    // Makes a picture of a file that is only decoded when its colours are first needed.
    Pixels(int width, int height, Bytes file) : width(width), height(height), file_(std::move(file))
    {
    }

    // Returns false until a large file is decoded. The first call begins that on another thread.
    // Whoever asks for the colours in the meantime waits for them.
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
    mutable Bytes file_;  // empty once its decoding has begun
    // The colours while another thread decodes them, until somebody needs them.
    mutable std::future<Decoded> coming_;
};

// Returns none, with the reason in `problem`, if the bytes can't be read as a picture.
std::shared_ptr<Pixels> decodePicture(std::span<const uint8_t> bytes, Text& problem);
// Returns none if the text is no SVG.
std::shared_ptr<Pixels> drawSvg(std::string_view svg, int width, int height);
bool savePicture(const Pixels& picture, const Text& path);

}
