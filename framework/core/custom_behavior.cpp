/*
 * Ties a view to a logic object that is created and called by name through the Registry.
 * LoadLogic() makes the object and keeps its class name for later calls, pairWith() then also
 * announces the view by an event, and the CallMethod functions pass calls on. The hooks of
 * CustomBehavior do nothing unless a panel overrides them.
 */
#include "core/custom_behavior.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/reflection/registry.h"

Ref<Object> HotInterface::InitObject(const Text& class_name)
{
    return Registry::create(class_name);
}

void HotInterface::CallMethod(const Ref<Object>& target, const Text& className,
                              const Text& function, const Value& param)
{
    if (!Registry::has(*target, function))
        LoggerHelper::Debug(className + " 找不到方法 " + function + "，请确认代码!");
    else
        Registry::call(*target, function, std::span(&param, param ? 1 : 0));
}

void BQBaseData::LoadLogic(const Text& logicClass)
{
    className = "LogicLibrary." + logicClass;
    typeObj = HotInterface::InitObject(className);
}

void BQBaseData::pairWith(const Text& logicClass, EventId awakeEvent)
{
    LoadLogic(logicClass);
    // Must follow LoadLogic(), since the event goes out at once and isPairedWith() needs the new
    // object.
    tellLogic(awakeEvent);
}

void BQBaseData::tellLogic(EventId id)
{
    MsgDispatch::SendMsg(id, Ref(this), true);
}

Ref<Object> BQBaseData::GetTypeObj() const
{
    return typeObj;
}

void BQBaseData::PlaySound()
{
    Global::OpenCloseSound();
}

void BQBaseData::CallMethodNoParam(const Text& method)
{
    CallMethodOneParam(method, {});
}

void BQBaseData::CallMethodOneParam(const Text& method, const Value& param)
{
    // Without a logic object the call is dropped silently.
    if (typeObj)
        HotInterface::CallMethod(typeObj, className, method, param);
}

void CustomBehavior::Init(const Value&) {}

void CustomBehavior::OnStart() {}

void CustomBehavior::Refresh(const Value&) {}

void CustomBehavior::Requestor(const Ref<FullShieldWindowMsg>&) {}
