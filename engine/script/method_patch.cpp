#include "engine/script/method_patch.h"

#include "engine/base/guard.h"
#include "engine/reflection/class_layout.h"

#include <memory>
#include <string_view>
#include <thread>
#include <unordered_map>

namespace reflect {
namespace {

using engine::Class;
using engine::Method;
using Arguments = std::span<const Value>;

const std::thread::id mainThread = std::this_thread::get_id();

bool isConstructor(const Method& method)
{
    return method.name == std::string_view(".ctor");
}

// How far into an object of the class its engine::Object lies.
ptrdiff_t objectOffset(const Class& type)
{
    for (const auto& part : engine::ClassLayout::of(*type.info).parts)
        if (*part.type->info == typeid(Object))
            return part.offset;
    throw PatchFault(std::string(type.name) + " has methods that only C++ can call");
}

Value callBody(const Method& method, void* self, Arguments arguments)
{
    return method.signature->call(bodyOf(method.entry), self, arguments);
}

class Patch final : public engine::Replacement {
public:
    Patch(const Class& type, const Method& method, Ref<engine::Callable> replacement)
        : method_(method),
          objectOffset_(method.isStatic ? 0 : objectOffset(type)),
          replacement_(std::move(replacement)),
          code_(method.entry, method.signature->standIn, *this)
    {
    }

    static inline int64_t installed = 0;  // so far
    const int64_t number = ++installed;

    Value called(void* self, Arguments arguments) override
    {
        const bool isMainThread = std::this_thread::get_id() == mainThread;
        Object* const object = objectOf(self);
        if (isConstructor(method_)) {
            callBody(method_, self, arguments);
            if (isMainThread)
                engine::guard(method_.name, [&] { replace(object, arguments); });
            return {};
        }
        const bool canReplace = isMainThread && !(object && object->dead());
        return canReplace ? replace(object, arguments) : callBody(method_, self, arguments);
    }

private:
    Object* objectOf(void* self) const
    {
        return self ? reinterpret_cast<Object*>(static_cast<char*>(self) + objectOffset_) : nullptr;
    }

    Value replace(Object* object, Arguments arguments) const
    {
        std::vector<Value> all;
        if (object)
            all.push_back(Ref<Object>(object));
        all.insert(all.end(), arguments.begin(), arguments.end());
        const Ref<engine::Callable> replacement = replacement_;  // it may end this patch
        return replacement->call(all);
    }

    const Method& method_;
    const ptrdiff_t objectOffset_;
    const Ref<engine::Callable> replacement_;
    const CodePatch code_;
};

// Never destroyed: the program's last calls may still arrive at a patch.
auto& patches = *new std::unordered_map<void*, std::unique_ptr<Patch>>;

}

void MethodPatch::install(const Class& type, const Method& method,
                          Ref<engine::Callable> replacement)
{
    if (!method.entry || !method.signature->standIn)
        throw PatchFault(std::string(type.name) + "." + method.name + " can't be replaced");
    remove(method);
    patches[method.entry] = std::make_unique<Patch>(type, method, std::move(replacement));
}

void MethodPatch::remove(const Method& method)
{
    patches.erase(method.entry);
}

void MethodPatch::allOrNothing(const std::function<void()>& runScript)
{
    const int64_t before = Patch::installed;
    try {
        runScript();
    } catch (...) {
        std::erase_if(patches, [&](const auto& patch) { return patch.second->number > before; });
        throw;
    }
}

Value MethodPatch::callOriginal(const Class& type, const Method& method, Arguments arguments)
{
    const size_t own = method.isStatic ? 0 : 1;
    if (arguments.size() != own + size_t(method.signature->parameters))
        throw engine::RangeFault(std::string(type.name) + "." + method.name + " takes " +
                                 std::to_string(method.signature->parameters) + " arguments");
    if (method.isStatic)
        return callBody(method, nullptr, arguments);
    const auto object = arguments[0].to<Ref<Object>>();
    const auto& parts = engine::ClassLayout::of(typeid(*object)).parts;
    const auto part = std::ranges::find(parts, &type, &engine::ClassLayout::Part::type);
    if (part == parts.end())
        throw engine::KindFault(std::string("this is no ") + type.name);
    return callBody(method, static_cast<char*>(dynamic_cast<void*>(&*object)) + part->offset,
                    arguments.subspan(1));
}

}
