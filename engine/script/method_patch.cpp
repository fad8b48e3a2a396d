#include "engine/script/method_patch.h"

#include "engine/base/guard.h"
#include "engine/reflection/class_layout.h"

#include <memory>
#include <optional>
#include <pthread.h>
#include <string_view>
#include <thread>
#include <unordered_map>

namespace reflect {
namespace {

using engine::Class;
using engine::Method;
using Arguments = std::span<const Value>;

// This and endOfMainStack are set during static initialization, so that has to run on the main
// thread.
const std::thread::id mainThread = std::this_thread::get_id();

const void* const endOfMainStack = [] {
    pthread_attr_t attributes;
    void* start = nullptr;
    size_t size = 0;
    if (pthread_getattr_np(pthread_self(), &attributes) == 0) {
        pthread_attr_getstack(&attributes, &start, &size);
        pthread_attr_destroy(&attributes);
    }
    // The attributes give the lowest address, so adding the size gives the upper end. If they
    // can't be read, this is null and isOnStack finds no object on the stack.
    return static_cast<char*>(start) + size;
}();

// Returns whether the object ends with the function that made it. A script could keep a reference
// to it, so no script gets one.
bool isOnStack(const Object* object)
{
    // The stack grows downwards, so what the callers made lies above this frame. The answer holds
    // only on the main thread, and null gives false.
    return object > __builtin_frame_address(0) && object < endOfMainStack;
}

bool refersToStack(const Value& value)
{
    return value.is<Ref<Object>>() && isOnStack(value.exact<Ref<Object>>().get());
}

bool isConstructor(const Method& method)
{
    return method.name == std::string_view(".ctor");
}

// Returns where the engine::Object begins in an object of this type, or nothing if the type has
// none.
std::optional<ptrdiff_t> objectOffset(const std::type_info& type)
{
    for (const auto& part : engine::ClassLayout::of(type).parts)
        if (*part.type->info == typeid(Object))
            return part.offset;
    return std::nullopt;
}

// Returns the object to which a part belongs. The part's own class, such as Listener, is no
// engine::Object, but has virtual methods.
Object* objectAround(void* mixedIn)
{
    struct Part {
        virtual ~Part();
    };
    // Part is only there to be polymorphic, so that the casts can consult the object's real class.
    // For a part at offset 24, dynamic_cast<void*> steps back 24 bytes to the start of the whole
    // object, from which objectOffset then counts.
    auto* const part = static_cast<Part*>(mixedIn);
    return reinterpret_cast<Object*>(static_cast<char*>(dynamic_cast<void*>(part)) +
                                     objectOffset(typeid(*part)).value());
}

Value callBody(const Method& method, void* self, Arguments arguments, void* const* variables)
{
    return method.signature->call(bodyOf(method.entry), self, arguments, variables);
}

// The call that a replacement is answering. If the replacement calls the original, that writes into
// the variables of this call.
struct Answered {
    static inline const Answered* now = nullptr;

    void* const entry;
    void* const* const variables;
    // Saves the outer call and makes this one current in one step, so nested replacements form a
    // chain that the destructor unwinds.
    const Answered* const outer = std::exchange(now, this);

    ~Answered() { now = outer; }
};

// Returns the class that has the method: `type` itself or one of its bases.
const Class& ownerOf(const Class& type, const Method& method)
{
    const auto methods = engine::Registry::methods(type, method.name);
    // Methods are compared by address, so `method` must be the registry's own entry, not a copy,
    // and must belong to `type` or a base.
    return *std::ranges::find(methods, &method, &engine::Member<Method>::entry)->owner;
}

// All replacements of one method, each for a class.
class Patch final : public engine::Replacement {
public:
    Patch(const Class& owner, const Method& method)
        : Replacement(bodyOf(method.entry)),
          method_(method),
          objectOffset_(objectOffset(*owner.info)),
          code_(method.entry, method.signature->standIn, *this)
    {
    }

    struct ForClass {
        const Class* type;
        Ref<engine::Callable> replacement;
        int64_t number;
    };
    // Never empty while a call can arrive, as replacementFor relies on back(): install adds one
    // right after making the patch, and removeIf drops a patch with its last one.
    std::vector<ForClass> replacements;
    // Removal doesn't lower it, so a later replacement has a higher number than all before it.
    static inline int64_t installed = 0;  // number of replacements up to now

    std::optional<Value> called(void* self, Arguments arguments, void* const* variables) override
    {
        Object* const object = objectOf(self);
        // The thread is tested first, because isOnStack and the list of replacements are only
        // meaningful on the main thread. A static method has a null object, which passes these
        // tests.
        const bool canReplace = std::this_thread::get_id() == mainThread && !isOnStack(object) &&
                                !(object && object->dead()) &&
                                std::ranges::none_of(arguments, refersToStack);
        // Holds its own reference, as the script may remove this very replacement while it runs.
        const auto replacement = canReplace ? replacementFor(object) : nullptr;
        if (!replacement)
            return std::nullopt;
        if (isConstructor(method_)) {
            engine::guard(method_.name, [&] { replace(replacement, object, arguments); });
            return std::nullopt;
        }
        // Copies the entry and the pointer to the variables, so that it stays valid even if the
        // replacement removes this patch.
        const Answered call{method_.entry, variables};
        return replace(replacement, object, arguments);
    }

    Ref<engine::Callable> replacementFor(const Object* object) const
    {
        if (!object)
            return replacements.back().replacement;
        // The object's classes form the outer loop, so the class decides and not the order of
        // installation. This relies on the parts listing the nearest class first.
        for (const auto& part : engine::ClassLayout::of(typeid(*object)).parts)
            for (const ForClass& one : replacements)
                if (one.type == part.type)
                    return one.replacement;
        return nullptr;
    }

private:
    Object* objectOf(void* self) const
    {
        if (!self)
            return nullptr;
        // The offset is fixed if the method's owner contains an engine::Object. Otherwise it
        // depends on the class of the object at hand and is looked up for each call.
        return objectOffset_ ? reinterpret_cast<Object*>(static_cast<char*>(self) + *objectOffset_)
                             : objectAround(self);
    }

    // This is static because the replacement may remove this patch.
    static Value replace(const Ref<engine::Callable>& replacement, Object* object,
                         Arguments arguments)
    {
        std::vector<Value> all;
        if (object)
            all.push_back(Ref<Object>(object));
        all.insert(all.end(), arguments.begin(), arguments.end());
        return replacement->call(all);
    }

    const Method& method_;
    const std::optional<ptrdiff_t> objectOffset_;
    // Declared last, so that the entry is patched only when the members that called reads are
    // ready, and is the first of them to be destroyed.
    const CodePatch code_;
};

// This is never destroyed, because the program's last calls may still arrive at a patch.
auto& patches = *new std::unordered_map<void*, std::unique_ptr<Patch>>;

void removeIf(const std::function<bool(void* entry, const Patch::ForClass&)>& isOver)
{
    std::erase_if(patches, [&](const auto& patch) {
        std::erase_if(patch.second->replacements,
                      [&](const auto& one) { return isOver(patch.first, one); });
        return patch.second->replacements.empty();
    });
}

}

void MethodPatch::install(const Class& type, const Method& method,
                          Ref<engine::Callable> replacement)
{
    // What a replacement returns is read by fromValue, so a replacement of that would never end.
    const bool readsResults = method.name == std::string_view("fromValue");
    if (!method.entry || !method.signature->standIn || readsResults)
        throw PatchFault(std::string(type.name) + "." + method.name + " can't be replaced");
    const Class& owner = ownerOf(type, method);
    if (!method.isStatic && !objectOffset(*(method.dispatch ? type : owner).info))
        throw PatchFault(std::string(type.name) + " has methods that only C++ can call");
    // Keeps at most one replacement for each class and method. This may destroy the patch, so the
    // lookup has to come after it.
    remove(type, method);
    if (!patches.contains(method.entry))
        patches[method.entry] = std::make_unique<Patch>(owner, method);
    patches[method.entry]->replacements.push_back(
        {&type, std::move(replacement), ++Patch::installed});
}

void MethodPatch::remove(const Class& type, const Method& method)
{
    removeIf(
        [&](void* entry, const auto& one) { return entry == method.entry && one.type == &type; });
}

void MethodPatch::remove(const Method& method)
{
    patches.erase(method.entry);
}

bool MethodPatch::isReplaced(const Method& method)
{
    return patches.contains(method.entry);
}

bool MethodPatch::isReplaced(const Method& method, const Object& object)
{
    // The first test also keeps operator[] from adding an empty entry for a method that has no
    // patch.
    return isReplaced(method) && patches[method.entry]->replacementFor(&object);
}

void MethodPatch::allOrNothing(const std::function<void()>& runScript)
{
    const int64_t before = Patch::installed;
    try {
        runScript();
    } catch (...) {
        removeIf([&](void*, const auto& one) { return one.number > before; });
        throw;
    }
}

Value MethodPatch::callOriginal(const Class& type, const Method& method, Arguments arguments)
{
    const size_t own = method.isStatic ? 0 : 1;
    // The object counts as an argument here but not in the message: a method with 2 parameters
    // needs 3 values, a static one 2.
    if (arguments.size() != own + size_t(method.signature->parameters))
        throw engine::RangeFault(std::string(type.name) + "." + method.name + " takes " +
                                 std::to_string(method.signature->parameters) + " arguments");
    const Answered* const call = Answered::now;
    // Variables of another method's call wouldn't fit these parameters, so they are passed on only
    // if the innermost answered call is for this entry.
    void* const* const variables = call && call->entry == method.entry ? call->variables : nullptr;
    if (method.isStatic)
        return callBody(method, nullptr, arguments, variables);
    const auto object = arguments[0].to<Ref<Object>>();
    const auto& parts = engine::ClassLayout::of(typeid(*object)).parts;
    // The body expects `self` to point to the part of the class that declares it, not to the
    // engine::Object. If that part lies at offset 24, `self` is the start of the whole object plus
    // 24.
    const auto part =
        std::ranges::find(parts, &ownerOf(type, method), &engine::ClassLayout::Part::type);
    if (part == parts.end())
        throw engine::KindFault(std::string("this is no ") + type.name);
    return callBody(method, static_cast<char*>(dynamic_cast<void*>(&*object)) + part->offset,
                    arguments.subspan(1), variables);
}

}
