#pragma once

#include "core/global.h"
#include "engine/reflection/registry.h"

// Features stand above the network, so it reaches them only by name. A call to a class or method
// that doesn't exist does nothing and returns none; a test finds misspelt names.
struct Features {
    // Returns the logic object that the ModelManager keeps.
    static Ref<Object> logic(const Text& className);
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

// Calls a method of a manager of which there is one instance, in `_instance`. An error in that
// method is logged and doesn't reach the caller.
template<class... Args>
void tellManager(std::string_view className, std::string_view method, const Args&... args)
{
    guard(className,
          [&] { callFeature(featureInstance(className, "_instance"), method, args...); });
}
