#pragma once

#include "core/events/event_bus.h"

class FullShieldWindowMsg;

// Makes objects and calls methods by name, so that scripts can replace both.
class HotInterface : public Component {
public:
    static Ref<Object> InitObject(const Text& class_name);
    // Passes the parameter on if there is one. A missing method only writes a debug line.
    static void CallMethod(const Ref<Object>& target, const Text& className, const Text& function,
                           const Value& param = {});
};

// A view that may have a logic object of its own.
class BQBaseData : public Component, public Listener {
public:
    int32_t PanelInstanceId = 0;  // instance id of the panel or window that this view belongs to

    void LoadLogic(const Text& logicClass);  // the name of a class within LogicLibrary
    // Makes the logic object, a ViewLogic, and announces this view to it.
    void pairWith(const Text& logicClass, EventId awakeEvent);
    void tellLogic(EventId id);  // sends the event at once, with this view as its parameter
    Ref<Object> GetTypeObj() const;
    bool isPairedWith(const Object* logic) const { return typeObj == logic; }
    // Returns the logic object, or none if the view has no such. One of another class is a
    // KindFault.
    template<class T>
    Ref<T> GetLogic() const
    {
        return Value(typeObj).to<Ref<T>>();
    }
    void PlaySound();  // the sound of a click on this view; scripts may replace it
    void CallMethodNoParam(const Text& method);
    void CallMethodOneParam(const Text& method, const Value& param);

protected:
    Ref<Object> typeObj;
    Text className;
};

// The base of panels and other parts of the interface.
class CustomBehavior : public BQBaseData {
public:
    virtual void Init(const Value& param = {});  // param: what the panel was opened with
    virtual void OnStart();                      // when the player comes back to its tab
    virtual void Refresh(const Value& param);
    // Called before Init if the panel is a tab of a window.
    virtual void Requestor(const Ref<FullShieldWindowMsg>& menu);
};
