#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/node.h"

namespace engine {

// A tween that a template carries: plays when it is enabled, disables itself at its end, and can
// be played again, also backwards.
class Tweener : public Component {
public:
    enum class Style { Once, PingPong };

    float duration = 1, delay = 0;
    Style style = Style::Once;
    Ease curve = Ease::Linear;
    bool realTime = false;
    Event<> finished;

    void playForward() { play(true); }
    void playReverse() { play(false); }
    void toBeginning();

protected:
    virtual void apply(float share) = 0;
    void onFrame() override;

    // The node's tweener of that class, about to play once from the present value.
    template<class T, class V>
    static Ref<T> beginAs(const Ref<Node>& node, float seconds, V to)
    {
        Ref<T> tweener = node->component<T>();
        if (!tweener)
            tweener = node->add<T>();
        tweener->from = tweener->value();
        tweener->to = to;
        tweener->playOnce(seconds);
        return tweener;
    }

private:
    void play(bool forward);
    void playOnce(float seconds);

    bool forward_ = true;
    float share_ = 0;   // of the way from `from` to `to`
    float waited_ = 0;  // of the delay
};

// What a tweener changes of its node.
template<class V>
struct Property {
    V (*get)(const Node& node);
    void (*set)(Node& node, V value);
};

class VectorTween : public Tweener {
public:
    Vec3 from, to;
    Vec3 value() const { return property_.get(*node()); }

protected:
    explicit VectorTween(Property<Vec3> property) : property_(property) {}
    void apply(float share) final { property_.set(*node(), lerp(from, to, share)); }

private:
    Property<Vec3> property_;
};

class NumberTween : public Tweener {
public:
    float from = 0, to = 0;
    float value() const { return property_.get(*node()); }

protected:
    explicit NumberTween(Property<float> property) : property_(property) {}
    void apply(float share) final { property_.set(*node(), lerp(from, to, share)); }

private:
    Property<float> property_;
};

class PositionTween final : public VectorTween {
public:
    PositionTween();
    static Ref<PositionTween> begin(const Ref<Node>& node, float seconds, Vec3 to)
    {
        return beginAs<PositionTween>(node, seconds, to);
    }
};

class RotationTween final : public VectorTween {
public:
    RotationTween();
    static Ref<RotationTween> begin(const Ref<Node>& node, float seconds, Vec3 to)
    {
        return beginAs<RotationTween>(node, seconds, to);
    }
};

class ScaleTween final : public VectorTween {
public:
    ScaleTween();
    static Ref<ScaleTween> begin(const Ref<Node>& node, float seconds, Vec3 to)
    {
        return beginAs<ScaleTween>(node, seconds, to);
    }
};

// Of the node's widget or, without one, its panel.
class AlphaTween final : public NumberTween {
public:
    AlphaTween();
    static Ref<AlphaTween> begin(const Ref<Node>& node, float seconds, float to)
    {
        return beginAs<AlphaTween>(node, seconds, to);
    }
};

class WidthTween final : public NumberTween {
public:
    WidthTween();
    static Ref<WidthTween> begin(const Ref<Node>& node, float seconds, float to)
    {
        return beginAs<WidthTween>(node, seconds, to);
    }
};

class HeightTween final : public NumberTween {
public:
    HeightTween();
    static Ref<HeightTween> begin(const Ref<Node>& node, float seconds, float to)
    {
        return beginAs<HeightTween>(node, seconds, to);
    }
};

// Draws its node to a place, fast at first, in real time. A scroll view on the node, or around it,
// goes along.
class SpringMove final : public Component {
public:
    Vec3 target;
    float strength = 10;
    Event<> finished;

    static Ref<SpringMove> begin(const Ref<Node>& node, Vec3 target, float strength);

protected:
    void onFrame() override;
};

}
