#pragma once

#include "engine/reflection/registry.h"

// Features stand above the network, which reaches them by name only. A name that is not there is a
// NameFault.
template<class... Args>
Value callFeature(const Ref<Object>& feature, std::string_view method, const Args&... args)
{
    return Registry::call(*feature, method, std::array<Value, sizeof...(Args)>{Value(args)...});
}
template<class... Args>
Value callFeature(std::string_view className, std::string_view method, const Args&... args)
{
    return Registry::callStatic(className, method,
                                std::array<Value, sizeof...(Args)>{Value(args)...});
}
inline Ref<Object> featureInstance(std::string_view className, std::string_view instance)
{
    return Registry::getStatic(className, instance).to<Ref<Object>>();
}

// Tells a manager that there is one of. What goes wrong there is logged, and costs the teller
// nothing.
template<class... Args>
void tellManager(std::string_view className, std::string_view method, const Args&... args)
{
    guard(className,
          [&] { callFeature(featureInstance(className, "_instance"), method, args...); });
}

// Opens a panel over what is open already.
inline void openPanel(const Text& name, const Value& param = {})
{
    callFeature("UIManager", "Open", name, param);
}
