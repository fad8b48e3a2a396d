#pragma once

#include "engine/names.h"

// The geometry that the world, its actors and the main screen share. Cell (x, y) of the map has its
// corner at (48 x, height, -48 y) in the world. Angles are degrees, unless they are called radians.
class MathCastHelper : public Object {
public:
    // Conversions between the map, the world, the screen and the interface.
    static Vec3 ParsePixelPositionToLogic(int32_t x, int32_t y);  // the corner of a cell
    // Returns the height of the ground at the world's point (curentPointX, -currentPointZ), which
    // lies in the given cell. Outside the map it is 0.
    static float GetAreaHeight(int32_t logicX, int32_t logicY, int32_t curentPointX,
                               int32_t currentPointZ);
    // Returns the place in the interface that covers a point of the world. The second function
    // gives it relative to `parent`.
    static Vec3 WorldToScreenPos(Vec3 point, bool isKeepZAxis = false);
    static Vec3 WorldToScreenPosOverNode(Vec3 point, const Ref<Node>& parent,
                                         bool isKeepZAxis = false);
    static Vec2 ScreenToLogic(float x, float y);  // for a flat map

    static float SignedAngle(Quat a, Quat b);  // from a's heading to b's, the short way
    static float CameraFrontViewAngle();       // half of the camera's width of view, in radians
    static float AngleToRad(float angle);
    static float RadToAngle(float rad);

    // Returns the point that lies `distance` beyond p2, seen from p1, and `height` above it.
    static Vec3 GetTargetBoundPoint(Vec3 p1, Vec3 p2, float distance, float height);
    static Vec3 PointRotate3D(Vec3 target, Vec3 center, Vec3 axis, int32_t angle);  // a unit axis
    // Returns the origin if the line never meets the plane.
    static Vec3 GetPlaneLineIntersectPoint(Vec3 planeVector, Vec3 planePoint, Vec3 lineVector,
                                           Vec3 linePoint);
    // Seen from above, returns 1 if M is left of the line from A to B, -1 if it is right of it, and
    // 0 if it is on it.
    static int32_t JudgePointToLine(Vec3 LinePntA, Vec3 LinePntB, Vec3 PntM);
    static Vec3 GetAreaNormal(Vec3 v1, Vec3 v2, Vec3 v3);  // the normal, of any length
    bool Isinside(Vec3 point, Vec3 a, Vec3 b, Vec3 c);  // whether the point is inside the triangle
};
