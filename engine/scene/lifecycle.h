#pragma once

#include "engine/base/guard.h"
#include "engine/scene/scene.h"

#include <span>

namespace engine {

// The components whose class has a certain handler of the frame, in the order of their turns.
class TurnList {
public:
    using Handler = void (Component::*)();

    TurnList(Handler handler, const char* name, uint8_t bit);
    void join(Component& component);  // if its class has the handler
    void leave(const Component& component);
    void run();
    void tidy();  // adds the components that have joined, and removes those that no longer run

private:
    const Handler handler_;
    const char* const name_;
    const uint8_t bit_;
    std::vector<Component*> members_, joining_;
    bool anyLeft_ = false;
};

// What nodes and components live through, from their creation to their end.
class Lifecycle {
public:
    static inline LiveObjects live;
    static inline int64_t moves = 0;  // how often a node has moved to another place in the tree
    static std::vector<Ref<Node>>& roots();

    static void create(Component& component);
    static void enable(Component& component);  // unless it is switched off or its node hidden
    static void disable(Component& component);
    // Creates and enables the active components at and below `tops`.
    static void show(std::span<const Ref<Node>> tops);
    static void hide(Node& top);

    // The parts of a frame.
    static void start();
    static void runFixedFrame();
    static void runFrame();
    static void runLateFrame();
    static void runWillRender();
    static void runTools();
    static void endDying();
    static void forgetDead();

    static void tellFocus(bool focused);
    static void tellPause(bool paused);
    static void tellQuit();

    static void destroy(Object& object);
    static void destroyLater(const Ref<Object>& object, double gameSeconds);
    static void destroyNow(Object& object);
    static void enterScene(std::span<const Ref<Node>> tops);
    static void destroyScene(bool alsoKept);
    static void keepOnReload(Node& top);

    // Names a call for the log, as "MountPanel.onFrame of UI/Camera/mountpanel".
    static Text describe(const Component& component, std::string_view call);
    // Runs a handler under a guard. If it fails, the log can name it even after it has destroyed
    // its component.
    template<class Handler>
    static void call(const Component& component, std::string_view name, const Handler& handler)
    {
        guard([&] { return describe(component, name); }, handler);
    }

private:
    using Components = std::vector<Ref<Component>>;
    struct Turns;
    static Turns& turns();
    static void tidyTurns();

    static void collect(const Node& top, bool hidden, Components& found);
    static bool isReached(const Component& component, std::span<const Ref<Node>> tops);
    template<class Tell>
    static void tellAll(const char* name, bool hidden, Tell tell);

    static void end(Object& object);
    static void die(Node& node);
    static void die(Component& component);
};

}
