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

    T& operator()(int32_t x, int32_t y) const  // a RangeFault outside the map
    {
        if (y < 0 || y >= height_)
            throwRange(y, size_t(height_));
        return cells_[x * height_ + y];
    }

private:
    int32_t height_ = 0;
    List<T> cells_;
};

// What a map's data file says of its ground.
struct DisplayMapData : Object {
    bool map3DType = false;  // only such a map has heights and normals
    int32_t mVersion = 0;
    int32_t mLogicWidth = 0, mLogicHeight = 0;  // in cells
    int32_t mRealWidth = 0, mRealHeight = 0;
    int32_t mMapMax = 0;
    int32_t mDefaultBlock = 0;
    CellGrid<bool> mBlockData;
    CellGrid<float> mAreaHeight;
    CellGrid<Vec3> mAreaNormal;
    CellGrid<int32_t> mBkAreaData;  // what a step there weighs in path finding
    CellGrid<int32_t> mCoverData;   // 1 where something covers who stands there
    CellGrid<int32_t> mSwimData;
};

}
