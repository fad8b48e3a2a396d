/*
 * Runs timed changes of scene objects. A tween lists itself as it is made, and the frame steps the
 * list: a step turns the time into a loop number and a share of that loop, bends the share by the
 * ease and hands it to a function that sets the value. A sequence is such a tween too, but its
 * share becomes a position in seconds, to which it seeks its own tweens. Callbacks may make, end
 * or restart tweens in the middle of a step. Curves stand apart and just compute a value from
 * their keys.
 */
#include "engine/animation/tween.h"

#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "engine/widgets/widget.h"

#include <algorithm>
#include <numbers>

namespace engine {

namespace {

constexpr float pi = std::numbers::pi_v<float>;

// These are the slow beginnings of the eases. A slow end is the same curve, mirrored.
float linear(float t)
{
    return t;
}
float sine(float t)
{
    return 1 - std::cos(t * pi / 2);
}
float quad(float t)
{
    return t * t;
}
float cubic(float t)
{
    return t * t * t;
}
float quart(float t)
{
    return t * t * t * t;
}
// Goes below 0 before it rises: at 0.5 it gives 0.25 * (1.35 - 1.70), about -0.09.
float back(float t)
{
    constexpr float overshoot = 1.70158f;
    return t * t * ((overshoot + 1) * t - overshoot);
}
float elastic(float t)
{
    constexpr float period = 0.3f;
    // The formula gives about -0.0005 at 0, so without this an OutElastic tween would stop
    // slightly beyond its end.
    if (t <= 0 || t >= 1)
        return t;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
}

enum class Side { In, Out, InOut };

struct EaseShape {
    float (*begin)(float);
    Side side;
};
// eased() uses the Ease as an index, so the order must be that of the enum. The assertion below
// checks just the number of entries.
constexpr EaseShape easeShapes[] = {
    {linear, Side::In},  {sine, Side::In},  {sine, Side::Out},     // Linear, InSine, OutSine
    {sine, Side::InOut}, {quad, Side::In},  {quad, Side::Out},     // InOutSine, InQuad, OutQuad
    {quad, Side::InOut}, {cubic, Side::In}, {cubic, Side::Out},    // InOutQuad, InCubic, OutCubic
    {quart, Side::Out},                                            // OutQuart
    {back, Side::In},    {back, Side::Out}, {elastic, Side::Out},  // InBack, OutBack, OutElastic
};
static_assert(std::size(easeShapes) == size_t(Ease::OutElastic) + 1);

}

// Out mirrors the curve in both directions, and InOut joins two curves of half the size. At 0.75,
// InOutQuad gives 1 - quad(0.5) / 2 = 0.875.
float eased(Ease ease, float t)
{
    const auto [begin, side] = easeShapes[size_t(ease)];
    if (side == Side::In || (side == Side::InOut && t < 0.5f))
        return side == Side::In ? begin(t) : begin(2 * t) / 2;
    return side == Side::Out ? 1 - begin(1 - t) : 1 - begin(2 - 2 * t) / 2;
}

// The tweens that the frame steps.
class RunningTweens {
public:
    static RunningTweens& all()
    {
        // Never destroyed, so tweens can still reach it while the program's static objects are
        // being destroyed.
        static RunningTweens& tweens = *new RunningTweens;
        return tweens;
    }

    // The list holds a reference, so a tween plays on even if nobody else keeps it. The flag
    // prevents a second entry, which would step it twice in a frame.
    void add(Tween& tween)
    {
        if (!std::exchange(tween.listed_, true))
            tweens_.push_back(&tween);
    }

    void step()
    {
        // A callback may add tweens, which can move the vector's memory. Hence the index and the
        // reference of its own, and the count from before, which leaves new tweens to the next
        // frame.
        for (size_t i = 0, count = tweens_.size(); i < count; ++i)
            step(*Ref<Tween>(tweens_[i]));
        // Tweens leave only after the loop, so that its indices stay valid. Clearing the flag lets
        // restart() list a finished tween again.
        std::erase_if(tweens_, [](const Ref<Tween>& tween) {
            const bool leaves = tween->done() || tween->sequenced_;
            tween->listed_ = !leaves;
            return leaves;
        });
    }

    // Calls kill() or complete() on the tweens of the target, but removes none, because it may run
    // inside step(), which relies on its indices. A tween within a sequence is passed over, as its
    // sequence answers for it.
    void end(const Ref<Object>& target, void (Tween::*how)())
    {
        for (size_t i = 0, count = tweens_.size(); target && i < count; ++i)
            if (const Ref<Tween> tween = tweens_[i];
                !tween->done() && !tween->sequenced_ && tween->allTargets(belongsTo, target))
                (*tween.*how)();
    }

private:
    RunningTweens()
    {
        App::addToFrame(App::Stage::Tweens, [this] { step(); });
    }

    static void step(Tween& tween)
    {
        if (!tween.playing() || tween.sequenced_)
            return;
        if (tween.allTargets(isDead, nullptr))
            return tween.kill();
        const float passed = tween.realTime_ ? Clock::unscaledFrameTime() : Clock::frameTime();
        // A tween whose step fails is ended, or it would fail again in every frame.
        if (!guard("a tween", [&] { tween.seek(tween.time_ + passed); }))
            tween.kill();
    }

    static bool isDead(const Ref<Object>& target, const Ref<Object>&) { return !target; }
    static bool belongsTo(const Ref<Object>& target, const Ref<Object>& wanted)
    {
        const Ref<Component> component = target.as<Component>();
        return target == wanted || (component && component->node() == wanted);
    }

    std::vector<Ref<Tween>> tweens_;
};

// `targeted_` remembers that there was a target, since `target_` becomes none when that is
// destroyed. Without it, such a tween would look like one that never had a target.
Tween::Tween(Ref<Object> target, float duration, Move move, Ease ease)
    : duration_(std::max(duration, 0.f)),
      target_(std::move(target)),
      targeted_(target_),
      move_(std::move(move)),
      ease_(ease)
{
    RunningTweens::all().add(*this);
}

Ref<Tween> Tween::ease(Ease ease)
{
    ease_ = ease;
    return this;
}
Ref<Tween> Tween::delay(float seconds)
{
    delay_ = seconds;
    return this;
}
Ref<Tween> Tween::loops(int count, Loop loop)
{
    loops_ = count;
    loop_ = loop;
    return this;
}
Ref<Tween> Tween::realTime()
{
    realTime_ = true;
    return this;
}
Ref<Tween> Tween::onStep(Callback<> callback)
{
    onStep_ = std::move(callback);
    return this;
}
Ref<Tween> Tween::onComplete(Callback<> callback)
{
    onComplete_ = std::move(callback);
    return this;
}

// Seeking to -1 puts the start value back and clears `completed_`. It must come before `turn_` is
// reset, because a tween that seems not to have begun ignores times before its delay is over. The
// start value found at the first step is used again.
void Tween::restart()
{
    killed_ = false;
    seek(-1);
    time_ = 0;
    turn_ = -1;
    playing_ = true;
    RunningTweens::all().add(*this);
}

void Tween::complete()
{
    if (!done() && loops_ >= 0)
        seek(length());
    killed_ = true;
}

double Tween::length() const
{
    return loops_ < 0 ? std::numeric_limits<double>::infinity()
                      : delay_ + duration_ * double(loops_);
}

// Does nothing once the target is destroyed, so a sequence can go on with its other tweens.
void Tween::move(float share)
{
    if (move_ && !(targeted_ && !target_))
        move_(share);
}

// Without a target the answer is no, so such a tween is neither ended as dead nor found by
// Tweens::kill().
bool Tween::allTargets(Test test, const Ref<Object>& wanted) const
{
    return targeted_ && test(target_, wanted);
}

void Tween::seek(double time)
{
    const bool ends = time >= length();
    const double turns = duration_ > 0 ? std::max(time - delay_, 0.0) / duration_ : 1;
    // At the end it stays in the last loop with a share of 1. With a delay of 1, a duration of 2
    // and 3 loops, time 6 gives loop 2 and share 0.5. Time 7 would give loop 3 and share 0, which
    // is the start again.
    const int turn = ends ? std::max(loops_, 1) - 1 : int(turns);
    time_ = time;
    // While the first delay lasts nothing moves, so the start value isn't read too early.
    if (killed_ || (time < delay_ && turn_ < 0))
        return;

    // A frame seldom falls exactly on the border of two loops, so the old loop is first brought to
    // its edge. With Restart, the new one is then entered at its other edge. A sequence needs both
    // to finish its last tweens and to rewind before it plays again.
    if (turn_ >= 0 && turn != turn_) {
        moveWithin(turn_, turn > turn_ ? 1 : 0);
        if (loop_ == Loop::Restart)
            moveWithin(turn, turn > turn_ ? 0 : 1);
    }
    turn_ = turn;
    moveWithin(turn, ends ? 1 : float(turns - turn));
    guard("a tween's step", [this] { onStep_(); });
    // `completed_` is set before the callback runs, so a Tweens::complete() within it finds the
    // tween done and doesn't call it again. Seeking back from the end clears the flag, so the next
    // arrival calls it once more.
    if (!killed_ && !std::exchange(completed_, ends) && ends)
        guard("a tween's completion", [this] { onComplete_(); });
}

// Mirrors the share before the ease, so the way back retraces the same curve. The check is made
// for each move, as an earlier one may have killed the tween.
void Tween::moveWithin(int turn, float share)
{
    const bool backward = loop_ == Loop::BackAndForth && turn % 2 == 1;
    if (!killed_)
        move(eased(ease_, backward ? 1 - share : share));
}

// Reads the tween's length at once, so its delay and loops must be set before. Appending 2
// seconds, joining 3 and appending again puts the tweens at 0, 0 and 3. Those with the same
// beginning keep the order in which they were added.
Ref<Sequence> Sequence::insert(float at, const Ref<Tween>& tween)
{
    tween->sequenced_ = true;
    tween->loops_ = std::max(tween->loops_, 1);  // a tween within a sequence can't be endless
    const auto place = std::ranges::upper_bound(items_, at, {}, &Item::at);
    items_.insert(place, {at, tween});
    lastAt_ = at;
    duration_ = std::max(duration_, at + float(tween->length()));
    return this;
}

// Only moves the end, where append() places the next tween. A join() after it still begins with
// the last tween.
Ref<Sequence> Sequence::wait(float seconds)
{
    duration_ += seconds;
    return this;
}

// A tween of no length completes as soon as the sequence reaches it. Rewinding clears that, so a
// looping sequence calls it in each loop.
Ref<Sequence> Sequence::call(Callback<> callback)
{
    return append(make<Tween>(nullptr, 0.f, nullptr)->onComplete(std::move(callback)));
}

void Sequence::move(float share)
{
    const float from = std::exchange(position_, share * duration_);
    const float to = position_;
    // Takes in whatever overlaps the stretch since the last step, so a long frame skips nothing.
    // From 1.0 to 1.5, a tween at 1.1 that lasts 0.2 is sought to 0.4 and so completes.
    const auto passes = [&](const Item& item) {
        return item.at <= std::max(from, to) &&
               item.at + float(item.tween->length()) >= std::min(from, to);
    };
    // A copy, because callbacks may insert tweens into this sequence.
    const std::vector<Item> items = items_;
    if (to >= from) {
        for (const Item& item : items)
            if (passes(item))
                item.tween->seek(to - item.at);
    } else
        for (auto item = items.rbegin(); item != items.rend(); ++item)
            if (passes(*item))
                item->tween->seek(to > item->at ? to - item->at : -1);
}

// Tweens without a target, such as those of call(), don't count. If there are no others, the
// answer is no.
bool Sequence::allTargets(Test test, const Ref<Object>& wanted) const
{
    bool any = false;
    for (const Item& item : items_) {
        if (item.tween->targeted_ && !item.tween->allTargets(test, wanted))
            return false;
        any |= item.tween->targeted_;
    }
    return any;
}

namespace Tweens {

namespace {

// Makes a tween that leads from what get() returns at its first step to the value `to`.
template<class T>
Ref<Tween> between(const Ref<Object>& target, float seconds, auto get, auto set, T to,
                   Ease ease = Ease::OutQuad)
{
    // `from` stays empty until the first step and is then kept, so in a sequence the tween starts
    // where the one before it left the value.
    auto move = [=, from = std::optional<T>()](float share) mutable {
        if (!from)
            from = get();
        set(lerp(*from, to, share));
    };
    return make<Tween>(target, seconds, std::move(move), ease);
}

}

Ref<Tween> number(std::function<float()> get, std::function<void(float)> set, float to,
                  float seconds, const Ref<Object>& target)
{
    return between(target, seconds, std::move(get), std::move(set), to);
}

Ref<Tween> moveLocal(const Ref<Node>& node, Vec3 to, float seconds)
{
    return between(
        node, seconds, [=] { return node->localPosition(); },
        [=](Vec3 place) { node->setLocalPosition(place); }, to);
}

Ref<Tween> moveLocalX(const Ref<Node>& node, float to, float seconds)
{
    // Reads the other coordinates anew in each step, so tweens of x and y can run side by side.
    const auto set = [=](float x) {
        const Vec3 place = node->localPosition();
        node->setLocalPosition({x, place.y, place.z});
    };
    return number([=] { return node->localPosition().x; }, set, to, seconds, node);
}

Ref<Tween> moveLocalY(const Ref<Node>& node, float to, float seconds)
{
    const auto set = [=](float y) {
        const Vec3 place = node->localPosition();
        node->setLocalPosition({place.x, y, place.z});
    };
    return number([=] { return node->localPosition().y; }, set, to, seconds, node);
}

Ref<Tween> scale(const Ref<Node>& node, Vec3 to, float seconds)
{
    return between(
        node, seconds, [=] { return node->localScale(); },
        [=](Vec3 scale) { node->setLocalScale(scale); }, to);
}

Ref<Tween> rotate(const Ref<Node>& node, Vec3 euler, float seconds, bool fullTurns)
{
    // Angles are blended as plain numbers here, so 0 to 360 is a whole turn. As rotations the two
    // are the same, and the node would stay still.
    if (fullTurns)
        return between(
            node, seconds, [=] { return node->localEuler(); },
            [=](Vec3 angles) { node->setLocalEuler(angles); }, euler);
    auto move = [=, from = std::optional<Quat>()](float share) mutable {
        if (!from)
            from = node->localRotation();
        node->setLocalRotation(slerp(*from, Quat::fromEuler(euler), share));
    };
    return make<Tween>(node, seconds, std::move(move));
}

Ref<Tween> jump(const Ref<Node>& node, Vec3 to, float power, int times, float seconds)
{
    auto move = [=, from = std::optional<Vec3>()](float share) mutable {
        if (!from)
            from = node->localPosition();
        // The part of the present leap that is done. With 2 leaps, a share of 0.25 gives 0.5, the
        // top, where 4 * 0.5 * 0.5 = 1 times `power`. At a share of 1 it is 0, so the node lands
        // on `to`.
        const float leap = share * float(times) - std::floor(share * float(times));
        const Vec3 height{0, power * 4 * leap * (1 - leap)};
        node->setLocalPosition(lerp(*from, to, share) + height);
    };
    return make<Tween>(node, seconds, std::move(move), Ease::Linear);
}

Ref<Tween> path(const Ref<Node>& node, List<Vec3> points, float seconds)
{
    auto move = [=, way = std::vector<Vec3>(), total = 0.f](float share) mutable {
        if (way.empty()) {
            way.push_back(node->localPosition());
            for (const Vec3& point : points.view()) {
                total += distance(way.back(), point);
                way.push_back(point);
            }
        }
        float left = share * total;
        size_t leg = 1;
        // Uses up whole legs until the rest falls within one. With legs of 3 and 1, a share of
        // 0.875 is 3.5, which is 0.5 into the second. The last leg is never passed, so rounding
        // can't lead beyond the list.
        while (leg + 1 < way.size() && left > distance(way[leg - 1], way[leg])) {
            left -= distance(way[leg - 1], way[leg]);
            ++leg;
        }
        if (leg < way.size())
            node->setLocalPosition(way[leg - 1] + normalized(way[leg] - way[leg - 1]) * left);
    };
    return make<Tween>(node, seconds, std::move(move), Ease::Linear);
}

Ref<Tween> fade(const Ref<Widget>& widget, float alpha, float seconds)
{
    return number([=] { return widget->alpha(); }, [=](float a) { widget->setAlpha(a); }, alpha,
                  seconds, widget);
}

Ref<Tween> fill(const Ref<Sprite>& sprite, float to, float seconds)
{
    return number([=] { return sprite->fillAmount(); }, [=](float f) { sprite->setFillAmount(f); },
                  to, seconds, sprite);
}

Ref<Tween> width(const Ref<Widget>& widget, int to, float seconds)
{
    // The start is kept as a float and only the result is rounded, so rounding errors don't add
    // up.
    return number([=] { return float(widget->width()); },
                  [=](float width) { widget->setWidth(int(std::lround(width))); }, float(to),
                  seconds, widget);
}

Ref<Tween> height(const Ref<Widget>& widget, int to, float seconds)
{
    return number([=] { return float(widget->height()); },
                  [=](float height) { widget->setHeight(int(std::lround(height))); }, float(to),
                  seconds, widget);
}

// The sequence is already listed, so add its tweens before the frame steps it: an empty one
// completes in its first step.
Ref<Sequence> sequence()
{
    return make<Sequence>();
}

void kill(const Ref<Object>& target)
{
    RunningTweens::all().end(target, &Tween::kill);
}

void complete(const Ref<Object>& target)
{
    RunningTweens::all().end(target, &Tween::complete);
}

}

float Curve::at(float time) const
{
    const std::span<CurveKey> all = keys.view();
    if (all.empty())
        return 0;
    // Finds the first key that is later than `time`, so the two keys around it never have the same
    // time and `length` isn't 0. Where several keys share a time, the last one counts from there
    // on.
    const auto next = std::ranges::upper_bound(all, time, {}, &CurveKey::time);
    if (next == all.begin() || next == all.end())
        return next == all.begin() ? next->value : all.back().value;

    const CurveKey &a = next[-1], &b = *next;
    // Slopes are per unit of time, hence the factor `length` below. Between the values 0 and 10 at
    // times 0 and 2, flat slopes give 5 at time 1, and an `outSlope` of 4 adds 0.125 * 2 * 4 = 1.
    const float length = b.time - a.time, t = (time - a.time) / length;
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outSlope +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.inSlope;
}

}
