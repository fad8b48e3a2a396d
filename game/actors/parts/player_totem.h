#pragma once

#include "engine/names.h"

class Player3D;
class Player3DAnimator;

// Makes a model float beside a figure and follow it over the ground.
class PlayerTuTeng : public Component {
public:
    void SetPlayer(const Ref<Player3D>& pl, int32_t model_id);
    void AutoFly();  // begins to follow
    void InitPosition();
    float GetRealX() const;
    float GetRealY() const;

    float offsetWidth = 100, offsetWidthy = 0;  // from the figure, along x and z
    float offsetHeight = 150;                   // above the ground
    float updownSpeed = 100;
    float threshod = 5;            // if its height is wrong by less than this, it stays
    float resetHeightValue = 100;  // if by more than this, it jumps to the right height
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
    double time = 0;    // the real time of the last frame
    float cutTime = 0;  // seconds since the last frame
    float moveTargetPixelX = 0, moveTargetPixelY = 0, targetY = 0;
    float moveSpeed = 300;
};

// The seal, which follows on the other side of the figure.
class PlayerFabao : public PlayerTuTeng {
protected:
    void onStart() override;
};
