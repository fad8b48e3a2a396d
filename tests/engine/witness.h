#pragma once

#include "engine/base/callback.h"
#include "engine/scene/scene.h"
#include "sandbox/tour/held_clock.h"

#include <gtest/gtest.h>

#include <map>

namespace engine {

// A component that writes down what happens to it, and does what a test asks in its handlers.
class Witness : public Component {
public:
    static inline std::vector<Text> journal;

    // What a test does in a handler, by the handler's name.
    std::map<Text, std::function<void()>> react;
    int order = 0;

    void note(const Text& what);
    void ring() { note("ring"); }
    void fail() { throw Fault("asked to fail"); }

protected:
    int frameOrder() const override { return order; }
    void onCreate() override { note("create"); }
    void onEnable() override { note("enable"); }
    void onStart() override { note("start"); }
    void onFrame() override { note("frame"); }
    void onLateFrame() override { note("late"); }
    void onDisable() override { note("disable"); }
    void onDestroy() override { note("destroy"); }
    void onQuit() override { note("quit"); }
};

class ViewLogic;

// A part of a panel with the logic behind it, as the client has them.
class View : public Component {
public:
    Ref<ViewLogic> logic;
    void refresh() {}
    Routine wait();
};

class ViewLogic : public Object {
public:
    static inline int live = 0;
    Ref<View> view;
    Callback<> listener;

    ViewLogic() { ++live; }
    ~ViewLogic() override { --live; }
};

// Each of these tests has the scene to itself.
class SceneTest : public testing::Test {
protected:
    ~SceneTest() override;

    static Ref<Witness> witness(Text name, const Ref<Node>& parent = {});
    static void frames(int count, double seconds = 0.1);
    // Returns what was written down since the last call, without the handlers of every frame.
    static Text story();
    static int count(const Text& entry);

private:
    sandbox::HeldClock clock_;
};

}
