#pragma once

#include "engine/names.h"

namespace sandbox {

// The cells of a map, and whether players can walk there. The server reads them from the map's data
// file in the package.
class MapGrid {
public:
    static const MapGrid& of(const Text& file);  // throws a Fault if the package lacks the file

    bool isOpen(int32_t x, int32_t y) const;  // inside the map, and not blocked
    bool isDry(int32_t x, int32_t y) const;   // open, and no water
    bool isSafe(int32_t x, int32_t y) const;  // players can't attack each other there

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
