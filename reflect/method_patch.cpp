#include "reflect/method_patch.h"

#include <memory>
#include <thread>
#include <unordered_map>

namespace reflect {
namespace {

const std::thread::id mainThread = std::this_thread::get_id();

auto& replacements()
{
    static std::unordered_map<const PatchPoint*, std::shared_ptr<const Replacement>> installed;
    return installed;
}

}

void patch(const PatchPoint& method, Replacement replacement)
{
    redirect(method.entry, method.detour);
    replacements()[&method] = std::make_shared<Replacement>(std::move(replacement));
}

void unpatch(const PatchPoint& method)
{
    if (replacements().erase(&method))
        restore(method.entry);
}

bool isPatched(const PatchPoint& method)
{
    return replacements().contains(&method);
}

Value callOriginal(const PatchPoint& method, std::span<const Value> arguments)
{
    return method.callBody(bodyOf(method.entry), arguments);
}

namespace detail {

bool canRunReplacement(const Object* self)
{
    return std::this_thread::get_id() == mainThread && !(self && self->dead());
}

Value runReplacement(const PatchPoint& method, std::span<const Value> arguments)
{
    const auto replacement = replacements().at(&method);  // kept while it runs: it may end its own patch
    return (*replacement)(arguments);
}

}
}
