#pragma once

#include "engine/names.h"

namespace InterSource {

// A value for each logic cell of a map. Copies share the cells, as lists do.
template<class T>
class CellGrid {
public:
    CellGrid() = default;
    CellGrid(int32_t width, int32_t height) : height_(height) { cells_.resize(width * height); }

    explicit operator bool() const { return !cells_.empty(); }

    T& operator()(int32_t x, int32_t y) const  // throws a RangeFault outside the map
    {
        if (y < 0 || y >= height_)
            throwRange(y, size_t(height_));
        return cells_[x * height_ + y];
    }
    std::span<T> cells() const { return cells_.view(); }  // (x, y) lies at x * height + y
    const List<T>& list() const { return cells_; }

private:
    int32_t height_ = 0;
    List<T> cells_;
};

}
