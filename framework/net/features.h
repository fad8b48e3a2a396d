#pragma once

#include "core/global.h"
#include "engine/reflection/registry.h"

// Features stand above the network, so it reaches them only by name. A test finds misspelt names.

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

// Calls a method of a manager of which there is one instance, in `_instance`. An error in that
// method is logged and doesn't reach the caller.
template<class... Args>
void tellManager(std::string_view className, std::string_view method, const Args&... args)
{
    guard(className,
          [&] { callFeature(featureInstance(className, "_instance"), method, args...); });
}
