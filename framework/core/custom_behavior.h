#pragma once

#include "core/events/event_bus.h"

class FullShieldWindowMsg;

// Makes objects and calls methods by name, so that scripts can replace both.
class HotInterface : public Component {
public:
    static Ref<Object> InitObject(const Text& class_name);
    // With a parameter if there is one. A missing method is only a debug line.
    static void CallMethod(const Ref<Object>& target, const Text& className, const Text& function,
                           const Value& param = {});
};

// A view that may have a logic object of its own.
class BQBaseData : public Component, public Listener {
public:
    int32_t PanelInstanceId = 0;  // of the node of the panel or window that it belongs to

    void LoadLogic(const Text& logicClass);  // of LogicLibrary
    // Makes the logic object, a ViewLogic, and announces this view to it.
    void pairWith(const Text& logicClass, EventId awakeEvent);
    void tellLogic(EventId id);  // at once, with this view as the parameter
    Ref<Object> GetTypeObj() const;
    // None without a logic object; one of another class is a KindFault.
    template<class T>
    Ref<T> GetLogic() const
    {
        return Value(typeObj).to<Ref<T>>();
    }
    void PlaySound();  // of a click, for scripts
    void CallMethodNoParam(const Text& method);
    void CallMethodOneParam(const Text& method, const Value& param);

protected:
    Ref<Object> typeObj;
    Text className;
};

// The base of panels and other parts of the interface.
class CustomBehavior : public BQBaseData {
public:
    virtual void Init(const Value& param);  // with what the panel was opened with
    virtual void OnStart();                 // shown again as a tab
    virtual void Refresh(const Value& param);
    virtual void Requestor(const Ref<FullShieldWindowMsg>& menu);  // as a tab, before Init
};
