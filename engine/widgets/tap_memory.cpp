/*
 * Decides whether a quick tap was meant for what the finger hit or for what lay there before.
 * press() judges a tap against the last lift, and allowsClick() builds on that verdict.
 * beginClick() and endClick() have to enclose the click's handlers, so that what these report
 * through spendTap() and refuseQuickTaps() counts for the next tap.
 */
#include "engine/widgets/tap_memory.h"

#include "engine/base/clock.h"
#include "engine/scene/node.h"
#include "engine/widgets/events.h"
#include "engine/widgets/panel.h"

#include <algorithm>

namespace engine {

static int questionsAsked = 0;
static bool isTapSpent = false;  // the click that is being handled has sent a request

void Ui::refuseQuickTaps()
{
    ++questionsAsked;
}

void Ui::spendTap()
{
    isTapSpent = true;
}

void TapPause::begin()
{
    seconds_ = 0;
    isInItsFrame_ = true;
}

void TapPause::passFrame()
{
    constexpr float longestFrame = 0.1f;
    // The frame that handled the tap is skipped, and a frame of 2 seconds adds only 0.1, so a
    // stall doesn't make a quick tap look slow.
    if (!std::exchange(isInItsFrame_, false))
        seconds_ += std::min(Clock::unscaledFrameTime(), longestFrame);
}

bool TapPause::isShort(double seconds) const
{
    return seconds_ <= seconds;
}

void TapMemory::passFrame()
{
    sinceTap_.passFrame();
    sinceClick_.passFrame();
}

bool TapMemory::isOver() const
{
    return !sinceTap_.isShort() && !sinceClick_.isShort();
}

void TapMemory::press(Vec2 place, const Ref<Node>& target)
{
    isQuick_ = sinceTap_.isShort();
    isRepeated_ =
        isQuick_ && length(place - place_) <= slip * Root::pixelsPerUnit() && !staysWhereTapped();
    if (!isRepeated_)
        hasMissed_ = !target;
}

bool TapMemory::isRepeated() const
{
    return isRepeated_;
}

// Returns whether what the player tapped last is still there. Then a quick tap beside it means its
// neighbour.
bool TapMemory::staysWhereTapped() const
{
    const Ref<Node> there = Ui::nodeAt(place_);
    return hasMissed_ ? !there : staysClicked() && there == clicked_;
}

bool TapMemory::staysClicked() const
{
    return clicked_ && questionsThen_ == questionsAsked;
}

void TapMemory::lift(Vec2 place)
{
    sinceTap_.begin();
    place_ = place;
}

bool TapMemory::allowsClick(const Ref<Node>& node) const
{
    if (clicked_ != node)
        return !isRepeated_;
    return staysClicked() ? !hasSent_ || !sinceClick_.isShort() : !isRepeated_ && !isQuick_;
}

bool TapMemory::beginClick(const Ref<Node>& node)
{
    // Has to be worked out before sinceClick_ begins anew. Three quick clicks on a button give
    // false, true, false, as the third starts a new pair.
    isSecond_ = sinceClick_.isShort() && clicked_ == node && !isSecond_;
    sinceClick_.begin();
    clicked_ = node;
    // Noted before the handlers run, so a question that they raise makes staysClicked() false.
    questionsThen_ = questionsAsked;
    isTapSpent = false;
    return isSecond_;
}

void TapMemory::endClick(bool takesQuickTaps)
{
    constexpr int none = -1;
    hasSent_ = isTapSpent && !takesQuickTaps;
    // The count starts at 0 and goes up, so -1 doesn't match it.
    if (!clicked_ || !clicked_->activeInTree())  // another button may take its place
        questionsThen_ = none;
}

}
