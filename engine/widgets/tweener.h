#pragma once

#include "engine/animation/tween.h"
#include "engine/scene/node.h"

namespace engine {

// A change over time that a template can carry. It plays when it is enabled and disables itself at
// its end. It can be played again, also backwards.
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

    // Lets the node's tweener of that class play once, from the present value to `to`, and returns
    // it.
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
    float share_ = 0;   // the part of the way from `from` to `to` that is done
    float waited_ = 0;  // seconds that have passed, for the delay
};

// How a tweener reads and changes a property of its node.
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

// Changes the alpha of the node's widget or, if there is none, of its panel.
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

// Moves its node to a place in real time, fast at first and then ever slower. A scroll view on the
// node moves its content in this way, and one around the node keeps its bars up to date.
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
