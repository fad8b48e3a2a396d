/*
 * Keeps the table of host classes by name and wraps callbacks as objects that they can call.
 */
#include "engine/platform/bridge.h"

#include "engine/base/log.h"
#include "engine/platform/host_classes.h"

namespace engine {

namespace {

class Proxy final : public HostClass {
public:
    explicit Proxy(Bridge::Answer answer) : answer_(std::move(answer)) {}
    Value call(const Text& method, const ValueList& arguments) override
    {
        return answer_(method, arguments);
    }

private:
    Bridge::Answer answer_;
};

Map<Text, Ref<HostClass>>& hosts()
{
    // Made at first use, so an add() before or after that replaces an entry of the standard set.
    static Map<Text, Ref<HostClass>> hosts = makeHostClasses();
    return hosts;
}

}

Value HostMethods::call(const Text& method, const ValueList& arguments)
{
    if (const auto* body = methods_.find(method))
        return (*body)(arguments);
    Log::warning("the device has no " + name_ + "." + method);
    return {};
}

void Bridge::add(const Text& className, Ref<HostClass> host)
{
    hosts().set(className, std::move(host));
}

Ref<HostClass> Bridge::find(const Text& className)
{
    if (const auto* host = hosts().find(className))
        return *host;
    // An object without methods spares callers a check: its calls log a warning and return None.
    return make<HostMethods>(className);
}

Ref<HostClass> Bridge::proxy(const Text&, Answer answer)
{
    return make<Proxy>(std::move(answer));
}

}
