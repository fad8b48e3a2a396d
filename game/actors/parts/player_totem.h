#pragma once

#include "engine/names.h"

class Player3D;
class Player3DAnimator;

// Makes a model float beside an actor and follow it over the ground.
class PlayerTuTeng : public Component {
public:
    void SetPlayer(const Ref<Player3D>& pl, int32_t model_id);
    void AutoFly();  // begins to follow
    void InitPosition();
    float GetRealX() const;
    float GetRealY() const;

    float offsetWidth = 100, offsetWidthy = 0;  // from the actor, along x and z
    float offsetHeight = 150;                   // above the ground
    float updownSpeed = 100;
    float threshod = 5;            // so far from its height it stays,
    float resetHeightValue = 100;  // and from further than this it jumps there
    int32_t stopDis = 10;
    bool isFollowPlayerTurn = false;

protected:
    void onFrame() override;

private:
    void AdjustPosition();
    void MoveImpl();
    void UpDown();
    void Turn();
    void placeAt(Vec2 point);
    void setRunning(bool running);

    Ref<Player3D> player;
    Ref<Player3DAnimator> tutengAni;
    bool autoFly = false, isRun = false, isUp = true;
    double time = 0;    // real time of the last step
    float cutTime = 0;  // seconds since then
    float moveTargetPixelX = 0, moveTargetPixelY = 0, targetY = 0;
    float moveSpeed = 300;
};

// The seal: a follower on the other side.
class PlayerFabao : public PlayerTuTeng {
protected:
    void onStart() override;
};
