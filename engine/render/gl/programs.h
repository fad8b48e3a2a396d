#pragma once

#include <compare>
#include <cstdint>
#include <map>

namespace engine {

// The shader programs of the graphics card, each compiled when it is first needed.
class GlPrograms {
public:
    // What a surface needs of its program. Every combination has a program of its own that does no
    // more, because a software driver pays for each step in each pixel.
    struct Needs {
        int influences = 0;
        bool lit = false, textured = false, lightmapped = false, cutout = false, water = false,
             shadowed = false, thinned = false;
        auto operator<=>(const Needs&) const = default;
    };
    struct Program {
        uint32_t name = 0;
        int places = -1, surface = -1, screen = -1;  // the locations of its uniforms
    };

    GlPrograms() = default;
    GlPrograms(const GlPrograms&) = delete;
    ~GlPrograms();

    const Program& useForWidgets();
    const Program& useFor(const Needs& needs);

private:
    Program widgets_;
    std::map<Needs, Program> surfaces_;
};

}
