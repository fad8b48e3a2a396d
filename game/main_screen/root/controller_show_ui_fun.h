#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// The parameter of the event "ControllerShowUIFun".
struct ControllerShowData {
    enum class EventType { Default = 0, All = 100, Arena, type1, type2, type3, type4 };

    EventType Type = EventType::Default;
    bool Object = true;  // whether the parts are shown
};

struct ControllerShowUIInfo : Object {
    ControllerShowData::EventType Type = ControllerShowData::EventType::Default;
    List<Ref<Node>> NeedControlShowTf;  // some places may be empty
};

// Shows and hides groups of the main screen's parts together.
class ControllerShowUIFun : public Component, public Listener {
public:
    void put(int group, int slot, const Ref<Node>& part);
    void OnShowFunctin(const ControllerShowData& request);

    List<Ref<ControllerShowUIInfo>> ControllerShowUIs;  // the first group also stands for All

protected:
    void onCreate() override;
};
