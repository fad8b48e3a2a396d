#pragma once

#include "engine/names.h"

// The geometry that the world, its actors and the main screen share. Cell (x, y) of the map has its
// corner at (48 x, height, -48 y) in the world. Angles are degrees, unless they are called radians.
class MathCastHelper : public Object {
public:
    // Between the map, the world, the screen and the interface.
    static Vec3 ParsePixelPositionToLogic(int32_t x, int32_t y);  // the corner of a cell
    // Of the ground at the world's (curentPointX, -currentPointZ) in that cell; 0 outside the map.
    static float GetAreaHeight(int32_t logicX, int32_t logicY, int32_t curentPointX,
                               int32_t currentPointZ);
    // Where a part of the interface covers a point of the world, and where a child of `parent`
    // does.
    static Vec3 WorldToScreenPos(Vec3 point, bool isKeepZAxis = false);
    static Vec3 WorldToScreenPosOverNode(Vec3 point, const Ref<Node>& parent,
                                         bool isKeepZAxis = false);
    static Vec2 ScreenToLogic(float x, float y);  // on a flat map

    static float SignedAngle(Quat a, Quat b);  // the short turn from one heading to the other
    static float CameraFrontViewAngle();       // half of the view from left to right, in radians
    static float AngleToRad(float angle);
    static float RadToAngle(float rad);

    // So far beyond p2 on the way from p1, and so much higher.
    static Vec3 GetTargetBoundPoint(Vec3 p1, Vec3 p2, float distance, float height);
    static Vec3 PointRotate3D(Vec3 target, Vec3 center, Vec3 axis, int32_t angle);  // a unit axis
    // The origin for a line that never meets the plane.
    static Vec3 GetPlaneLineIntersectPoint(Vec3 planeVector, Vec3 planePoint, Vec3 lineVector,
                                           Vec3 linePoint);
    // Seen from above: 1 left of the line from A to B, -1 right of it, 0 on it.
    static int32_t JudgePointToLine(Vec3 LinePntA, Vec3 LinePntB, Vec3 PntM);
    static Vec3 GetAreaNormal(Vec3 v1, Vec3 v2, Vec3 v3);  // of any length
    bool Isinside(Vec3 point, Vec3 a, Vec3 b, Vec3 c);     // the triangle, without its edges
};
