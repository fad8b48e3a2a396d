/*
 * Plays the change of the fight power: the number rolls to its new value, stands for a second and
 * fades out. A message brings both values, StartPlay sets arrow, colours and speed, and the
 * routine in show does the rest frame by frame. The routine and PlayPowerUpAnimation share
 * mOldAllce and mNewAllce, so a new message also steers a roll that is under way.
 */
#include "main_screen/top_left/power_animation.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/notice_places.h"

void PowerAnimation::onCreate()
{
    Reset();
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &PowerAnimation::OnUpdateCheckComplete);
    listen(LocalMsgType::PLAY_POWER_UP_ANIMATION, &PowerAnimation::PlayPowerUpAnimation);
    listen(LocalMsgType::ResetGameData, &PowerAnimation::Reset);
}

void PowerAnimation::OnUpdateCheckComplete()
{
    PreLoadEffect();
}

void PowerAnimation::PreLoadEffect()
{
    effectParent->setActive(true);
    mEffect1.play("xinghuizhanlitisheng_effect", effectParent->component<Sprite>());
}

void PowerAnimation::PlayPowerUpAnimation(const Value& change)
{
    if (!change.is<ValueMap>())
        return;
    const auto before = change.exact<ValueMap>().at("oldAllce").to<int64_t>();
    const auto after = change.exact<ValueMap>().at("newAllce").to<int64_t>();
    // A negative value on either side means that nothing is played.
    if (before < 0 || after < 0)
        return;
    node()->setActive(true);
    mOldAllce = double(before);
    mNewAllce = double(after);
    mDifference = after - before;
    // A roll in progress heads for the new value at once, as it reads the fields set above. Half a
    // second later StartPlay brings arrow and label up to date. More changes during that wait
    // don't queue a second call.
    if (!show.running())
        StartPlay();
    else if (!isCallPending("StartPlay"))
        callLater("StartPlay", 0.5f);
}

void PowerAnimation::StartPlay()
{
    ReSetAll();
    findPlace();
    const bool rises = mDifference > 0;
    // Twice the change per second makes each roll last about half a second: from 1000 to 1500 it
    // runs at 1000 points a second.
    const int64_t change = std::abs(mDifference), speed = toLong(2 * double(change));
    mArrow->setSpriteName(rises ? "img_lsejt" : "img_hsessjt1");
    mArrow->setFlip(rises ? Flip::None : Flip::Vertical);
    Label2->setText(fmt::format("[{}]{}", rises ? "0EFF43" : "F0451E", change));
    Label2->setEffectColor(rises ? Color::fromBytes(4, 58, 17) : Color::fromBytes(116, 42, 4));
    PreLoadEffect();
    show.start(rises ? UpAnim(speed) : DownAnim(speed));
}

// The banner moves as soon as a window opens or closes. Dialogs and tips lie over it. While a new
// function is announced, it moves to the top of the screen, in front of the announcement.
void PowerAnimation::findPlace()
{
    const bool isAnnouncing = UIManager::IsPanelDisplay("unlockpanel");
    const Vec2 place = isAnnouncing ? Vec2{0, 336} : noticePlaces::power();
    mMyPanel->setDepth(isAnnouncing ? 5240 : 4900);
    node()->setLocalPosition({place.x, place.y, isAnnouncing ? -30000.f : -27000.f});
}

void PowerAnimation::onFrame()
{
    findPlace();
}

void PowerAnimation::ReSetAll()
{
    show.stop();
    Label1->setText({});
    Label2->setText({});
    mMyPanel->setAlpha(1);
}

Routine PowerAnimation::UpAnim(int64_t speed)
{
    return roll(double(speed));
}

Routine PowerAnimation::DownAnim(int64_t speed)
{
    return roll(-double(speed));
}

Routine PowerAnimation::roll(double speed)
{
    // The text is written at least once, even if both values are equal. min and max stop exactly
    // on mNewAllce, so the comparison of doubles at the end does become equal.
    do {
        const double next = mOldAllce + Clock::frameTime() * speed;
        mOldAllce = speed > 0 ? std::min(next, mNewAllce) : std::max(next, mNewAllce);
        Label1->setText(std::to_string(toLong(mOldAllce)));
        SetTextPos();
        co_await nextFrame();
    } while (mOldAllce != mNewAllce);
    co_await AlphaDown();
}

Routine PowerAnimation::AlphaDown()
{
    co_await seconds(1);
    effectParent->setActive(false);
    // At 3 per second the fade takes a third of a second. The node stays active with alpha 0, and
    // ReSetAll makes it visible again for the next change.
    while (mMyPanel->alpha() > 0) {
        mMyPanel->setAlpha(std::max(mMyPanel->alpha() - 3 * Clock::frameTime(), 0.f));
        co_await nextFrame();
    }
}

void PowerAnimation::SetTextPos()
{
    // Follows the width of the number, which changes as digits come and go. With the number at 0
    // and 100 wide and an arrow 20 wide, the arrow stands at 134 and the change at 166.
    const float arrow = Label1->node()->localPosition().x + float(Label1->width()) + 34;
    TransformUtil::SetX(mArrow->node(), arrow);
    TransformUtil::SetX(Label2->node(), arrow + float(mArrow->width()) + 12);
}

void PowerAnimation::Reset()
{
    show.stop();
    // Without this, a StartPlay that is still waiting would begin a roll after the reset.
    cancelCalls("StartPlay");
    node()->setActive(false);
}
