/*
 * Draws the progress towards the next star and the stars already won. BarAnim either starts a
 * routine that widens the bar step by step or falls back on jumpTo, and both record the goal in
 * targetScale. layOutStars has to run before markNextStar, which relies on the number of stars it
 * stores.
 */
#include "growth/systems/blessing_bar.h"

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"

#include <fmt/format.h>

static constexpr float leastWidth = 0.001f;

// 30 of 120 points give 0.25. No points, or a need of 0, give 0.001, so the scale never becomes 0.
float BlessingBar::shareOf(int32_t points, int32_t needed)
{
    return needed == 0 ? leastWidth : std::clamp(float(points) / float(needed), leastWidth, 1.f);
}

void BlessingBar::onCreate()
{
    if (CritObj)
        critStart = CritObj->localPosition();
    setWidth(leastWidth);
}

// The routine that would hide the mark 暴击 (critical) ends with the page, so the mark is hidden
// here.
void BlessingBar::onDisable()
{
    if (CritObj)
        CritObj->setActive(false);
}

void BlessingBar::showPoints(int32_t points, int32_t needed)
{
    mPoint->setText(fmt::format("{}/{}", points, needed));
}

void BlessingBar::jumpTo(float percent)
{
    // A stopped run can't reach its own last step, so the effect is hidden here.
    running.stop();
    BarEffect->setActive(false);
    targetScale = percent;
    setWidth(percent);
}

void BlessingBar::BarAnim(float percent, bool levelup)
{
    // The comparison uses the goal of the last run, not the width now visible. With a goal of 0.5,
    // a new 0.4 without a won star is set at once, while 0.6 runs.
    if (!node()->activeInTree() || (!levelup && percent <= targetScale))
        return jumpTo(percent);
    targetScale = percent;
    running.start(run(percent, levelup));
}

// Starts at the width that the bar has now, even if the last run isn't over.
Routine BlessingBar::run(float percent, bool levelup)
{
    BarEffect->setActive(true);
    if (levelup) {
        ScaleTween::begin(mBar, fillSeconds, {1, 1, 1});
        co_await seconds(fillSeconds);
        // A cut-off run may have left the bar wider than the new goal. It then fills from empty
        // instead of shrinking.
        setWidth(leastWidth);
    } else if (mBar->localScale().x > percent)
        setWidth(leastWidth);
    ScaleTween::begin(mBar, fillSeconds, {percent, 1, 1});
    co_await seconds(2 * fillSeconds);
    BarEffect->setActive(false);
}

void BlessingBar::setWidth(float share)
{
    // A tween that is still running would overwrite the new scale in the next frame.
    if (const auto tween = mBar->component<ScaleTween>())
        tween->setEnabled(false);
    mBar->setLocalScale({share, 1, 1});
}

void BlessingBar::SetStar(int32_t level, int32_t won)
{
    for (int32_t i = 0; i < mStars.size(); ++i)
        mStars[i]->setSpriteName(i < level ? "img_hsexx" : "img_heisexx1");
    if (won > 0 && won <= mStars.size())
        starUp.play("starup_effect", mStars[won - 1], 0.5f);
    else
        starUp.hide();
}

void BlessingBar::layOutStars(int32_t count)
{
    starsOfGrade = count;
    for (int32_t i = 0; i < mStars.size(); ++i)
        mStars[i]->node()->setActive(i < count);
    // The grid must place the stars first, because the red points copy their positions below.
    mStars[0]->node()->above<Grid>()->reposition();
    for (int32_t i = 0; i < starRedPoints.size(); ++i)
        starRedPoints[i]->setLocalPosition(mStars[i]->node()->localPosition());
}

bool BlessingBar::markNextStar(int32_t star)
{
    // A star of -1 passes this test too but matches no point, so the function returns true
    // although nothing is marked.
    const bool isOfGrade = star < starsOfGrade;
    for (int32_t i = 0; i < starRedPoints.size(); ++i)
        starRedPoints[i]->setActive(isOfGrade && i == star);
    return starRedPoints.empty() || isOfGrade;
}

void BlessingBar::PlayCritEffect(int32_t crit)
{
    if (crit < 2)
        return;
    CritObj->setLocalPosition(critStart);
    CritObj->setActive(true);
    PositionTween::begin(CritObj, deltaAnimDuration, critStart + Vec3(0, deltaPosY, 0));
    critEnd.after(deltaAnimDuration, [this] { CritObj->setActive(false); });
}
