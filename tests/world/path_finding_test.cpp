/*
 * Draws small maps as text and checks the cells that FindRoad returns, start and end included, and
 * then the arithmetic of directions. useMap comes first, because it also starts a new list of
 * NPCs. Walls and weights are written after TheInit was given the data, so the search has to see
 * later changes to the grids.
 */
#include "tests/kit/client_test.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"
#include "world/map/tools_dir_helper.h"

namespace {

// Maps are drawn with S for the start, E for the end, # for a wall, ~ for a blocked cell without
// weight, N for an NPC, and X or Y for an end that is a wall or an NPC.
struct PathFinding : ClientTest {
    Vec2 start, end;

    PathFinding() { replace("UIManager", "Close"); }  // a new map closes the map panel

    Ref<InterSource::DisplayMapData> useMap(int32_t width, int32_t height)
    {
        const auto data = make<InterSource::DisplayMapData>();
        data->mLogicWidth = width;
        data->mLogicHeight = height;
        data->mBlockData = {width, height};
        data->mBkAreaData = {width, height};
        map->mMiniNpc = List<Ref<InterMsg::InterMapMiniNpc>>();
        DisplayMap::TheInit(data);
        return data;
    }
    void addNpc(int32_t x, int32_t y)
    {
        map->mMiniNpc.add(make<InterMsg::InterMapMiniNpc>());
        map->mMiniNpc.back()->mX = x;
        map->mMiniNpc.back()->mY = y;
    }
    void draw(const Lines& rows)
    {
        const auto data = useMap(int32_t(rows[0].size()), int32_t(rows.size()));
        for (int32_t y = 0; y < data->mLogicHeight; ++y)
            for (int32_t x = 0; x < data->mLogicWidth; ++x) {
                const auto is = [&](std::string_view signs) {
                    return signs.find(rows[y][x]) != signs.npos;
                };
                data->mBlockData(x, y) = is("#~X");
                data->mBkAreaData(x, y) = is("#X");
                start = is("S") ? Vec2{float(x), float(y)} : start;
                end = is("EXY") ? Vec2{float(x), float(y)} : end;
                if (is("NY"))
                    addNpc(x, y);
            }
    }
    static Text spelled(const List<Vec2>& path)
    {
        Text cells;
        // Coordinates are run together, (1, 2) as 12, so a drawn map must stay within ten cells a
        // side to be read clearly.
        for (const Vec2 cell : path)
            cells += std::to_string(int(cell.x)) + std::to_string(int(cell.y)) + " ";
        return path ? cells : "none";
    }
};

TEST_F(PathFinding, GoesRoundWallsAndNpcs)
{
    // The NPC at (2, 1) is approached from (1, 0), though the way already touches it at (2, 2):
    // the sides are tried in a fixed order, and the nearest isn't preferred. Corners of walls may
    // be cut, as from 01 to 12.
    const struct {
        const char* what;
        Lines map;
        Text path;
    } cases[] = {
        {"diagonal first", {"S...", "....", "...E"}, "00 11 22 32 "},
        {"round a wall", {"S#E", ".#.", "..."}, "00 01 12 21 20 "},
        {"round NPCs", {"SNE", ".N.", "..."}, "00 01 12 21 20 "},
        {"over a gap", {"S~E", ".#.", "..."}, "00 10 20 "},
        {"into a blocked end", {"S.X"}, "00 10 20 "},
        {"to an NPC's first free side", {"#...", "..Y.", "...S"}, "32 22 11 10 "},
        {"no side is free", {"S.#Y"}, "none"},
        {"walled off", {"S#E", ".#."}, "none"},
    };
    for (const auto& one : cases) {
        draw(one.map);
        EXPECT_EQ(spelled(DisplayMap::FindRoad(start, end)), one.path) << one.what;
        // The second search must not be led astray by what the first left behind.
        EXPECT_EQ(spelled(DisplayMap::FindRoad(start, end)), one.path) << one.what << ", again";
    }
}

TEST_F(PathFinding, StaysInsideTheGrid)
{
    useMap(4, 3);
    addNpc(400, -7);
    EXPECT_EQ(spelled(DisplayMap::FindRoad({2, 1}, {2, 1})), "21 ");
    // Cut to an integer, -0.5 would become 0 and look like a cell, so the range has to be checked
    // before that. NaN is neither below 0 nor beyond the edge, so asking just for these would let
    // it through.
    for (const Vec2 outside : {Vec2{4, 0}, {0, 3}, {-0.5f, 0}, {std::nanf(""), 1}, {1e30f, 1}}) {
        EXPECT_FALSE(DisplayMap::FindRoad({1, 1}, outside));
        EXPECT_FALSE(DisplayMap::FindRoad(outside, {1, 1}));
    }
}

TEST_F(PathFinding, HeedsWeightsOnlyOnLongWays)
{
    const auto data = useMap(40, 3);
    data->mBkAreaData(10, 1) = 500;
    EXPECT_TRUE(DisplayMap::FindRoad({0, 1}, {30, 1}).contains({10, 1}));
    // Weights count for 31 steps but not for 30. Stepping aside diagonally costs no extra cell, so
    // the way still has 31 + 1 cells.
    const List<Vec2> longWay = DisplayMap::FindRoad({0, 1}, {31, 1});
    EXPECT_EQ(longWay.size(), 32);
    EXPECT_FALSE(longWay.contains({10, 1}));
}

TEST(Directions, AreFoundAgainFromTheirSteps)
{
    using Dir = ToolsDirHelper;
    for (int32_t dir = 0; dir < Dir::DIR_NUMBER; ++dir)
        EXPECT_EQ(Dir::Diff2Dir(5 * Dir::NextX(0, dir), 5 * Dir::NextY(0, dir)), dir);
    EXPECT_EQ(Dir::Diff2Dir(-100, -1), Dir::DIR_LEFT);
    // y grows downwards, so -5 is up; 10 to 5, about 27 degrees off the axis, already counts as a
    // diagonal.
    EXPECT_EQ(Dir::Diff2Dir(10, -5), Dir::DIR_UP_RIGHT);
    EXPECT_EQ(Dir::NextX(7, 8), 7);
    EXPECT_EQ(Dir::NextDir(7, 5), 0);
    EXPECT_EQ(Dir::NextDir(0, -6), 6);
}

}
