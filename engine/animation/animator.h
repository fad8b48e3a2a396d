#pragma once

#include "engine/animation/clip.h"

#include <unordered_map>

namespace engine {

class Animator;
class Renderer;

// The name of a state, tag or parameter. Only its hash is kept and compared.
struct NameHash {
    int32_t value;

    NameHash(int32_t hash) : value(hash) {}
    NameHash(std::string_view name);
    NameHash(const char* name) : NameHash(std::string_view(name)) {}
    NameHash(const Text& name) : NameHash(std::string_view(name)) {}
    static NameHash fromValue(const Value& value);
    bool operator==(const NameHash&) const = default;
};

// Code that runs when a state is entered and left. Every animator has behaviours of its own.
class StateBehaviour : public Object {
public:
    virtual void onEnter(Animator&) {}
    virtual void onExit(Animator&) {}
};

// The states of an animated model, and what leads from one to another.
class AnimatorController : public Asset {
public:
    enum class Test { Is, IsNot, Equals, Differs, Above, Below };
    struct Parameter {
        Text name;
        float value = 0;  // at the start; flags are 0 or 1
        bool trigger = false;
    };
    struct Condition {
        Text parameter;
        Test test = Test::Is;
        float than = 0;
    };
    struct Transition {
        Text to;
        List<Condition> conditions;  // all must hold
        bool atEnd = false;          // only when the state has run its length
        float blend = 0.12f;         // seconds in which the last pose blends into the new one
    };
    struct State {
        Text name, tag;
        float length = 1;  // seconds; 0 means as long as its clip plays
        List<Transition> transitions;
        List<Text> behaviours;  // names of StateBehaviour classes
        Text clip;
        bool loop = false;
        float speed = 1;  // the clip's speed, if no length is given
    };

    List<State> states;  // an animator begins with the first
    List<Transition> fromAnywhere;
    List<Parameter> parameters;
    Ref<Node> clips;  // a model file whose clips go before those of the animated model
};

// Plays the states of a controller. Unknown names do nothing.
class Animator : public Component {
public:
    float speed = 1;
    int cullingMode = 0;  // if it isn't 0, the bones stand still while no camera sees the model

    static int32_t hash(std::string_view name) { return NameHash(name).value; }

    Ref<AnimatorController> controller() const { return controller_; }
    void setController(Ref<AnimatorController> controller);

    bool hasState(NameHash state);
    void play(NameHash state);  // from its start, also when it is playing already
    int32_t stateTag();         // 0 without a controller
    template<class T>
    Ref<T> behaviour()
    {
        for (const auto& [state, behaviour] : machine().behaviours)
            if (Ref<T> found = behaviour.template as<T>())
                return found;
        return nullptr;
    }

    void setBool(NameHash parameter, bool value) { set(parameter, value); }
    void setInt(NameHash parameter, int value) { set(parameter, value); }
    void setFloat(NameHash parameter, float value) { set(parameter, value); }
    // Stays set until a transition uses it.
    void setTrigger(NameHash parameter) { set(parameter, 1); }
    void resetTrigger(NameHash parameter) { set(parameter, 0); }
    bool getBool(NameHash parameter) { return get(parameter) != 0; }
    int getInt(NameHash parameter) { return int(get(parameter)); }
    float getFloat(NameHash parameter) { return float(get(parameter)); }

protected:
    void onEnable() override;
    void onDisable() override;

private:
    struct Notice {
        int state;
        bool entered;
    };
    struct Machine {
        Ref<AnimatorController> controller;  // the one for which it was made
        std::vector<std::pair<int, Ref<StateBehaviour>>> behaviours;
        std::unordered_map<int32_t, double> parameters;
        std::vector<Notice> notices;  // what the next step() tells the behaviours
        int state = -1;
        double time = 0, length = 1;
        Ref<AnimationClip> clip;
        float blend = 0;
    };
    struct Body {
        Ref<Node> model;
        List<Ref<Renderer>> renderers;
        Poser poser;
    };

    static void stepAll();
    Machine& machine();
    void restart(Machine& machine);
    void enter(int state, float blend = 0);
    Ref<AnimationClip> clipNamed(const Text& name) const;
    void step();
    void pose();
    bool follow(const List<AnimatorController::Transition>& transitions, bool fromAnywhere);
    bool useTriggers(const AnimatorController::Transition& transition);
    bool holds(const AnimatorController::Condition& condition);
    void set(NameHash parameter, double value);
    double get(NameHash parameter);

    Ref<AnimatorController> controller_;
    Fresh<Machine> machine_;
    Fresh<Body> body_;
};

}
