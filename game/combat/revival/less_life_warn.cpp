/*
 * Pulses a red frame by moving the panel's alpha up and down. Without a shine, onFrame calls
 * JudgeIfCouldShine on each frame; during one, only after shineTime has passed shineTimeTotal.
 * RedShine then draws the verdict if couldShow permits. A reported blow counts for 0.2 seconds
 * through isGetHurt, and a loss of health is found by comparing with lastHp.
 */
#include "combat/revival/less_life_warn.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/scene/camera.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"
#include "protocol/records/character.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/bq_window_mgr.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"

static bool hasHealthAtMost(int64_t percent)
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    // Multiplying both sides avoids a division by mMaxHp, and doing it in double avoids an integer
    // overflow. 299 of 1000 at 30 percent compares 29900 with 30000 and holds.
    return hero && double(hero->mHp) * 100 <= double(hero->mMaxHp) * double(percent);
}

// The shine also lies in front of a tabbed window, whose panels may stand higher than usual.
static int32_t depthOfShine()
{
    int32_t depth = 200;
    if (BqWindowMgr::Instance->FullshieldShowing())
        for (const Ref<Panel>& panel : BqWindowMgr::Instance->curWindow->node()->allBelow<Panel>())
            depth = std::max(depth, panel->depth() + 1);
    return depth;
}

void LessLifeWarn::TellGetHurt()
{
    // Only the first blow starts the timer. A second one 0.15 seconds later doesn't prolong the
    // state, which still ends 0.2 seconds after the first.
    if (!std::exchange(isGetHurt, true))
        callLater("StopHurtState", 0.2f);
}

void LessLifeWarn::StopHurtState()
{
    isGetHurt = false;
}

void LessLifeWarn::CloseRedShine()
{
    couldShow = shine = mChangeFlag = false;
    shineTime = 0;
    mLessLifeWarnPanel->setAlpha(0);
}

void LessLifeWarn::onFrame()
{
    if (!shine || shineTime > shineTimeTotal)
        JudgeIfCouldShine();
    if (couldShow)
        RedShine();
}

void LessLifeWarn::onDisable()
{
    constexpr int32_t restingDepth = 40;
    mLessLifeWarnPanel->setDepth(restingDepth);
}

void LessLifeWarn::JudgeIfCouldShine()
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    shine = false;
    if (!hero)
        return;
    // Compares and renews lastHp in one step, ahead of the return below, so that the next verdict
    // starts from the health seen here.
    const bool hasLost = hero->mHp < std::exchange(lastHp, hero->mHp);
    const bool isLow = hero->mHp > 0 && hasHealthAtMost(30);
    const bool isHitUnseen = hasLost && isGetHurt && BqWindowMgr::Instance->FullshieldShowing();
    shine = isLow || isHitUnseen;
    if (!shine)
        return;
    shineTime = 0;
    mLessLifeWarnPanel->setDepth(depthOfShine());
    // A shine for a hidden blow starts from dark. For low health the alpha is left alone, so that
    // the pulse runs on without a jump from one verdict to the next.
    if (!isLow) {
        mLessLifeWarnPanel->setAlpha(0);
        mChangeFlag = false;
    }
}

void LessLifeWarn::RedShine()
{
    if (!shine) {
        mChangeFlag = false;
        return mLessLifeWarnPanel->setAlpha(0);
    }
    shineTime += Clock::frameTime();
    mSpeed = hasHealthAtMost(10) ? 2 : hasHealthAtMost(20) ? 1.5f : 1;
    layOutEdges();

    const float step = Clock::frameTime() * (mChangeFlag ? -mSpeed : mSpeed);
    // The clamp makes both ends exact, so that the comparison below can turn the direction there.
    // From 0 to 1 takes one second at speed 1 and half a second at speed 2.
    const float alpha = std::clamp(mLessLifeWarnPanel->alpha() + step, 0.f, 1.f);
    mLessLifeWarnPanel->setAlpha(alpha);
    if (alpha == 0 || alpha == 1)
        mChangeFlag = alpha == 1;
}

// Each picture is turned so that its width runs along its edge.
void LessLifeWarn::layOutEdges()
{
    constexpr int32_t overlap = 10;
    // With the corner at (640, 360), the left and right pictures become 730 long, the upper and
    // lower ones 1290.
    const Vec3 corner = Global::mRTAnchor->node()->localPosition();
    const auto thickness = int32_t(CameraManager::QuillCamera()->orthographicSize);
    const auto lay = [&](const Ref<Sprite>& edge, Vec3 place, float halfLength) {
        edge->node()->setLocalPosition(place);
        edge->setSize(int32_t(2 * halfLength) + overlap, thickness);
    };
    lay(mLessLifeWarnBgL, {-corner.x, 0, 0}, corner.y);
    lay(mLessLifeWarnBgR, {corner.x, 0, 0}, corner.y);
    lay(mLessLifeWarnBgT, {0, corner.y, 0}, corner.x);
    lay(mLessLifeWarnBgB, {0, -corner.y, 0}, corner.x);
}
