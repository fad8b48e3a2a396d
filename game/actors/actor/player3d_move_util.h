#pragma once

#include "engine/names.h"

class DisplayPixesObject;
class Player3D;
class Player3DMain;

// Calculations with the cells of a map. Directions go clockwise from 0, which is up; -1 is none.
class Player3DMoveUtil {
public:
    static constexpr int32_t cellSize = 48;  // pixels

    // Turn the server's numbers into pixels a second.
    static int32_t ConvertMoveSpeed(int32_t value);
    static int32_t ConvertMainMoveSpeed(int32_t value);
    static int32_t ConvertAttackSpeed(int32_t value);

    // Turn a cell into the scene's x and z of its centre, and a place in the scene into its cell.
    static float LogicXToPixelX(float x);
    static float LogicYToPixelY(float y);
    static Vec2 centreOf(int32_t x, int32_t y);
    static int32_t cellX(float sceneX);
    static int32_t cellY(float sceneZ);
    static float groundHeight(Vec2 scenePlace);

    static Vec2 NextPosition(int32_t dir, int32_t step, bool checkobj,
                             const Ref<DisplayPixesObject>& mover);
    static bool CanGoto(int32_t x, int32_t y, bool walkThrow);

    static float FormatAngle(float angle);  // whole degrees from 0 to 360
    // Returns the yaw at which `self` faces `target`. Their y is the scene's z.
    static float GetAngle(Vec3 target, Vec3 self);
    static int32_t GetDirection(int32_t nowX, int32_t nowY, int32_t nextX, int32_t nextY);
    static int32_t AttackDirHander(int32_t x, int32_t y, const Ref<Player3DMain>& hero);

    static float CalLogicDistance(const Ref<DisplayPixesObject>& a,
                                  const Ref<DisplayPixesObject>& b);           // cells
    static float CalDistance(const Ref<Player3D>& a, const Ref<Player3D>& b);  // pixels, squared
    static int32_t FindMinIndex(const List<float>& values);

    // Return the cell to which the hero or `mover` should go to reach what stands on a cell.
    static Vec2 NearDistanceAttackPointHandle(int32_t x, int32_t y, const Ref<Player3DMain>& hero);
    static Vec2 LongDistanceAttackPointHandle(int32_t x, int32_t y, const Ref<Player3DMain>& hero,
                                              int32_t dX, int32_t dY);
    static Vec2 FindPointToGo(int32_t targetX, int32_t targetY,
                              const Ref<DisplayPixesObject>& mover);
    static Vec2 GetHitOutPosition(Vec2 centre, float distance, float angle);
};
