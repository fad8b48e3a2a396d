/*
 * Builds map files in memory and checks which grids, safe cells and barriers the client gets from
 * them. Each file is a header and a compressed block of cells, added to a test package and loaded
 * under the map's name. Some results lie in static members, which outlive a test, so the fixture
 * sets what it relies on each time.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/script/lua.h"
#include "net/socket/byte_array.h"
#include "tables/special_areaDB.h"
#include "tests/boot/test_package.h"
#include "tests/kit/client_test.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"
#include "world/map/net_loader_map_data.h"

using InterMsg::ByteArray;
using InterSource::NetLoaderMapData;

namespace {

Bytes contentOf(const ByteArray& written)
{
    return {written.bytes.begin(), written.bytes.begin() + written.wpos};
}

struct MapData : ClientTest {
    TestPackage package;
    Ref<NetLoaderMapData> loader = make<NetLoaderMapData>();
    ByteArray cells;
    int announced = 0;
    EventHandler count = Callback<Value>([this] { ++announced; });

    MapData()
    {
        DisplayMap::mMapVDMLoadDone = false;
        map->mMapFile = "town";
        map->mSafeArea = {};
        map->mMapStopBlockPos = {};
        MsgDispatch::AddListener(LocalMsgType::VDMLOADOK, count);
    }
    ~MapData() override
    {
        MsgDispatch::RemoveListener(LocalMsgType::VDMLOADOK, count);
        loader->DestroyTheEnd();
    }

    // A given length replaces the block's true size in the header, which is how a test makes a
    // file that lies about itself.
    Bytes file(Text tag, uint16_t width, uint16_t height, std::optional<int32_t> length = {})
    {
        const Bytes block = ByteArray::ZOutput(cells.bytes, 0, cells.wpos, true);
        tag.resize(20);
        ByteArray out;
        out.writeBytes({tag.begin(), tag.end()});
        out.write(width, height, int64_t(-1), length.value_or(int32_t(block.size())), 96, 144, 5,
                  int64_t(-1));
        out.writeBytes(block);
        return contentOf(out);
    }
    void load(const Bytes& file)
    {
        package.addFile("data/vdm/town.vdm", asText(file));
        loader->Load("town");
        App::step(0.02);
    }
};

TEST_F(MapData, FillsTheGridsColumnByColumnAndLeavesMissingCellsOpen)
{
    row(JsonDB::special_areaDBDict, 1)._safe = 1;
    row(JsonDB::special_areaDBDict, 2)._safe = 0;
    row(JsonDB::special_areaDBDict, 255)._safe = 1;
    const auto cell = [&](int16_t weight, uint16_t flags, uint8_t swim, uint8_t barrier,
                          uint8_t area, uint8_t cover) {
        cells.write(weight, flags, int64_t(-1), swim, barrier, area, cover);
    };
    // Cells run down a column first: with a height of 3, cell n is at (n / 3, n % 3), so the fifth
    // is (1, 1) and the sixth, (1, 2), is missing. 0x8000 blocks and 0x7FFF doesn't, so only the
    // top flag counts.
    cell(-3, 0x8000, 0, 0, 2, 63);
    cell(4, 0x7FFF, 200, 0, 1, 64);
    cell(0, 0, 0, 0, 255, 0);
    cell(0, 0, 0, 0, 9, 0);
    cell(0, 0xFFFF, 0, 2, 0, 0);
    load(file("GameMap", 2, 3));

    ASSERT_EQ(announced, 1);
    const InterSource::DisplayMapData& data = *NetLoaderMapData::mapdata;
    EXPECT_EQ(data.mRealHeight, 144);
    EXPECT_EQ(data.mBkAreaData(0, 0), -3);
    EXPECT_EQ(data.mSwimData(0, 1), 200);
    EXPECT_TRUE(data.mBlockData(0, 0) && data.mBlockData(1, 1));
    EXPECT_FALSE(data.mBlockData(0, 1) || data.mBlockData(1, 2));
    EXPECT_EQ(data.mCoverData(0, 0), 0);
    EXPECT_EQ(data.mCoverData(0, 1), 1);
    // Only the cell with area 1 is safe: area 2 has _safe 0, and 255 doesn't count although its
    // row says 1.
    EXPECT_EQ(map->mSafeArea.size(), 1);
    EXPECT_TRUE(map->IsInSafeArea(0, 1));
    EXPECT_EQ(map->mMapStopBlockPos.size(), 1);
    // The barrier at (1, 1) is kept under 1 * 10000 + 1.
    EXPECT_EQ(map->mMapStopBlockPos.at(10001)->mKey, 2);
}

TEST_F(MapData, LetsScriptsReadAndWriteTheCells)
{
    DisplayMap::mBlockData = {2, 3};
    DisplayMap::mWeightData = {2, 3};
    DisplayMap::mWeightData(1, 2) = 7;
    const auto lua = make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    // The script sees a grid as one list that counts from 1. Column 1, row 2 is entry 1 * 3 + 2 +
    // 1 = 6, where the weight is 7, so entry 5, cell (1, 1), becomes blocked.
    lua->run(R"(
        local map = client.DisplayMap
        map.cellsOf(map.mBlockData)[1 * 3 + 1 + 1] = map.cellsOf(map.mWeightData)[1 * 3 + 2 + 1] == 7
    )",
             "test", lua->newTable());
    EXPECT_TRUE(DisplayMap::mBlockData(1, 1));
}

TEST_F(MapData, HasHeightsAndNormalsOnA3DMap)
{
    for (const int32_t height : {0, 1500})
        cells.write(0, height, int16_t(1), int16_t(-2), int16_t(3), -1, int16_t(-1), 7);
    load(file("v2 GameMap3D", 1, 2));
    const InterSource::DisplayMapData& data = *NetLoaderMapData::mapdata;
    EXPECT_EQ(data.mAreaHeight(0, 1), 1.5f);
    EXPECT_EQ(data.mAreaNormal(0, 1), Vec3(1, -2, 3));
    EXPECT_EQ(data.mSwimData(0, 1), 7);
}

TEST_F(MapData, IsNotAnnouncedWhenDamagedOrForAMapThatWasLeft)
{
    allowError("processComplete error");
    map->mMapFile = "forest";
    load(file("GameMap", 1, 1));
    EXPECT_FALSE(NetLoaderMapData::mapdata);
    EXPECT_FALSE(DisplayMap::mMapVDMLoadDone);

    map->mMapFile = "town";
    // 65535 * 65535 cells are more than an int32_t can count, the lengths -1, 3 and 1 << 30 don't
    // fit the block, and 30 bytes end inside the header.
    for (const Bytes& damaged : {file("", 65535, 65535), file("", 1, 1, -1), file("", 1, 1, 3),
                                 file("", 1, 1, 1 << 30), Bytes(30)})
        load(damaged);
    cells.writeBytes(Bytes(17));  // more than one cell needs
    load(file("", 1, 1));
    EXPECT_EQ(announced, 0);
    // A damaged file still ends the load and sets the flag, though no listener hears of it.
    EXPECT_TRUE(DisplayMap::mMapVDMLoadDone);
}

}
