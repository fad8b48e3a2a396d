/*
 * Turns elapsed time into a progress between 0 and 1, bends it by a curve, and lets a subclass
 * apply the result in UpdateFun. onFrame waits out the delay, ends or restarts a finished run, and
 * then takes the step. EffectFunctionPath also asks an EffectRoute for the place at a distance, so
 * prepare must note the points before length and at are used.
 */
#include "actors/skill_effects/effect_functions.h"

#include "core/diagnostics/log.h"
#include "engine/base/clock.h"

void EffectFunction::UpdateFun() {}

void EffectFunction::onFrame()
{
    if (mPause)
        return;
    const double now = mIgnoreTimeScale ? Clock::realTime() : Clock::gameTime();
    if (!std::exchange(mStarted, true)) {
        mElapseTime = 0;
        mStartTime = now + mDelayTime;
    }
    if (now < mStartTime)
        return;
    // This tests the progress of the previous step, so the final value stays for a frame before
    // the run ends or turns.
    mResPlay = mReverse ? mProgress <= 0 : mProgress >= 1;
    if (mResPlay && !turnAtEnd())
        return;
    mElapseTime += mIgnoreTimeScale ? Clock::unscaledFrameTime() : Clock::frameTime();
    // A duration of 0 gives 1 here without a division. With a duration of 2, an elapsed time of
    // 0.5 gives 0.25, or 0.75 in reverse.
    const float share = mElapseTime < mDuration ? mElapseTime / mDuration : 1;
    mProgress = mReverse ? 1 - share : share;
    mCurveValue = mCurve->at(mProgress);
    UpdateFun();
}

bool EffectFunction::turnAtEnd()
{
    // Loop and PingPong go on in the same frame, and mStarted stays true so that the delay isn't
    // repeated.
    mElapseTime = 0;
    if (mPlayMode == EffectFunctionPlayMode::PingPong)
        mReverse = !mReverse;
    mPause = mPlayMode == EffectFunctionPlayMode::Once;
    mStarted = !mPause;
    return !mPause;
}

void EffectFunction::rewind()
{
    // Clearing mStarted makes the next step wait out the delay again and reset the elapsed time.
    mPause = mStarted = false;
    mProgress = 0;
}

void EffectRoute::prepare()
{
    points = {};
    for (const Ref<Node>& point : node()->children())
        points.add(point->position());
}

float EffectRoute::length() const
{
    float sum = 0;
    for (int i = 1; i < points.size(); ++i)
        sum += distance(points[i - 1], points[i]);
    return sum;
}

Ray EffectRoute::at(float gone) const
{
    // Without points the route is the node's own position. With legs of 3 and 4, a distance of 5
    // lies 2 along the second leg, and a distance beyond 7 gives the last point.
    Ray leg{points.empty() ? node()->position() : points.front(), {0, 0, 1}};
    for (int i = 1; i < points.size(); ++i) {
        const float span = distance(points[i - 1], points[i]);
        // Two points in the same place would cause a division by zero. The direction of the leg
        // before is kept.
        if (span == 0)
            continue;
        leg.direction = (points[i] - points[i - 1]) / span;
        if (gone <= span)
            return {leg.at(gone), leg.direction};
        leg.origin = points[i];
        gone -= span;
    }
    return leg;
}

void EffectFunctionPath::onCreate()
{
    originalPosition = node()->localPosition();
}

// Reads the route anew, because a pooled effect stands somewhere else each time.
void EffectFunctionPath::onEnable()
{
    if (!circuit)
        return LoggerHelper::Warning("EffectFunctionPath route is null!");
    circuit->prepare();
    dis = 0;
    maxDis = circuit->length();
    speed = mDuration > 0 ? maxDis / mDuration : 0;
}

void EffectFunctionPath::UpdateFun()
{
    if (!circuit)
        return;
    dis = mCurveValue * maxDis;
    const Ray here = circuit->at(dis);
    node()->setPosition(here.origin);
    node()->setRotation(Quat::looking(here.direction));
}

void EffectFunctionPath::onDisable()
{
    rewind();
    node()->setLocalPosition(originalPosition);
}

void EffectFunctionPosition::onCreate()
{
    originalPosition = node()->localPosition();
}

void EffectFunctionPosition::UpdateFun()
{
    node()->setLocalPosition(lerp(fromPosition, toPosition, mCurveValue));
}

void EffectFunctionPosition::onDisable()
{
    rewind();
    node()->setLocalPosition(originalPosition);
}

void EffectFunctionRotate::UpdateFun()
{
    // The angles are blended as numbers, so going from 0 to 360 makes a full turn.
    currentRotation = lerp(fromRotation, toRotation, mCurveValue);
    node()->setLocalEuler(currentRotation);
}

void EffectFunctionScale::UpdateFun()
{
    node()->setLocalScale(lerp(fromScale, toScale, mCurveValue));
}
