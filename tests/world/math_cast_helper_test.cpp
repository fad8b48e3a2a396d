/*
 * Checks the geometry of the map with cases worked out by hand: ground heights between cells,
 * points and turns in space, and the way from the world through its camera to the interface.
 * Ground heights come from map data in a static member, so the test that sets it clears it again.
 */
#include "world/math_cast_helper.h"

#include "engine/platform/device.h"
#include "engine/scene/camera.h"
#include "world/map/display_map_data.h"
#include "world/map/net_loader_map_data.h"

#include <gtest/gtest.h>

using InterSource::NetLoaderMapData;
using Math = MathCastHelper;

namespace {

testing::AssertionResult isAt(Vec3 point, Vec3 wanted)
{
    if (distance(point, wanted) < 0.01f)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << point.x << ", " << point.y << ", " << point.z;
}

TEST(Ground, IsTwoTrianglesACellUpToTheMapsEdge)
{
    EXPECT_EQ(Math::GetAreaHeight(0, 0, 0, 0), 0) << "without a map";
    const auto map = make<InterSource::DisplayMapData>();
    map->mLogicWidth = map->mLogicHeight = 2;
    NetLoaderMapData::mapdata = map;
    EXPECT_EQ(Math::GetAreaHeight(0, 0, 0, 0), 0) << "on a flat one";

    map->mAreaHeight = {2, 2};
    // A cell is 48 wide and split along the diagonal from its own corner to the one of (1, 1). At
    // x 36, z 12 the corners 10, 50 and 20 count: 10 + 0.75 * 40 - 0.25 * 30 = 32.5. In the last
    // column the edge heights go on, so (90, 24) gives 50 - 0.5 * 30 = 35; outside the map it is
    // 0.
    map->mAreaHeight(0, 0) = 10;
    map->mAreaHeight(1, 0) = 50;
    map->mAreaHeight(0, 1) = -30;
    map->mAreaHeight(1, 1) = 20;
    struct {
        int32_t cellX, cellY, x, z;
        float height;
    } const cases[] = {
        {0, 0, 0, 0, 10},     {0, 0, 24, 24, 15}, {0, 0, 24, 0, 30},  {0, 0, 0, 24, -10},
        {0, 0, 36, 12, 32.5}, {1, 0, 90, 24, 35}, {0, 1, 24, 90, -5}, {1, 1, 90, 60, 20},
        {2, 0, 96, 0, 0},     {0, -1, 0, -5, 0},
    };
    for (const auto& [cellX, cellY, x, z, height] : cases)
        EXPECT_NEAR(Math::GetAreaHeight(cellX, cellY, x, z), height, 0.001) << x << ", " << z;
    EXPECT_TRUE(isAt(Math::ParsePixelPositionToLogic(0, 1), {0, -30, -48}));
    NetLoaderMapData::mapdata = nullptr;
}

TEST(Geometry, FindsPoints)
{
    const Vec3 up{0, 1, 0};
    // The first point lies 10 beyond the target as seen from (1, 0, 0): that way is (3, 0, 4), of
    // length 5, so x is 4 + 6 and z is 4 + 8, raised by 2. With a distance of 0 the target comes
    // back without the raise, and a line parallel to the plane gives the zero point.
    const std::pair<Vec3, Vec3> cases[] = {
        {Math::GetTargetBoundPoint({1, 0, 0}, {4, 0, 4}, 10, 2), {10, 2, 12}},
        {Math::GetTargetBoundPoint({1, 0, 0}, {4, 0, 4}, 0, 2), {4, 0, 4}},
        {Math::GetTargetBoundPoint({4, 0, 4}, {4, 0, 4}, 10, 2), {4, 2, 4}},
        {Math::PointRotate3D({1, 0, 0}, {}, up, 90), {0, 0, -1}},
        {Math::PointRotate3D({6, 7, 5}, {5, 5, 5}, up, -90), {5, 7, 6}},
        {Math::GetPlaneLineIntersectPoint(up, {0, 2, 0}, {1, -1, 0}, {0, 5, 1}), {3, 2, 1}},
        {Math::GetPlaneLineIntersectPoint(up, {}, {1, 0, 0}, {0, 5, 1}), {}},
    };
    for (const auto& row : cases)
        EXPECT_TRUE(isAt(row.first, row.second)) << "row " << &row - cases;
}

TEST(Geometry, TellsSidesAndTurns)
{
    struct {
        Vec3 point;
        int32_t side;
        bool isInside;
    } const cases[] = {{{5, 0, 3}, 1, true},
                       {{5, 0, -3}, -1, false},
                       {{5, 0, 0}, 0, false},
                       {{9, 0, 9}, 1, false},
                       {{0, 0, 10}, 1, false}};
    // A point on an edge or a corner of the triangle isn't inside.
    for (const auto& [point, side, isInside] : cases) {
        EXPECT_EQ(Math::JudgePointToLine({}, {10, 0, 0}, point), side);
        EXPECT_EQ(Math().Isinside(point, {}, {10, 0, 0}, {0, 0, 10}), isInside);
    }
    // Only the turn about the vertical counts, not the tilt of 20, and it takes the shorter way:
    // 190 degrees become -170.
    for (const auto& [from, to, turn] :
         {std::array{10.f, 50.f, 40.f}, {170, 190, 20}, {10, 200, -170}})
        EXPECT_NEAR(Math::SignedAngle(Quat::fromEuler({20, from, 0}), Quat::fromEuler({0, to, 0})),
                    turn, 0.01);
}

TEST(Cameras, PutTheInterfaceOverPointsOfTheWorld)
{
    const Ref<Node> world = Node::create("GameCamera"), ui = Node::create("UI");
    world->setTag("MainCamera");
    for (const auto& [node, halfHeight] :
         {std::pair(world, 96.f), {Node::create("Camera", ui), 360.f}}) {
        const Ref<Camera> camera = node->add<Camera>();
        camera->orthographic = true;
        camera->orthographicSize = halfHeight;
    }
    world->setLocalPosition({480, 0, -50});
    const Ref<Node> panel = Node::create("panel", ui);
    panel->setLocalPosition({0, 100, 0});

    // The interface shows 360 where the world shows 96, so 48 above the camera becomes 48 * 360 /
    // 96 = 180, and 80 as seen from a panel at 100.
    EXPECT_TRUE(isAt(Math::WorldToScreenPos({480, 48, 0}, true), {0, 180, 50}));
    EXPECT_TRUE(isAt(Math::WorldToScreenPosOverNode({480, 48, 0}, panel), {0, 80, 0}));
    const Vec2 cell =
        Math::ScreenToLogic(float(Device::screenWidth()) / 2, float(Device::screenHeight()));
    EXPECT_TRUE(isAt(Vec3(cell), {10, 3}));
    destroyNow(world);
    destroyNow(ui);
}

}
