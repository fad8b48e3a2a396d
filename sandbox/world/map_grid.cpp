/*
 * Reads the ground of a map from its packed data file and answers questions about single cells.
 * Each file is read once, at its first use, and shared from then on. All questions go through at,
 * which also decides what lies outside the map.
 */
#include "sandbox/world/map_grid.h"

#include "config/json_db.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "net/socket/byte_array.h"
#include "tables/special_areaDB.h"

#include <map>

namespace sandbox {

const MapGrid& MapGrid::of(const Text& file)
{
    // Keeps all files that were read, since they don't change.
    static std::map<Text, MapGrid> known;
    const Text path = Device::packagePath() + "/and/data/vdm/" + file + ".vdm";
    if (const auto found = known.find(path); found != known.end())
        return found->second;
    const std::optional<Bytes> content = readFile(path);
    if (!content)
        throw Fault("the local world lacks " + path);
    // A std::map doesn't move its entries when it grows, so references and pointers to a grid,
    // such as the one in Land, stay valid.
    return known.emplace(path, MapGrid(*content)).first->second;
}

MapGrid::MapGrid(const Bytes& file)
{
    constexpr int32_t tagSize = 20, headSize = 56;
    constexpr size_t cellSize = 24, blockedByte = 3, swimByte = 20, areaByte = 22;
    InterMsg::ByteArray head(file);
    head.rpos = tagSize;
    int64_t reserved = 0;
    int32_t length = 0;
    head.read(width_, height_, reserved, length);
    const Bytes cells = InterMsg::ByteArray::ZOutput(file, headSize, length, false);
    // The blocked bit is tested first, so blocked water counts as blocked.
    for (size_t at = 0; at + cellSize <= cells.size(); at += cellSize)
        cells_.push_back({cells[at + blockedByte] & 0x80 ? Ground::Blocked
                          : cells[at + swimByte] == 1    ? Ground::Water
                                                         : Ground::Dry,
                          cells[at + areaByte]});
}

bool MapGrid::isOpen(int32_t x, int32_t y) const
{
    return at(x, y).ground != Ground::Blocked;
}

bool MapGrid::isDry(int32_t x, int32_t y) const
{
    return at(x, y).ground == Ground::Dry;
}

bool MapGrid::isSafe(int32_t x, int32_t y) const
{
    // An area number without a row means that the cell isn't safe.
    const Ref<special_areaDB> area = JsonDB::special_areaDBDict.get(at(x, y).area);
    return area && area->_safe == 1;
}

MapGrid::Cell MapGrid::at(int32_t x, int32_t y) const
{
    const bool isInside = x >= 0 && x < width_ && y >= 0 && y < height_;
    // The cells are stored column by column: with a height of 60, (2, 5) is entry 2 * 60 + 5 =
    // 125. Outside the map, the default cell is blocked and has area 0.
    return isInside ? cells_.at(size_t(x) * height_ + size_t(y)) : Cell();
}

}
