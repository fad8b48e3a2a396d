/*
 * Finds a way for the hero over the cells of the map with an A* search. TheInit takes the map and
 * both ends, findPath collects the NPCs' cells and runs the search, and DestroyTheEnd hands the
 * nodes back. The three belong together in this order: the working memory is static, so nodes and
 * closed cells left by one search would mislead the next, even one made by another object.
 * SearchPath takes the best open cell, visitNeighbours opens the cells around it, and GetAllPath
 * follows the Father links back from the end.
 */
#include "world/map/path_finding/tools_a_star.h"

#include "core/diagnostics/log.h"
#include "protocol/records/map.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/path_finding/class_pool_manager.h"

#include <fmt/format.h>

std::vector<Check*> ToolsAStar::_mMaps;
std::vector<uint8_t> ToolsAStar::_mCloseList;
std::vector<Ref<Check>> ToolsAStar::placed;
std::vector<Vec2> ToolsAStar::_mNpcLocations;
// The 512 is only room reserved in advance; the list grows beyond it if a search needs more.
BinaryHeap<Check*, FCompare> ToolsAStar::_mOpenList(512);
Text ToolsAStar::lastmMapName;

void ToolsAStar::TheInit(const InterSource::CellGrid<bool>& t,
                         const InterSource::CellGrid<int32_t>& weightData, int32_t width,
                         int32_t height, Vec2 start, Vec2 end)
{
    _mBlockTable = t;
    _mWeightData = weightData;
    _mMapWidth = width;
    _mMapHeight = height;
    _mStartPos = start;
    _mEndPos = end;
    const Vec2 way = end - start;
    // The limit of 900 is a distance of 30 cells. A way of 18 by 24 cells gives 324 + 576 = 900
    // and still ignores the weights.
    _mIsNormalWalk = way.x * way.x + way.y * way.y <= NORMAL_WALK_RANGE;
    ResetData();
    ResetDataLua();
}

// Returns no path if the map or its NPC list is absent, if either end lies outside, or if the end
// cannot be reached. Equal ends give a path of one cell.
List<Vec2> ToolsAStar::findPath()
{
    const Ref<InterMsg::InterMap> map = world::map();
    if (!_mBlockTable || !map || !map->mMiniNpc || !isInside(_mStartPos) || !isInside(_mEndPos))
        return nullptr;
    for (const Ref<InterMsg::InterMapMiniNpc>& npc : map->mMiniNpc)
        if (const Vec2 cell{float(npc->mX), float(npc->mY)}; isInside(cell))
            _mNpcLocations.push_back(cell);

    const auto x = int32_t(_mEndPos.x), y = int32_t(_mEndPos.y);
    // The search could never enter an end that an NPC stands on, because those cells get closed.
    // So it aims at a free neighbour, and gives up if there is none.
    const std::optional<Vec2> end = isNpcCell(x, y) ? cellBesideNpc(x, y) : _mEndPos;
    const Check* const last = end ? SearchPath(_mStartPos, *end) : nullptr;
    return last ? GetAllPath(*last) : nullptr;
}

// Must run before TheInit brings another map, because the indices are computed with the height of
// the map just searched. The open list holds bare pointers, so it is emptied before its nodes go.
void ToolsAStar::DestroyTheEnd()
{
    _mOpenList.Clear();
    // NPC cells were closed without getting a node, so the loop over `placed` below would miss
    // them.
    for (const Vec2 npc : _mNpcLocations)
        _mCloseList[size_t(npc.x) * size_t(_mMapHeight) + size_t(npc.y)] = false;
    _mNpcLocations.clear();
    // The pool hands out first what came back last. So the nodes go back in reverse, and the next
    // search gets them in the order in which they lie in memory.
    for (; !placed.empty(); placed.pop_back()) {
        const auto at = size_t(placed.back()->x * _mMapHeight + placed.back()->y);
        _mMaps[at] = nullptr;
        _mCloseList[at] = false;
        ClassPoolManager::m_ToolsAStarPool.Recycle(std::move(placed.back()));
    }
    _mBlockTable = {};
    _mStartPos = _mEndPos = {};
}

int32_t ToolsAStar::makeID(int32_t x, int32_t y)
{
    // The ids are unique while x stays within 0 to 9999. Cell (3, 7) gives 70003.
    return x + y * 10000;
}

void ToolsAStar::ResetData()
{
    const auto cells = size_t(_mMapWidth) * size_t(_mMapHeight);
    // On the same map the arrays are kept as they are, which saves clearing every cell for each
    // search. This relies on DestroyTheEnd having reset the cells that were touched.
    if (_mMaps.size() == cells && lastmMapName == DisplayMap::mMapName)
        return;
    lastmMapName = DisplayMap::mMapName;
    _mMaps.assign(cells, nullptr);
    _mCloseList.assign(cells, false);
    LoggerHelper::Debug(
        fmt::format("重新初始化Astar---->>>{}_{}_{}", lastmMapName, _mMapWidth, _mMapHeight));
}

void ToolsAStar::ResetDataLua() {}

bool ToolsAStar::isInside(Vec2 cell) const
{
    return Rect{0, 0, float(_mMapWidth), float(_mMapHeight)}.contains(cell);
}

bool ToolsAStar::isNpcCell(int32_t x, int32_t y) const
{
    return std::ranges::count(_mNpcLocations, Vec2{float(x), float(y)}) > 0;
}

std::optional<Vec2> ToolsAStar::cellBesideNpc(int32_t x, int32_t y) const
{
    // Tries the smaller x first, then the smaller y, and takes the first fit, not the one nearest
    // to the start. Unlike the search itself, it refuses every blocked cell, also those of weight
    // 0.
    for (const int32_t nx : {x - 1, x, x + 1})
        for (const int32_t ny : {y - 1, y, y + 1})
            if (const Vec2 cell{float(nx), float(ny)};
                isInside(cell) && !_mBlockTable(nx, ny) && !isNpcCell(nx, ny))
                return cell;
    return std::nullopt;
}

const Check* ToolsAStar::SearchPath(Vec2 start, Vec2 end)
{
    for (const Vec2 npc : _mNpcLocations)  // the cells of NPCs count as closed
        _mCloseList[size_t(npc.x) * size_t(_mMapHeight) + size_t(npc.y)] = true;
    const auto endX = int32_t(end.x), endY = int32_t(end.y);
    // The start can do without an estimate, as it is alone in the open list and comes out first in
    // any case.
    setBox(int32_t(start.x), int32_t(start.y), 0, 0, nullptr);
    while (_mOpenList.Count() > 0) {
        const Check* const node = _mOpenList.Dequeue();
        if (node->x == endX && node->y == endY)
            return node;
        _mCloseList[size_t(node->x * _mMapHeight + node->y)] = true;
        visitNeighbours(*node, endX, endY);
    }
    return nullptr;
}

// A blocked cell of weight 0 is water, or the gap under a jump. A path may cross it.
void ToolsAStar::visitNeighbours(const Check& node, int32_t endX, int32_t endY)
{
    // The order matters: among cells of equal F it influences which one leaves the heap first, and
    // so the shape of the path.
    static constexpr int32_t dir[8][2] = {{1, 1}, {-1, 1}, {1, -1}, {-1, -1},
                                          {1, 0}, {0, 1},  {-1, 0}, {0, -1}};
    const std::span<const bool> blocked = _mBlockTable.cells();
    const std::span<const int32_t> weight = _mWeightData.cells();
    for (const auto& [stepX, stepY] : dir) {
        const int32_t x = node.x + stepX, y = node.y + stepY;
        if (x < 0 || x >= _mMapWidth || y < 0 || y >= _mMapHeight)
            continue;
        const auto at = size_t(x * _mMapHeight + y);
        // The end is let through even if it is blocked, so a path can lead up to and onto an
        // obstacle that was chosen as its goal.
        if (_mCloseList[at] || (blocked[at] && weight[at] != 0 && (x != endX || y != endY)))
            continue;
        const int32_t g = node.G + rate + (_mIsNormalWalk ? 0 : weight[at]);
        // A cell without a node is opened. With 5 columns and 2 rows to go, the estimate is 14 * 2
        // + 10 * 3 = 58, while five steps cost only 40.
        if (Check* const known = _mMaps[at]; !known) {
            const int32_t dx = std::abs(x - endX), dy = std::abs(y - endY);
            setBox(x, y, g, _diagCost * std::min(dx, dy) + _straightCost * std::abs(dx - dy),
                   &node);
        } else if (g < known->G) {  // the cell keeps its place in the open list
            known->G = g;
            known->F = g + known->H;
            known->Father = &node;
        }
    }
}

// Each cell gets here at most once in a search, since _mMaps then knows its node. Every field is
// written, so nothing remains from a node's earlier use. `placed` keeps the node alive for the
// bare pointers in _mMaps, the open list and Father.
void ToolsAStar::setBox(int32_t x, int32_t y, int32_t g, int32_t h, const Check* father)
{
    Check& node = *placed.emplace_back(ClassPoolManager::m_ToolsAStarPool.New());
    node.x = x;
    node.y = y;
    node.G = g;
    node.H = h;
    node.F = g + h;
    node.Father = father;
    _mMaps[size_t(x * _mMapHeight + y)] = &node;
    _mOpenList.Enqueue(&node);
}

List<Vec2> ToolsAStar::GetAllPath(const Check& node)
{
    int32_t length = 0;
    for (const Check* step = &node; step; step = step->Father)
        ++length;
    List<Vec2> path;
    path.resize(length);
    // The links run from the end to the start, so the list is filled from the back. With three
    // cells the indices are 2, 1, 0.
    for (const Check* step = &node; step; step = step->Father)
        path[--length] = {float(step->x), float(step->y)};
    return path;
}
