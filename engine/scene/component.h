#pragma once

#include "engine/scene/routine.h"

#include <initializer_list>
#include <memory>

namespace engine {

class Node;
struct Activity;

// A part of a node that gives it a look or a behaviour. The frame calls the handlers that its class
// overrides. If one fails, only that call ends.
class Component : public Object {
public:
    Component();
    ~Component() override;

    Ref<Node> node() const;
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);
    bool linkedByCopies() const final { return true; }

    // Runs a member function that waits, immediately up to its first wait. The routine stops for
    // good when the node is hidden or destroyed. On a hidden node no routine starts, and the log
    // says so. But if the component was never enabled, the routine begins with the first onEnable.
    RoutineHandle startRoutine(Routine routine, Text name = {});
    RoutineHandle startRoutine(const Text& method, std::initializer_list<Value> arguments = {});
    void stopRoutine(const RoutineHandle& routine);
    void stopRoutine(const Text& method);
    void stopRoutines();

    // These call a method by its name after some seconds of game time, at the earliest in the next
    // frame. The calls go on while the node is hidden.
    void callLater(const Text& method, float seconds);
    void callEvery(const Text& method, float first, float period);
    void cancelCalls(const Text& method);
    void cancelCalls();
    bool isCallPending(const Text& method) const;

protected:
    // Components of lower order get their frame first, those of equal order as they were created.
    virtual int frameOrder() const { return 0; }

    virtual void onCreate() {}
    virtual void onEnable() {}
    virtual void onStart() {}     // before the first frame
    virtual void onFixedFrame();  // once per fixed step of game time
    virtual void onFrame();
    virtual void onLateFrame();
    virtual void onDisable() {}
    virtual void onDestroy() {}
    virtual void onQuit() {}
    virtual void onTools();
    virtual void onWillRender();
    virtual void onFocus(bool) {}
    virtual void onPause(bool) {}
    virtual void onVisible(bool) {}  // a renderer of the node enters or leaves a camera's view

private:
    friend class Node;
    friend class Lifecycle;
    friend class TurnList;
    friend class TreeCopy;
    friend class Agenda;

    enum class Stage : uint8_t { New, Created, Destroyed };
    struct Turn {
        int order = 0;
        int64_t birth = 0;
        auto operator<=>(const Turn&) const = default;
    };

    Node* node_ = nullptr;
    std::unique_ptr<Activity> activity_;  // routines and timed calls
    Turn turn_;
    uint8_t listed_ = 0;  // a bit for each TurnList that it is in
    Stage stage_ = Stage::New;
    bool enabled_ = true;
    bool running_ = false;  // between onEnable and onDisable
    bool wasEnabled_ = false;
    bool started_ = false;
    bool dying_ = false;
};

}
