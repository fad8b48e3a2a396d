#pragma once

#include "core/global.h"
#include "engine/reflection/registry.h"

// Features stand above the network, which reaches them by name only. A receiver that is still
// awaited does nothing and gives none; a test finds a name that is misspelt.
struct Features {
    static Ref<Object> logic(const Text& className);  // as the ModelManager keeps it
};

template<class... Args>
Value callFeature(const Ref<Object>& feature, std::string_view method, const Args&... args)
{
    if (!Registry::has(*feature, method))
        return {};
    return Registry::call(*feature, method, std::array<Value, sizeof...(Args)>{Value(args)...});
}
template<class... Args>
Value callFeature(std::string_view className, std::string_view method, const Args&... args)
{
    if (!Registry::has(className, method))
        return {};
    return Registry::callStatic(className, method,
                                std::array<Value, sizeof...(Args)>{Value(args)...});
}
inline Ref<Object> featureInstance(std::string_view className, std::string_view instance)
{
    if (!Registry::has(className))
        return nullptr;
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
