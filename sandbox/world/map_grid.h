#pragma once

#include "engine/names.h"

namespace sandbox {

// Where one can walk on a map, as the server reads it from the package's data file.
class MapGrid {
public:
    static const MapGrid& of(const Text& file);  // a Fault for one that the package lacks

    bool isOpen(int32_t x, int32_t y) const;  // inside, and not blocked
    bool isDry(int32_t x, int32_t y) const;   // open, and no water

private:
    enum class Ground : uint8_t { Dry, Water, Blocked };

    explicit MapGrid(const Bytes& file);
    Ground at(int32_t x, int32_t y) const;

    uint16_t width_ = 0, height_ = 0;
    std::vector<Ground> cells_;
};

}
