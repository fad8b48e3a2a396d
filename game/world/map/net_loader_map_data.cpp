/*
 * Turns a map's .vdm file into the grids of DisplayMapData. Load requests the file,
 * LoadLocalVmdComplete discards answers that come too late, and processComplete reads the head,
 * inflates the zlib block behind it and decodes cell after cell. Barriers and safe cells go
 * straight into the current map's record, so decoding may run only while that record belongs to
 * the file. Success posts VDMLOADOK; failure goes to the ground.
 */
#include "world/map/net_loader_map_data.h"

#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/files.h"
#include "net/socket/byte_array.h"
#include "protocol/records/map.h"
#include "tables/special_areaDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"
#include "world/scene/display_ground.h"

#include <zlib.h>

namespace InterSource {

using InterMsg::ByteArray;
using InterMsg::InterMap;

static constexpr int32_t headSize = 56;
// Bounds what a damaged head can make inflateCells allocate: 16,777,216 cells of at most 24 bytes
// are 384 MiB.
static constexpr int64_t mostCells = 4096 * 4096;

void NetLoaderMapData::Load(const Text& file)
{
    // The member is static, so this also drops what an earlier loader decoded.
    mapdata = nullptr;
    LoggerHelper::Debug("Load------------>>>>>>>>" + file + ".vdm");
    Global::netload->LoadMapVdm(file + ".vdm", {this, &NetLoaderMapData::LoadLocalVmdComplete},
                                file,
                                [self = Ref(this), file] { self->LoadLocalVmdComplete({}, file); });
}

void NetLoaderMapData::LoadLocalVmdComplete(const Value& retVal, const Value& param)
{
    // A null netLoader does not count as a replacement; then the file name alone decides.
    const bool isReplaced = DisplayMap::netLoader && DisplayMap::netLoader.get() != this;
    // The player may have left the map and come back, and then another loader is at work.
    if (!CheckNeedParseVdm(param.to<Text>()) || isReplaced)
        return;
    DisplayMap::mMapVDMLoadDone = true;
    if (retVal && processComplete(retVal, param))
        MsgDispatch::SendMsg(LocalMsgType::VDMLOADOK, true, true);
    else if (DisplayMap::mGround)
        DisplayMap::mGround->failLoading(param.to<Text>() + ".vdm");
}

// Returns whether the data still belongs to the current map. The player may have moved on
// meanwhile, or lost the connection.
bool NetLoaderMapData::CheckNeedParseVdm(const Text& fileName)
{
    const Ref<InterMap> map = world::map();
    if (!map)
        return false;
    if (map->mMapFile == fileName)
        return true;
    LoggerHelper::Warning("LoadLocalVmdComplete------------>>>>>>>>vdm不对应，不解析！" + fileName +
                          " current:" + map->mMapFile);
    return false;
}

// Reads the head, and returns the length of the compressed cells that follow it.
static int32_t readHead(const Bytes& file, DisplayMapData& data)
{
    if (file.size() < headSize)
        throw Fault("the map's head is cut short");
    ByteArray head(Bytes(file.begin(), file.begin() + headSize));
    data.map3DType = asText(head.readBytes(20)).find("GameMap3D") != Text::npos;
    uint16_t width, height;
    int64_t unused;
    int32_t length;
    // The order of the arguments is the file's layout: after 20 bytes of text come two sizes of 2
    // bytes, 8 unused bytes, the length in 4 bytes, and the rest of the head.
    head.read(width, height, unused, length, data.mRealWidth, data.mRealHeight, data.mMapMax);
    // The subtraction cannot wrap, as the file holds at least the head. The product needs 64 bits:
    // 65535 * 65535 is 4,294,836,225, too much for int32_t.
    if (length < 0 || size_t(length) > file.size() - headSize ||
        int64_t(width) * height > mostCells)
        throw Fault("the map's head names impossible sizes");
    data.mLogicWidth = width;
    data.mLogicHeight = height;
    return length;
}

// Returns the cells. The compressed block may hold fewer of them than the head names, but not more.
static Bytes inflateCells(const Bytes& file, int32_t length, const DisplayMapData& data)
{
    const size_t cellSize = data.map3DType ? 24 : 16;
    Bytes cells(size_t(data.mLogicWidth) * size_t(data.mLogicHeight) * cellSize);
    uLongf size = cells.size();
    // A block that inflates to more than the buffer holds makes uncompress return an error, so it
    // ends here too.
    if (uncompress(cells.data(), &size, file.data() + headSize, uLong(length)) != Z_OK)
        throw Fault("the map's cells are damaged");
    return cells;
}

static void makeGrids(DisplayMapData& data)
{
    const int32_t width = data.mLogicWidth, height = data.mLogicHeight;
    data.mBkAreaData = {width, height};
    data.mBlockData = {width, height};
    data.mCoverData = {width, height};
    data.mSwimData = {width, height};
    data.mAreaHeight = {width, height};
    data.mAreaNormal = {width, height};
}

static void addBarrierCell(int32_t key, int32_t x, int32_t y)
{
    const auto cell = make<InterMsg::InterMapBlockFlagPos>();
    cell->mKey = key;
    cell->mX = x;
    cell->mY = y;
    world::map()->mMapStopBlockPos.set(InterMap::cellKey(x, y), cell);
}

static void addAreaCell(int32_t areaId, int32_t x, int32_t y)
{
    const Ref<special_areaDB> area = JsonDB::Get_special_areaDB(areaId);
    // Ids without a table row, and areas whose _safe is not 1, leave no mark on the map.
    if (!area || area->_safe != 1)
        return;
    const auto cell = make<InterMsg::InterMapSafeArea>();
    cell->mX = x;
    cell->mY = y;
    world::map()->mSafeArea.set(InterMap::cellKey(x, y), cell);
}

static void readCell(ByteArray& cells, DisplayMapData& data, int32_t x, int32_t y)
{
    constexpr uint16_t blocked = 0x8000;
    constexpr uint8_t covered = 64, noArea = 255;

    int16_t weight;
    uint16_t flags;
    cells.read(weight, flags);
    data.mBkAreaData(x, y) = weight;
    // Only the top bit counts: 0x8001 blocks the cell, 0x7FFF does not.
    data.mBlockData(x, y) = flags & blocked;
    if (data.map3DType) {
        int32_t millimetres;
        int16_t normalX, normalY, normalZ;
        cells.read(millimetres, normalX, normalY, normalZ);
        // For example, 1500 becomes a height of 1.5.
        data.mAreaHeight(x, y) = float(millimetres) / 1000;
        data.mAreaNormal(x, y) = {float(normalX), float(normalY), float(normalZ)};
    }
    // Skips the unused bytes so that each cell takes exactly the size inflateCells assumed: 4 + 10
    // + 6 + 4 = 24 for a 3D map, 4 + 8 + 4 = 16 otherwise. A wrong skip would shift all later
    // cells.
    cells.rpos += data.map3DType ? 6 : 8;

    uint8_t swim, barrier, area, cover;
    cells.read(swim, barrier, area, cover);
    data.mSwimData(x, y) = swim;
    // Compares the whole byte instead of testing a bit, so 65 does not count as cover.
    data.mCoverData(x, y) = cover == covered;
    if (barrier != 0)
        addBarrierCell(barrier, x, y);
    if (area != 0 && area != noArea)
        addAreaCell(area, x, y);
}

bool NetLoaderMapData::processComplete(const Value& retVal, const Value&)
try {
    mapdata = make<DisplayMapData>();
    const Bytes& file = retVal.to<Ref<Stream>>()->bytes;
    // Must come first, because the type and sizes it stores decide the buffer and the grids below.
    const int32_t length = readHead(file, *mapdata);
    ByteArray cells(inflateCells(file, length, *mapdata));
    makeGrids(*mapdata);
    // The file stores the cells column by column, so x must be the outer loop. On a map 100 cells
    // high, cell (2, 3) is number 2 * 100 + 3 = 203, counted from 0.
    for (int32_t x = 0; x < mapdata->mLogicWidth; ++x)
        for (int32_t y = 0; y < mapdata->mLogicHeight; ++y)
            readCell(cells, *mapdata, x, y);
    return true;
} catch (const std::exception& problem) {
    LoggerHelper::Error(Text("processComplete error---->>") + problem.what() + "    StackTrace:");
    return false;
}

void NetLoaderMapData::DestroyTheEnd()
{
    // Empties the grids inside the data object itself, so others who still hold that object lose
    // them as well. Heights and normals stay for them.
    if (const Ref<DisplayMapData> data = std::exchange(mapdata, nullptr)) {
        data->mBkAreaData = data->mCoverData = data->mSwimData = {};
        data->mBlockData = {};
    }
}

}
