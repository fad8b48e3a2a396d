/*
 * Follows the target's health and animates its bars. Every 0.3 seconds watch() calls
 * UpdateBossBlood, which compares the health with m_lastBossBlood, redraws the bars and, after a
 * visible loss, starts the trail and the shake. InitData has to set target and m_bloodNum before
 * the loop starts.
 */
#include "actors/hero/player3d_main.h"
#include "bosses/boss_head/boss_head_controller_data.h"
#include "engine/animation/tween.h"
#include "protocol/records/ghost.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

Routine BossHeadControllerData::watch()
{
    constexpr double interval = 0.3;
    for (;;) {
        co_await seconds(interval);
        UpdateBossBlood();
    }
}

void BossHeadControllerData::UpdateBossBlood()
{
    const bool hasTarget = DisplayMap::mTarget && DisplayMap::mTarget->AttackTarget();
    if (!hasTarget || target->mHp <= 0)
        return node()->setActive(false);
    constexpr float leastSeen = 0.01f;
    const int64_t before = std::exchange(m_lastBossBlood, target->mHp);
    const Ref<Sprite>& bar = isPlayer() ? sprite_curBlood : m_curBloodSpr;
    // The old fill has to be read before drawBars overwrites it.
    const float last = bar->fillAmount();
    const float shown = (isPlayer() ? player_HpTF : m_hpTF)->fillAmount();
    drawBars();
    const float fill = bar->fillAmount();
    // A gain, or a change below 0.01 of a bar, moves the trail along at once. After a loss with
    // the trail at 0.2 and the next bar at 0.7, the trail starts at 1 and shrinks to 0.7.
    if (before <= target->mHp || std::abs(last - fill) < leastSeen)  // only a loss leaves a trail
        return trail(fill, fill);
    // If a bar was emptied, the next one trails from its full end.
    trail(shown < fill ? 1 : shown, fill);
    shake();
}

// Returns the picture of a bar. The colours change from bar to bar, counted from the top one.
static Text colourOf(int32_t place)
{
    static constexpr const char* colours[] = {"hong", "lv", "cheng", "lan", "zi"};
    return fmt::format("img_jindutiao{}", colours[place % 5]);
}

void BossHeadControllerData::drawBars()
{
    if (isPlayer())
        return sprite_curBlood->setFillAmount(float(target->mHp) /
                                              float(std::max<int64_t>(target->mMaxHp, 1)));
    const auto bars = StackedBars::of(target->mHp, target->mMaxHp, m_bloodNum);
    const bool isSingle = m_bloodNum == 1;
    // With three of five bars left the place is 3, and the bar below takes the colour of place 4.
    const int32_t place = m_bloodNum - bars.left + 1;
    m_curBloodSpr->setFillAmount(bars.fill);
    m_curBloodSpr->setSpriteName(colourOf(isSingle ? 0 : place));
    m_nextBloodSpr->node()->setActive(bars.left > 1);
    m_nextBloodSpr->setSpriteName(colourOf(place + 1));
    m_hpNum->setText(isSingle ? "" : fmt::format("X{}", bars.left));
}

void BossHeadControllerData::trail(float from, float to)
{
    constexpr float duration = 0.25f;
    const Ref<Sprite>& behind = isPlayer() ? player_HpTF : m_hpTF;
    // A running animation would keep changing the fill, so it has to end before the new start is
    // set.
    Tweens::kill(behind);
    behind->setFillAmount(from);
    if (from != to)
        Tweens::fill(behind, to, duration);
}

void BossHeadControllerData::shake()
{
    constexpr float duration = 0.1f;
    // A blow during a shake is ignored; otherwise rest would be read from a displaced plate, which
    // would then drift away.
    if (std::exchange(mBossHead_IsDoingAnim, true))
        return;
    const Vec3 rest = Plate->localPosition();
    const List<Vec3> way{rest + Vec3{-7, 6, 0}, rest + Vec3{0, -4, 0}, rest + Vec3{7, 6, 0}, rest};
    Tweens::path(Plate, way, duration)->onComplete({this, [this] {
                                                        mBossHead_IsDoingAnim = false;
                                                    }});
}
