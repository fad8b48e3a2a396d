#pragma once

#include "engine/routine.h"

#include <initializer_list>

namespace engine {

class Node;

// What a node can do. The frame calls the handlers that a class overrides, each under a guard.
class Component : public Object {
public:
    Ref<Node> node() const;
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);
    bool linkedByCopies() const final { return true; }

    // Runs a member function that waits, at once up to its first wait. It stops for good when the
    // node is hidden or destroyed. On a hidden node nothing starts, and a log line says so.
    RoutineHandle startRoutine(Routine routine, Text name = {});
    RoutineHandle startRoutine(const Text& method, std::initializer_list<Value> arguments = {});
    void stopRoutine(const RoutineHandle& routine);
    void stopRoutine(const Text& method);
    void stopRoutines();

    // Calls by name in game time, from a later frame on; they go on while the node is hidden.
    void callLater(const Text& method, float seconds);
    void callEvery(const Text& method, float first, float period);
    void cancelCalls(const Text& method);
    void cancelCalls();
    bool isCallPending(const Text& method) const;

protected:
    // Components of lower order get their frame first, equal ones by creation.
    virtual int frameOrder() const { return 0; }

    virtual void onCreate() {}
    virtual void onEnable() {}
    virtual void onStart() {}       // before the first frame
    virtual void onFixedFrame() {}  // once per fixed step of game time
    virtual void onFrame() {}
    virtual void onLateFrame() {}
    virtual void onDisable() {}
    virtual void onDestroy() {}
    virtual void onQuit() {}
    virtual void onTools() {}
    virtual void onWillRender() {}
    virtual void onFocus(bool) {}
    virtual void onPause(bool) {}
    virtual void onVisible(bool) {}  // enters or leaves a camera's view

private:
    friend class Node;
    friend class Scene;

    enum class Stage : uint8_t { New, Created, Destroyed };

    Node* node_ = nullptr;
    bool enabled_ = true;
    Stage stage_ = Stage::New;
    bool running_ = false;  // between onEnable and onDisable
    bool started_ = false;
    bool dying_ = false;
};

}
