#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"

namespace engine {

class Node;
class Sprite;
class Widget;

enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    OutQuart,
    InBack,
    OutBack,
    OutElastic,
};
float eased(Ease ease, float t);

enum class Loop { Restart, BackAndForth };

// A change over time of something in the scene. It plays from the moment it is made, in game time,
// and starts from the value that it finds at its first step. If its target is destroyed, it ends
// without onComplete.
class Tween : public Object {
public:
    // Moves the target to a part of its way. 0 is the start and 1 the end, but some eases go beyond
    // them.
    using Move = std::function<void(float)>;

    Tween(Ref<Object> target, float duration, Move move, Ease ease = Ease::OutQuad);

    Ref<Tween> ease(Ease ease);
    Ref<Tween> delay(float seconds);
    Ref<Tween> loops(int count, Loop loop = Loop::Restart);  // -1: endless
    Ref<Tween> realTime();
    Ref<Tween> onStep(Callback<> callback);
    Ref<Tween> onComplete(Callback<> callback);

    bool playing() const { return playing_ && !done(); }
    void play() { playing_ = true; }
    void pause() { playing_ = false; }
    void restart();
    void kill() { killed_ = true; }  // ends it where it stands, without onComplete
    void complete();  // moves it to its end, with onComplete; an endless one just stops

protected:
    using Test = bool (*)(const Ref<Object>& target, const Ref<Object>& wanted);

    virtual void move(float share);
    // Returns whether all the objects that it moves pass the test.
    virtual bool allTargets(Test test, const Ref<Object>& wanted) const;

    float duration_;

private:
    friend class Sequence;
    friend class RunningTweens;

    bool done() const { return killed_ || completed_; }
    double length() const;
    // Moves it to a time since its beginning, which includes its delay. A time below 0 means back
    // to its start.
    void seek(double time);
    void moveWithin(int turn, float share);

    Ref<Object> target_;
    const bool targeted_;
    Move move_;
    Callback<> onStep_, onComplete_;
    Ease ease_;
    Loop loop_ = Loop::Restart;
    int loops_ = 1;
    float delay_ = 0;
    double time_ = 0;  // seconds; a double, because endless tweens may run for hours
    int turn_ = -1;    // number of the loop that it is in; -1 before its first step
    bool realTime_ = false;
    bool playing_ = true;
    bool killed_ = false, completed_ = false;
    bool listed_ = false;     // it is among the tweens that the frame steps
    bool sequenced_ = false;  // a sequence steps it instead
};

// Several tweens that are played as one, after and beside one another. The sequence steps them
// instead of the frame.
class Sequence final : public Tween {
public:
    Sequence() : Tween(nullptr, 0, nullptr, Ease::Linear) {}

    Ref<Sequence> append(const Ref<Tween>& tween) { return insert(duration_, tween); }
    // Adds a tween that begins together with the last one.
    Ref<Sequence> join(const Ref<Tween>& tween) { return insert(lastAt_, tween); }
    Ref<Sequence> insert(float at, const Ref<Tween>& tween);
    Ref<Sequence> wait(float seconds);
    Ref<Sequence> call(Callback<> callback);

private:
    struct Item {
        float at;
        Ref<Tween> tween;
    };

    void move(float share) override;
    bool allTargets(Test test, const Ref<Object>& wanted) const override;

    std::vector<Item> items_;  // in the order in which they begin
    float lastAt_ = 0;
    float position_ = 0;
};

namespace Tweens {

Ref<Tween> moveLocal(const Ref<Node>& node, Vec3 to, float seconds);
Ref<Tween> moveLocalX(const Ref<Node>& node, float to, float seconds);
Ref<Tween> moveLocalY(const Ref<Node>& node, float to, float seconds);
Ref<Tween> scale(const Ref<Node>& node, Vec3 to, float seconds);
// Turns the node the short way round. With `fullTurns` it goes through all degrees between the
// present angles and the new ones.
Ref<Tween> rotate(const Ref<Node>& node, Vec3 euler, float seconds, bool fullTurns = false);
// Moves the node in `times` leaps, each as high as `power`, at a steady pace.
Ref<Tween> jump(const Ref<Node>& node, Vec3 to, float power, int times, float seconds);
// Moves the node straight from point to point, in local positions, at a steady pace.
Ref<Tween> path(const Ref<Node>& node, List<Vec3> points, float seconds);

Ref<Tween> fade(const Ref<Widget>& widget, float alpha, float seconds);
Ref<Tween> fill(const Ref<Sprite>& sprite, float to, float seconds);
Ref<Tween> width(const Ref<Widget>& widget, int to, float seconds);
Ref<Tween> height(const Ref<Widget>& widget, int to, float seconds);

// Changes any number. If a target is given, the tween ends when that is destroyed, and kill() and
// complete() find the tween by it.
Ref<Tween> number(std::function<float()> get, std::function<void(float)> set, float to,
                  float seconds, const Ref<Object>& target = {});

Ref<Sequence> sequence();

// These end all tweens of a target. If that is a node, they also end those of its components. They
// may be called from within an onComplete.
void kill(const Ref<Object>& target);
void complete(const Ref<Object>& target);

}

struct CurveKey {
    float time = 0, value = 0;
    float inSlope = 0, outSlope = 0;
};

// A value that changes over time and passes through given points. Before the first point and after
// the last one it stays the same.
class Curve : public Object {
public:
    List<CurveKey> keys;  // in the order of their times

    Curve() = default;
    explicit Curve(List<CurveKey> keys) : keys(std::move(keys)) {}
    bool linkedByCopies() const override { return true; }

    float at(float time) const;
};

}
