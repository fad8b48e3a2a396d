/*
 * Moves scrolled content under a finger, the mouse wheel, scroll bars or a spring, and brings a
 * chosen child to rest in the middle. DragScroll hands presses and drags to a ScrollView, which
 * shifts its node at once and adds up the drag until onLateFrame() turns it into a speed. After
 * the lift the view glides on that speed until it is slow or passes an edge, where confine()
 * springs it back. CentreOnChild waits for dragFinished and then replaces the glide with a spring
 * of its own.
 */
#include "engine/widgets/scroll.h"

#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/touch_target.h"
#include "engine/widgets/tweener.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float slowest = 10;  // units a second; a slower view stands still
// A flick of 400 units a second thus glides roughly (400 - 10) / 4 = 97 units before it falls
// below `slowest`, after about 0.9 seconds.
constexpr float friction = 4;  // a view's speed falls by the factor exp(-friction) in a second
// The part of a drag that counts where there is nothing more to see.
constexpr float beyondEdge = 0.5f;
constexpr float springStrength = 13, centringStrength = 8;

Vec2 middleOf(const Panel& panel)
{
    const Vec4 region = panel.finalClipRegion();
    return {region.x, region.y};
}

}

void ScrollView::setHorizontalBar(const Ref<ScrollBar>& bar)
{
    horizontalBar_ = bar;
    link(bar, FillDirection::Right);
}

void ScrollView::setVerticalBar(const Ref<ScrollBar>& bar)
{
    verticalBar_ = bar;
    link(bar, FillDirection::Down);
}

void ScrollView::link(const Ref<ScrollBar>& bar, FillDirection direction)
{
    if (!bar)
        return;
    bar->direction = direction;
    const Callback<> follow(this, &ScrollView::followBars);
    // onStart() links a bar that a setter may have linked already. Removing the callback first
    // keeps a single entry, so one change isn't followed twice.
    bar->changed.remove(follow);
    bar->changed.add(follow);
}

void ScrollView::onStart()
{
    link(horizontalBar_, FillDirection::Right);
    link(verticalBar_, FillDirection::Down);
    if (!node()->component<Collider>())
        touchArea_ = node()->add<BoxCollider>();
    coverView();
    updateBars();
}

void ScrollView::resetPosition()
{
    stop();
    const auto [x, y] = axes();
    const Vec2 fitting = pivotOffset(contentPivot), longer = pivotOffset(overflowPivot);
    // setOffset() counts y from the top, but the pivot's y counts from the bottom, as in
    // wayBack().
    setOffset({x.hasMore() ? longer.x : fitting.x, 1 - (y.hasMore() ? longer.y : fitting.y)});
}

void ScrollView::setOffset(Vec2 fraction)
{
    const auto [x, y] = axes();
    // With content from 0 to 300 and a view from 0 to 100, the excess is 200, so x = 0.25 shifts
    // by -50. For y, 0 shifts by -200, which brings the tops together.
    shift({x.view.least - x.content.least - fraction.x * x.excess(),
           y.view.least - y.content.least - (1 - fraction.y) * y.excess()});
}

void ScrollView::moveBy(Vec2 units)
{
    movedNow_ = true;
    shift(units);
}

void ScrollView::confine(bool instant)
{
    const Vec2 way = wayBack();
    if (way == Vec2())
        return;
    speed_ = {};
    if (instant) {
        stop();
        shift(way);
    } else
        SpringMove::begin(node(), node()->localPosition() + Vec3(way), springStrength);
}

void ScrollView::shift(Vec2 units)
{
    if (!canMoveX())
        units.x = 0;
    if (!canMoveY())
        units.y = 0;
    if (units != Vec2()) {
        node()->setLocalPosition(node()->localPosition() + Vec3(units));
        const auto panel = node()->component<Panel>();
        panel->setClipOffset(panel->clipOffset() - units);
        coverView();
    }
    updateBars();
    moved();
}

void ScrollView::coverView()
{
    const auto panel = node()->component<Panel>();
    if (!touchArea_ || !panel)
        return;
    const Vec4 region = panel->finalClipRegion();
    touchArea_->setEnabled(panel->clipping() != Clipping::None);
    touchArea_->centre = {region.x, region.y};
    touchArea_->size = {region.z, region.w};
}

// An empty view counts as filled by the region that its layout has given it. So it goes back there,
// and what comes later is in view.
std::array<ScrollView::Axis, 2> ScrollView::axes() const
{
    const auto panel = node()->component<Panel>();
    const Vec4 view = panel->finalClipRegion();
    Bounds content = widgetBounds(node(), node());
    if (list_)
        content.include(list_->wholeRange(node()));
    if (content.empty) {
        const Vec2 middle = Vec2{view.x, view.y} - panel->clipOffset(),
                   half{view.z / 2, view.w / 2};
        content.include(Vec3(middle - half));
        content.include(Vec3(middle + half));
    }
    const Vec3 least = content.least, size = content.size();
    return {Axis{{least.x, size.x}, {view.x - view.z / 2, view.z}},
            Axis{{least.y, size.y}, {view.y - view.w / 2, view.w}}};
}

float ScrollView::Axis::wayBack(float pivot) const
{
    // Content of 60 in a view of 100 has an excess of -40, so a pivot of 0.5 puts its low end 20
    // above the view's.
    if (excess() <= 0)
        return view.least - content.least - pivot * excess();
    const float lowGap = content.least - view.least;
    const float highGap = view.least + view.size - content.least - content.size;
    // Longer content can't leave a gap at both ends. A gap at the low end needs a move down, one
    // at the high end a move up.
    return lowGap > 0 ? -lowGap : std::max(highGap, 0.f);
}

Vec2 ScrollView::wayBack() const
{
    // An endless list has no edge to return to, so neither confine() nor the slower drag beyond an
    // edge acts on it.
    if (list_ && !list_->limited())
        return {};
    const auto [x, y] = axes();
    const Vec2 pivot = pivotOffset(contentPivot);
    return {canMoveX() ? x.wayBack(pivot.x) : 0, canMoveY() ? y.wayBack(pivot.y) : 0};
}

bool ScrollView::hasMore(Vec2 way) const
{
    const bool isEndless = list_ && !list_->limited();
    const auto [x, y] = axes();
    const float aside = std::abs(way.x), upright = std::abs(way.y);
    return (canMoveX() && aside >= upright && (isEndless || x.hasMore())) ||
           (canMoveY() && upright >= aside && (isEndless || y.hasMore()));
}

void ScrollView::updateBars()
{
    // A bar that gets a new value may report a change, which leads through followBars() and
    // shift() back here. The flag breaks this circle.
    if (updatingBars_ || (!horizontalBar_ && !verticalBar_))
        return;
    updatingBars_ = true;
    const auto [x, y] = axes();
    updateBar(horizontalBar_, x, false);
    updateBar(verticalBar_, y, true);
    updatingBars_ = false;
}

void ScrollView::updateBar(const Ref<ScrollBar>& bar, const Axis& axis, bool fromTop)
{
    if (!bar)
        return;
    const bool needed = axis.hasMore();
    // How much is hidden below or to the left.
    const float hidden = axis.view.least - axis.content.least;
    // With 300 units of content, 100 of view and 50 hidden at the low end, this is 50 / 200 =
    // 0.25. A vertical bar counts from the top and gets 0.75.
    const float value = needed ? hidden / axis.excess() : 0;
    bar->setValue(needed && fromTop ? 1 - value : value);
    bar->setBarSize(needed ? axis.view.size / axis.content.size : 1);
    bar->node()->setActive(showBars == ShowBars::Always ||
                           (needed && (showBars == ShowBars::WhenNeeded || pressed_ || moving_)));
}

void ScrollView::followBars()
{
    if (updatingBars_)
        return;
    stop();
    setOffset(
        {horizontalBar_ ? horizontalBar_->value() : 0, verticalBar_ ? verticalBar_->value() : 0});
}

void ScrollView::press(bool down)
{
    pressed_ = down;
    if (down) {
        // stop() may freeze a spring halfway back from beyond the edge. Remembering this lets the
        // lift call confine() even if there was no drag.
        wasStopped_ = moving_;
        return stop();
    }
    // This comes before dragFinished, so that a handler such as CentreOnChild::recenter() can
    // replace the spring. In the other order, confine() would start its own over it.
    if (dragging_ || wasStopped_)
        confine(false);
    if (std::exchange(dragging_, false))
        dragFinished();
}

void ScrollView::pass(Ref<ScrollView>& held, const Ref<ScrollView>& next)
{
    if (held == next)
        return;
    if (held)
        held->press(false);
    held = next;
    if (held)
        held->press(true);
}

void ScrollView::drag(Vec2 pixels)
{
    if (!std::exchange(dragging_, true))
        dragStarted();

    Vec2 way = pixels;
    if (const auto camera = Ui::currentCamera()) {
        // The difference of two converted points leaves out the camera's own place. The parent's
        // space is the one in which localPosition() is measured.
        const Vec3 moved = camera->screenToWorld(Vec3(pixels)) - camera->screenToWorld({});
        way = Vec2(node()->parent() ? node()->parent()->world().inverse().direction(moved) : moved);
    }
    if (!canMoveX())
        way.x = 0;
    if (!canMoveY())
        way.y = 0;
    // Measured before the step: a view that is already beyond its edge follows at half the pace,
    // so 10 units of drag move it by 5.
    const Vec2 back = wayBack();
    if (back.x != 0)
        way.x *= beyondEdge;
    if (back.y != 0)
        way.y *= beyondEdge;
    dragged_ += way;
    moveBy(way);
}

void ScrollView::stop()
{
    speed_ = dragged_ = {};
    if (const auto spring = node()->component<SpringMove>())
        spring->setEnabled(false);
}

// Returns how far the mouse wheel moves this view. It moves the list below the pointer, by about a
// row for each notch.
static Vec2 turnedByWheel(const ScrollView& view)
{
    constexpr float unitsPerAxis = 80 / 0.002f;
    const float way = Input::axis("wheel") * unitsPerAxis;
    if (way == 0)
        return {};
    const Ref<Node> below = Ui::nodeAt(Input::pointer());
    if (!below || listMovedAt(below, {1, 1}).get() != &view)
        return {};
    return view.canMoveY() ? Vec2{0, -way} : Vec2{way, 0};
}

void ScrollView::onLateFrame()
{
    if (const Vec2 way = turnedByWheel(*this); way != Vec2()) {
        stop();
        moveBy(way);
        confine(true);
    }
    const float passed = Clock::unscaledFrameTime();
    if (pressed_) {
        // 20 units in 0.02 seconds are 1000 units a second, which take a resting view to 600 and
        // in the next such frame to 840. While the finger holds still, the speed fades, so a late
        // lift doesn't flick. A frame that took no time would divide by zero.
        if (passed > 0)
            speed_ = lerp(speed_, dragged_ / passed, 0.6f);
        dragged_ = {};
    } else if (length(speed_) > slowest) {
        moveBy(speed_ * passed);
        speed_ = speed_ * std::exp(-friction * passed);
        // Past an edge this sets the speed to zero, so the spring takes over from the glide.
        confine(false);
    } else
        speed_ = {};

    const auto spring = node()->component<SpringMove>();
    const bool moves = std::exchange(movedNow_, false) || pressed_ || (spring && spring->enabled());
    const bool wasMoving = std::exchange(moving_, moves);
    if (wasMoving && !moving_) {
        // moving_ and pressed_ are false by now, so this hides bars that are set to WhileMoving.
        updateBars();
        stopped();
    }
}

void DragScroll::onPress(bool down)
{
    dragging_ = false;
    // The direction isn't known yet. The press takes the view around the node, which stops its
    // glide, and the first onDrag() may pass the finger on to another.
    ScrollView::pass(moved_, down ? chosen(node()->above<ScrollView>()) : nullptr);
}

void DragScroll::onDrag(Vec2 pixels)
{
    if (!std::exchange(dragging_, true))
        ScrollView::pass(moved_, chosen(listMovedAt(node(), pixels)));
    if (moved_)
        moved_->drag(pixels);
}

// Returns the view that this link moves. If another link on the node names the view around it, that
// view is left to the other link, or it would move at double speed.
Ref<ScrollView> DragScroll::chosen(const Ref<ScrollView>& around) const
{
    if (view)
        return view;
    for (const Ref<DragScroll>& link : node()->components<DragScroll>())
        if (link->view && link->view == around)
            return nullptr;
    return around;
}

void CentreOnChild::onStart()
{
    node()->above<ScrollView>()->dragFinished.add({this, &CentreOnChild::recenter});
    if (!centred_)
        recenter();
}

void CentreOnChild::recenter()
{
    constexpr float lookAhead = 0.1f;  // seconds for which a flick would go on
    const auto view = node()->above<ScrollView>();
    // Content moves with the speed, so the child that would reach the middle lies that far behind
    // it: at 500 units a second upwards, 50 units below.
    const Vec2 middle = middleOf(*view->node()->component<Panel>()) - view->speed() * lookAhead;
    const auto fromMiddle = [&](const Ref<Node>& child) {
        return distance(view->node()->toLocal(child->position()), Vec3(middle));
    };
    Ref<Node> nearest;
    for (const Ref<Node>& child : node()->children())
        if (child->active() && (!nearest || fromMiddle(child) < fromMiddle(nearest)))
            nearest = child;
    if (nearest)
        centreOn(nearest);
}

void CentreOnChild::centreOn(const Ref<Node>& child)
{
    const auto view = node()->above<ScrollView>();
    const Vec2 way = middleOf(*view->node()->component<Panel>()) -
                     Vec2(view->node()->toLocal(child->position()));
    // Clears the speed too, or the glide in onLateFrame() would go on beside the spring.
    view->stop();
    centred_ = child;
    centring(child);
    const Vec3 target = view->node()->localPosition() +
                        Vec3(view->canMoveX() ? way.x : 0, view->canMoveY() ? way.y : 0);
    const auto spring = SpringMove::begin(view->node(), target, centringStrength);
    const Callback<> end(this, &CentreOnChild::arrived);
    spring->finished.remove(end);
    spring->finished.add(end);
}

void CentreOnChild::arrived()
{
    const auto spring = node()->above<ScrollView>()->node()->component<SpringMove>();
    // confine() moves the same node with a SpringMove, and the end of that move must not report a
    // child as centred.
    spring->finished.remove({this, &CentreOnChild::arrived});
    finished(centred_);
}

}
