#pragma once

#include "engine/names.h"

namespace sandbox {

// Where one can walk on a map, as the server reads it from the package's data file.
class MapGrid {
public:
    static const MapGrid& of(const Text& file);  // a Fault for one that the package lacks

    bool isOpen(int32_t x, int32_t y) const;  // inside, and not blocked
    bool isDry(int32_t x, int32_t y) const;   // open, and no water
    bool isSafe(int32_t x, int32_t y) const;  // from other players

private:
    enum class Ground : uint8_t { Dry, Water, Blocked };
    struct Cell {
        Ground ground = Ground::Blocked;
        uint8_t area = 0;  // its row of special_areaDB, if there is one
    };

    explicit MapGrid(const Bytes& file);
    Cell at(int32_t x, int32_t y) const;

    uint16_t width_ = 0, height_ = 0;
    std::vector<Cell> cells_;
};

}
