#pragma once

#include "world/map/cell_grid.h"

namespace InterSource {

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
    CellGrid<int32_t> mBkAreaData;  // how much a step onto the cell costs in path finding
    CellGrid<int32_t> mCoverData;   // 1 if something covers whoever stands there
    CellGrid<int32_t> mSwimData;
};

}
