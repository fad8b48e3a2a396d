/*
 * Changes properties of a node over time. Tweener::onFrame() turns the passed time into a share
 * from 0 to 1, bends it with the curve and hands it to apply(), which sets the property through
 * the pair of functions that the concrete tween gave to its base class. SpringMove keeps no share,
 * but works out in each frame what is left of the way from where the node is now. A spring, and a
 * tweener that plays once, disable themselves at the end and then raise `finished`.
 */
#include "engine/widgets/tweener.h"

#include "engine/base/clock.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"

#include <algorithm>

namespace engine {

void Tweener::toBeginning()
{
    forward_ = true;
    share_ = waited_ = 0;
    apply(eased(curve, 0));
}

void Tweener::play(bool forward)
{
    // share_ and waited_ stay as they are, so a change of direction midway sets out from the
    // present place and doesn't wait through a delay that is already over.
    forward_ = forward;
    setEnabled(true);
}

void Tweener::playOnce(float seconds)
{
    duration = seconds;
    delay = share_ = waited_ = 0;
    style = Style::Once;
    play(true);
}

void Tweener::onFrame()
{
    const float passed = realTime ? Clock::unscaledFrameTime() : Clock::frameTime();
    waited_ += passed;
    if (waited_ < delay)
        return;

    // A duration of 0 makes a whole step, so the end is reached in one frame without a division by
    // 0.
    const float step = duration > 0 ? passed / duration : 1;
    share_ += forward_ ? step : -step;
    const bool atEnd = forward_ ? share_ >= 1 : share_ <= 0;
    if (atEnd && style == Style::PingPong) {
        // What goes beyond the end is turned back: 1.1 on the way forward becomes 0.9 on the way
        // back. The clamp catches a frame that lasts longer than the whole way.
        share_ = std::clamp(forward_ ? 2 - share_ : -share_, 0.f, 1.f);
        forward_ = !forward_;
    }
    share_ = std::clamp(share_, 0.f, 1.f);
    apply(eased(curve, share_));
    if (atEnd && style == Style::Once) {
        // Disabling comes first, so that a listener of `finished` can play the tweener again
        // without having it switched off afterwards.
        setEnabled(false);
        finished();
    }
}

PositionTween::PositionTween()
    : VectorTween({[](const Node& node) { return node.localPosition(); },
                   [](Node& node, Vec3 value) { node.setLocalPosition(value); }})
{
}
RotationTween::RotationTween()
    : VectorTween({[](const Node& node) { return node.localEuler(); },
                   [](Node& node, Vec3 value) { node.setLocalEuler(value); }})
{
}
ScaleTween::ScaleTween()
    : VectorTween({[](const Node& node) { return node.localScale(); },
                   [](Node& node, Vec3 value) { node.setLocalScale(value); }})
{
}
AlphaTween::AlphaTween()
    : NumberTween({[](const Node& node) {
                       const auto widget = node.component<Widget>();
                       return widget ? widget->alpha() : node.component<Panel>()->alpha();
                   },
                   [](Node& node, float value) {
                       if (const auto widget = node.component<Widget>())
                           widget->setAlpha(value);
                       else
                           node.component<Panel>()->setAlpha(value);
                   }})
{
}
WidthTween::WidthTween()
    : NumberTween({[](const Node& node) { return float(node.component<Widget>()->width()); },
                   [](Node& node, float value) {
                       node.component<Widget>()->setWidth(int(std::lround(value)));
                   }})
{
}
HeightTween::HeightTween()
    : NumberTween({[](const Node& node) { return float(node.component<Widget>()->height()); },
                   [](Node& node, float value) {
                       node.component<Widget>()->setHeight(int(std::lround(value)));
                   }})
{
}

Ref<SpringMove> SpringMove::begin(const Ref<Node>& node, Vec3 target, float strength)
{
    Ref<SpringMove> spring = node->component<SpringMove>();
    if (!spring)
        spring = node->add<SpringMove>();
    spring->target = target;
    spring->strength = strength;
    spring->setEnabled(true);
    return spring;
}

void SpringMove::onFrame()
{
    constexpr float arrived = 0.01f;
    const Vec3 place = node()->localPosition();
    // In each millisecond the node covers `strength` thousandths of the way that is left.
    const float left =
        std::pow(std::max(1 - strength * 0.001f, 0.f), Clock::unscaledFrameTime() * 1000);
    // With strength 10 and a frame of 16 ms, `left` is 0.99 to the power of 16, about 0.85. The
    // power makes the speed independent of the frame rate.
    Vec3 next = lerp(target, place, left);
    // The rest of the way shrinks by a factor and needn't ever become 0, so the last hundredth is
    // jumped.
    const bool ends = distance(next, target) < arrived;
    if (ends)
        next = target;

    if (const auto view = node()->component<ScrollView>())
        view->moveBy(Vec2(next - place));
    else {
        node()->setLocalPosition(next);
        if (const auto around = node()->above<ScrollView>())
            around->updateBars();
    }
    if (ends) {
        setEnabled(false);
        finished();
    }
}

}
