#pragma once

#include "engine/animation/tween.h"
#include "engine/names.h"

enum class EffectFunctionPlayMode { Once, Loop, PingPong };

// Changes a part of an effect over time, along a curve. The values are set in the effect's
// template.
class EffectFunction : public Component {
public:
    virtual void UpdateFun();  // called after every step

    EffectFunctionPlayMode mPlayMode = EffectFunctionPlayMode::Once;
    float mDuration = 1, mDelayTime = 0;  // seconds
    Ref<Curve> mCurve = make<Curve>(List<CurveKey>{{0, 0, 0, 1}, {1, 1, 1, 0}});
    bool mReverse = false, mIgnoreTimeScale = true, mPause = false;

    float mProgress = 0, mCurveValue = 0;
    bool mResPlay = false;  // a run ended before this step

protected:
    void onFrame() override;
    void rewind();

private:
    bool turnAtEnd();  // returns false if the function has ended for good

    double mStartTime = 0;
    float mElapseTime = 0;
    bool mStarted = false;
};

// A route that leads straight from each child of its node to the next.
class EffectRoute : public Component {
public:
    void prepare();  // notes where the children are now
    float length() const;
    // Returns the place in the world after the distance `gone`, and the direction of the route
    // there.
    Ray at(float gone) const;

private:
    List<Vec3> points;
};

// These two begin anew whenever their node is shown.
class EffectFunctionPath : public EffectFunction {
public:
    void UpdateFun() override;

    Ref<EffectRoute> circuit;
    float maxDis = 0, dis = 0, speed = 0;

protected:
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;

private:
    Vec3 originalPosition;
};

class EffectFunctionPosition : public EffectFunction {
public:
    void UpdateFun() override;

    Vec3 fromPosition, toPosition;

protected:
    void onCreate() override;
    void onDisable() override;

private:
    Vec3 originalPosition;
};

class EffectFunctionRotate : public EffectFunction {
public:
    void UpdateFun() override;

    Vec3 fromRotation, toRotation, currentRotation;  // degrees
};

class EffectFunctionScale : public EffectFunction {
public:
    void UpdateFun() override;

    Vec3 fromScale{1, 1, 1}, toScale{1, 1, 1};
};
