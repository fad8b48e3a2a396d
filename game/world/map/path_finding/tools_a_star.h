#pragma once

#include "world/map/cell_grid.h"
#include "world/map/path_finding/binary_heap.h"
#include "world/map/path_finding/check.h"

// A search for a path. A step costs the same in all eight directions, and less than the estimate
// assumes, so the search heads straight for the end. Only one search runs at a time. All share
// their working memory, and a search allocates nothing but itself and its result.
class ToolsAStar : public Object {
public:
    // Up to this squared distance a search ignores the weights of the cells.
    static constexpr int32_t NORMAL_WALK_RANGE = 900;

    void TheInit(const InterSource::CellGrid<bool>& t,
                 const InterSource::CellGrid<int32_t>& weightData, int32_t width, int32_t height,
                 Vec2 start, Vec2 end);
    List<Vec2> findPath();  // never crosses an NPC's cell, but may end beside it
    void DestroyTheEnd();

    static int32_t makeID(int32_t x, int32_t y);

private:
    static constexpr int32_t rate = 8;                            // the cost of a step
    static constexpr int32_t _straightCost = 10, _diagCost = 14;  // the same in the estimate

    void ResetData();
    void ResetDataLua();
    bool isInside(Vec2 cell) const;
    bool isNpcCell(int32_t x, int32_t y) const;
    std::optional<Vec2> cellBesideNpc(int32_t x, int32_t y) const;
    const Check* SearchPath(Vec2 start, Vec2 end);
    void visitNeighbours(const Check& node, int32_t endX, int32_t endY);
    void setBox(int32_t x, int32_t y, int32_t g, int32_t h, const Check* father);
    static List<Vec2> GetAllPath(const Check& node);

    InterSource::CellGrid<bool> _mBlockTable;
    InterSource::CellGrid<int32_t> _mWeightData;
    Vec2 _mStartPos, _mEndPos;
    int32_t _mMapWidth = 0, _mMapHeight = 0;
    bool _mIsNormalWalk = false;

    // Between two searches these hold no node and no closed cell. Cells lie in them as in a
    // CellGrid.
    static std::vector<Check*> _mMaps;
    static std::vector<uint8_t> _mCloseList;
    static std::vector<Ref<Check>> placed;  // owns the nodes of _mMaps
    static std::vector<Vec2> _mNpcLocations;
    static BinaryHeap<Check*, FCompare> _mOpenList;
    static Text lastmMapName;
};
