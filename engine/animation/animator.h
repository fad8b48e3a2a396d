#pragma once

#include "engine/assets/asset.h"
#include "engine/scene/component.h"

#include <unordered_map>

namespace engine {

class Animator;

// A state, tag or parameter, by its name or by the hash of it.
struct NameHash {
    int32_t value;

    NameHash(int32_t hash) : value(hash) {}
    NameHash(std::string_view name);
    NameHash(const char* name) : NameHash(std::string_view(name)) {}
    NameHash(const Text& name) : NameHash(std::string_view(name)) {}
    static NameHash fromValue(const Value& value);
    bool operator==(const NameHash&) const = default;
};

// Told when its state is entered and left. Every machine has its own.
class StateBehaviour : public Object {
public:
    virtual void onEnter(Animator&) {}
    virtual void onExit(Animator&) {}
};

// The states of an animated model and what leads from one to another.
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
    };
    struct State {
        Text name, tag;
        float length = 1;  // seconds
        List<Transition> transitions;
        List<Text> behaviours;  // classes
    };

    List<State> states;  // the first is where a machine starts
    List<Transition> fromAnywhere;
    List<Parameter> parameters;
};

// Plays the states of a controller. Unknown names do nothing.
class Animator : public Component {
public:
    float speed = 1;
    int cullingMode = 0;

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
    void setTrigger(NameHash parameter) { set(parameter, 1); }  // until a transition uses it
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
        Ref<AnimatorController> controller;  // that it was made for
        std::vector<std::pair<int, Ref<StateBehaviour>>> behaviours;
        std::unordered_map<int32_t, double> parameters;
        std::vector<Notice> notices;  // given in the next frame's turn of the machines
        int state = -1;
        double time = 0;
    };

    Machine& machine();
    void restart(Machine& machine);
    void enter(int state);
    void step();
    bool follow(const List<AnimatorController::Transition>& transitions);
    bool holds(const AnimatorController::Condition& condition);
    void set(NameHash parameter, double value);
    double get(NameHash parameter);

    Ref<AnimatorController> controller_;
    Fresh<Machine> machine_;
};

class AnimationClip : public Asset {
public:
    float length = 0;
};

// Plays single clips by name, without states.
class ClipPlayer : public Component {
public:
    void addClip(Ref<AnimationClip> clip, Text name);
    void play(const Text& name = {});  // without a name, the first one
    bool hasClip() const { return !clips_.empty(); }
    Ref<AnimationClip> playing() const { return playing_; }

private:
    struct Named {
        Text name;
        Ref<AnimationClip> clip;
    };
    List<Named> clips_;
    Ref<AnimationClip> playing_;
};

}
