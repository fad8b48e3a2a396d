#pragma once

#include "core/time/delays.h"
#include "engine/animation/tween.h"
#include "engine/names.h"

// Components that move, turn or show a part of an effect. Their values are set in the effect's
// template. Times are seconds.

// Puts its node at `from` whenever it is shown, and moves it to `to` after a delay.
class SkillAnimationPosition : public Component {
public:
    Vec3 from, to;
    float delay = 0, duration = 1;

protected:
    void onEnable() override;
    void onDestroy() override;

private:
    Routine moveLater();

    Ref<Tween> move;
};

class EffectParticleController : public Component {
public:
    void ShowParticleObj(bool show);

    Ref<Node> mParticleObj;
};

// Delays its node each time that it is shown.
class EffectPlayDelay : public Delay {};

// These two spin their node around its own axes. The first also does so while the game's time
// stands still.
class EffectRotate : public Component {
public:
    float SpeedX = 0, SpeedY = 0, SpeedZ = 0;  // degrees a second

protected:
    void onFrame() override;
};

class EffectSelfRotate : public Component {
public:
    Vec3 rotate;
    float rotateSpeed = 1;

protected:
    void onFrame() override;
};

// Keeps its angles in the world, however its parent turns.
class LockTranRotate : public Component {
public:
    Vec3 rotate;

protected:
    void onFrame() override;
};

// Faces its target, or else the camera.
class LookAt : public Component {
public:
    Ref<Node> target;
    bool lockY = false;  // the node stays upright

protected:
    void onFrame() override;
};

// A crack in the ground. The children of its node appear one after the other, and vanish together.
class Dilie : public Component {
protected:
    void onEnable() override;

private:
    Routine crack();
};

// Makes the particles of its node circle around an axis.
class Vortex : public Component {
public:
    Vec3 direction{0, 0, 1};
    float strength = 1;
    bool useCurve = false;
    Ref<Curve> vortexOverLifetime;

protected:
    void onLateFrame() override;
};

// An effect that goes back to its pool two seconds after it was played.
class EffectInjure : public Component {
public:
    void Play();

    bool isSongShen = false;

private:
    Routine returnLater();
};

struct LoadWeaponEffectParam : Object {
    int32_t index = 0;
};
