#include "main_screen/root/controller_show_ui_fun.h"

#include "core/events/event_bus.h"

using ShowGroup = ControllerShowData::EventType;

static void showGroup(const ControllerShowUIInfo& group, bool shown)
{
    for (const Ref<Node>& part : group.NeedControlShowTf)
        if (part)
            part->setActive(shown);
}

void ControllerShowUIFun::onCreate()
{
    listen("ControllerShowUIFun", &ControllerShowUIFun::OnShowFunctin);
}

// The first group is hidden in arena fights, and has all parts. The second is hidden in other
// duels, which leave the player his joystick and skills.
void ControllerShowUIFun::put(int group, int slot, const Ref<Node>& part)
{
    if (ControllerShowUIs.empty())
        for (const ShowGroup type : {ShowGroup::Arena, ShowGroup::type1}) {
            ControllerShowUIs.add(make<ControllerShowUIInfo>());
            ControllerShowUIs.back()->Type = type;
        }
    const List<Ref<Node>> parts = ControllerShowUIs[group]->NeedControlShowTf;
    parts.resize(std::max(parts.size(), slot + 1));
    parts[slot] = part;
}

void ControllerShowUIFun::OnShowFunctin(const ControllerShowData& request)
{
    for (const Ref<ControllerShowUIInfo>& group : ControllerShowUIs)
        if (group->Type == request.Type) {
            showGroup(*group, request.Object);
            break;
        }
    if (request.Type == ShowGroup::All && !ControllerShowUIs.empty())
        showGroup(*ControllerShowUIs.front(), request.Object);
}
