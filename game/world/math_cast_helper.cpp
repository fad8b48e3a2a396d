/*
 * Converts between cells, world, screen and interface, and holds the vector geometry for it. The
 * height of the ground is the longest path: GetAreaHeight picks the triangle of the cell with
 * JudgePointToLine, gets its plane from GetAreaNormal, and cuts it with a vertical line in
 * GetPlaneLineIntersectPoint. The functions keep no state, but they read the loaded map data and
 * the two cameras.
 */
#include "world/math_cast_helper.h"

#include "world/camera/camera_manager.h"
#include "world/map/display_map_data.h"
#include "world/map/net_loader_map_data.h"

using InterSource::DisplayMapData;

static constexpr int32_t cellSize = 48;
static constexpr int32_t flatCellHeight = 32;

Vec3 MathCastHelper::ParsePixelPositionToLogic(int32_t x, int32_t y)
{
    const float height = GetAreaHeight(x, y, x * cellSize, y * cellSize);
    return {float(x * cellSize), height, float(-y * cellSize)};
}

// The data has one height for each cell, that of its near corner. The far corners of the last
// column and row are as high as the near ones.
static Vec3 corner(const DisplayMapData& map, int32_t x, int32_t y)
{
    // Clamping keeps the index inside the data when the far corner of the last column or row is
    // asked for.
    const float height =
        map.mAreaHeight(std::min(x, map.mLogicWidth - 1), std::min(y, map.mLogicHeight - 1));
    return {float(x * cellSize), height, float(-y * cellSize)};
}

// A cell consists of two triangles. The diagonal between them begins at the cell's own corner.
float MathCastHelper::GetAreaHeight(int32_t logicX, int32_t logicY, int32_t curentPointX,
                                    int32_t currentPointZ)
{
    const Ref<DisplayMapData> map = InterSource::NetLoaderMapData::mapdata;
    if (!map || !map->mAreaHeight || logicX < 0 || logicX >= map->mLogicWidth || logicY < 0 ||
        logicY >= map->mLogicHeight)
        return 0;
    const Vec3 near = corner(*map, logicX, logicY), far = corner(*map, logicX + 1, logicY + 1);
    // Any height would do here, because the point only fixes the vertical line that is cut with
    // the plane.
    const Vec3 point{float(curentPointX), near.y, float(-currentPointZ)};
    // In cell (0, 0) the point (10, -40) is right of the diagonal and takes the corner at (0,
    // -48); (40, -10) takes the one at (48, 0). On the diagonal itself both triangles give the
    // same height.
    const Vec3 third = JudgePointToLine(near, far, point) < 0 ? corner(*map, logicX, logicY + 1)
                                                              : corner(*map, logicX + 1, logicY);
    return GetPlaneLineIntersectPoint(GetAreaNormal(near, far, third), near, {0, 1, 0}, point).y;
}

// Goes through pixels: the main camera projects the point, and the interface's camera turns the
// pixel into its own space. Without isKeepZAxis the z of the first camera is dropped in between.
Vec3 MathCastHelper::WorldToScreenPos(Vec3 point, bool isKeepZAxis)
{
    Vec3 pixel = CameraManager::MainCamera()->worldToScreen(point);
    if (!isKeepZAxis)
        pixel.z = 0;
    return CameraManager::QuillCamera()->screenToWorld(pixel);
}

Vec3 MathCastHelper::WorldToScreenPosOverNode(Vec3 point, const Ref<Node>& parent, bool isKeepZAxis)
{
    return parent->toLocal(WorldToScreenPos(point, isKeepZAxis));
}

Vec2 MathCastHelper::ScreenToLogic(float x, float y)
{
    const Vec3 point = CameraManager::MainCamera()->screenToWorld({x, y, 0});
    // The result keeps its fraction. The point (96, 64) is cell (2, 2).
    return {point.x / cellSize, point.y / flatCellHeight};
}

static float headingOf(Quat rotation)
{
    // Only the horizontal part of the forward vector counts. The heading is 0 along z and 90 along
    // x.
    const Vec3 forward = rotation * Vec3{0, 0, 1};
    return std::atan2(forward.x, forward.z) / degrees;
}

float MathCastHelper::SignedAngle(Quat a, Quat b)
{
    // The remainder brings the difference into -180 to 180. From 170 to -170 it is -340, which
    // becomes 20.
    return std::remainder(headingOf(b) - headingOf(a), 360.f);
}

float MathCastHelper::CameraFrontViewAngle()
{
    const Ref<Camera> camera = CameraManager::MainCamera();
    return AngleToRad(camera->fieldOfView * camera->aspect() / 2);
}

float MathCastHelper::AngleToRad(float angle)
{
    return angle * degrees;
}

float MathCastHelper::RadToAngle(float rad)
{
    return rad / degrees;
}

Vec3 MathCastHelper::GetTargetBoundPoint(Vec3 p1, Vec3 p2, float distance, float height)
{
    if (distance == 0)
        return p2;
    // From (0, 0, 0) past (3, 0, 4) with distance 5 and height 2, the result is (6, 2, 8).
    return p2 + normalized(p2 - p1) * distance + Vec3{0, height, 0};
}

Vec3 MathCastHelper::PointRotate3D(Vec3 target, Vec3 center, Vec3 axis, int32_t angle)
{
    const float rad = AngleToRad(float(angle));
    const Vec3 arm = target - center;
    // This is Rodrigues' formula. It holds only for an axis of length 1; another length would
    // distort the arm.
    return center + arm * std::cos(rad) + cross(axis, arm) * std::sin(rad) +
           axis * (dot(axis, arm) * (1 - std::cos(rad)));
}

Vec3 MathCastHelper::GetPlaneLineIntersectPoint(Vec3 planeVector, Vec3 planePoint, Vec3 lineVector,
                                                Vec3 linePoint)
{
    const float approach = dot(planeVector, lineVector);
    if (approach == 0)
        return {};
    // The length and sign of planeVector cancel out, so callers need not normalize it or mind the
    // order of the triangle's corners.
    return linePoint + lineVector * (dot(planeVector, planePoint - linePoint) / approach);
}

int32_t MathCastHelper::JudgePointToLine(Vec3 LinePntA, Vec3 LinePntB, Vec3 PntM)
{
    const Vec3 line = LinePntB - LinePntA, point = PntM - LinePntA;
    // Heights play no part. Doubles keep the small difference of two large products from being
    // lost to rounding.
    const double side = double(line.x) * point.z - double(line.z) * point.x;
    return (side > 0) - (side < 0);
}

Vec3 MathCastHelper::GetAreaNormal(Vec3 v1, Vec3 v2, Vec3 v3)
{
    return cross(v2 - v1, v3 - v1);
}

// Seen from a point inside the triangle, all three edges turn the same way.
bool MathCastHelper::Isinside(Vec3 point, Vec3 a, Vec3 b, Vec3 c)
{
    const Vec3 ab = GetAreaNormal(point, a, b), bc = GetAreaNormal(point, b, c),
               ca = GetAreaNormal(point, c, a);
    // The comparisons are strict, so a point on an edge or a corner, where a normal becomes zero,
    // counts as outside.
    return dot(ab, bc) > 0 && dot(ab, ca) > 0 && dot(bc, ca) > 0;
}
