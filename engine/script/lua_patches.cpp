#include "engine/reflection/bases.h"
#include "engine/reflection/former_names.h"
#include "engine/script/lua_stack.h"
#include "engine/script/method_patch.h"

// patch(class, method, function, ...) puts a function in the place of a method, and gives a
// function that runs the method as it was; unpatch(class, method, ...) takes it back. The method
// ".ctor" is the constructor. Of methods that share a name, further arguments choose one, as they
// would in a call; without them it is the one with the function's parameters. An inherited method
// is replaced for objects of the named class alone.
namespace reflect {
namespace {

using engine::Class;
using engine::Member;
using engine::Method;
namespace Registry = engine::Registry;

// How likely it is that a script means this method of several with the same name; 0: not at all.
using Likeness = std::function<int(const Class&, const Method&)>;

const Method& chooseMethod(const Class& type, const Text& name, const std::vector<Value>& arguments,
                           const Likeness& likeness)
{
    const auto methods = Registry::methods(type, name);
    const bool canInherit = name != ".ctor" && !methods.empty();
    const Class* const owner = canInherit ? methods.front().owner : &type;
    std::vector<const Method*> candidates;
    int best = 1;
    for (const Member<Method>& member : methods) {
        const Method& method = *member.entry;
        if (member.owner != owner || method.isShort)
            continue;
        int match = 1;
        if (!arguments.empty()) {
            const bool fits = method.signature->parameters == int(arguments.size());
            match = fits ? method.signature->match(arguments) : 0;
        }
        if (match > best)
            candidates.clear();
        if (match >= best)
            candidates.push_back(&method);
        best = std::max(best, match);
    }
    const Text full = Text(type.name) + "." + name;
    if (candidates.empty())
        throw engine::NameFault("no method " + full);
    if (candidates.size() > 1 && arguments.empty()) {
        const auto rank = [&](const Method* one) { return likeness(type, *one); };
        const int highest = rank(*std::ranges::max_element(candidates, {}, rank));
        const auto isShortest = [](const Method* one) { return one->signature->parameters == 0; };
        if (highest > 0 && std::ranges::count(candidates, highest, rank) == 1)
            return **std::ranges::find(candidates, highest, rank);
        if (const auto found = std::ranges::find_if(candidates, isShortest);
            found != candidates.end())
            return **found;
    }
    if (candidates.size() > 1)
        throw engine::NameFault("several methods " + full + ": add arguments that choose one");
    return *candidates.front();
}

struct PatchedMethod {
    const Class& type;
    const Method& method;
    Text message;  // as in NamedMember
};

PatchedMethod methodAt(lua_State* state, const std::vector<Value>& arguments,
                       const Likeness& likeness)
{
    const NamedMember member = memberAt(state, 1, luaL_checkstring(state, 2));
    const Class& type = member.type ? *member.type : classAt(state, 1);
    const Method& method = chooseMethod(type, member.name, arguments, likeness);
    return {type, method,
            member.message.empty() ? engine::FormerNames::messageOf(type, method) : member.message};
}

// Calls a script's replacement with the payload of a reply, which scripts expect, although the
// method itself gets the decoded message.
class PayloadTaker final : public engine::Callable {
public:
    explicit PayloadTaker(Ref<engine::Callable> taker) : taker_(std::move(taker)) {}

    Value call(std::span<const Value> arguments) override
    {
        std::vector<Value> taken(arguments.begin(), arguments.end());
        if (Value& message = taken.back())  // none for a reply without bytes
            message = Registry::callStatic("Global", "ProtoSerialize", {&message, 1});
        return taker_->call(taken);
    }

private:
    const Ref<engine::Callable> taker_;
};

// The names under which classes give their one object.
constexpr std::string_view instanceNames[] = {"GetInstance", "Instance", "_instance", "instance",
                                              "mInstance"};

// Returns whether ModelManager keeps the class's one object.
bool isKept(const Class& type)
{
    const Class* model = Registry::find("ModelBase");
    return model && engine::derivesFrom(*type.info, *model->info);
}

// Returns the one object of a class, or none if there are many or none.
Value instanceOf(const Class& type)
{
    for (const std::string_view name : instanceNames) {
        const Member<engine::Field>* field = Registry::field(type, name);
        if ((field && field->entry->isStatic) || !Registry::methods(type, name).empty())
            return Registry::getStatic(type.name, name);
    }
    const Value name = type.name;
    return isKept(type) ? Registry::callStatic("ModelManager", "Get", {&name, 1}) : Value();
}

// Calls a script's replacement with an object, which the method had before it became static.
class ObjectTaker final : public engine::Callable {
public:
    ObjectTaker(const Class& type, Ref<engine::Callable> taker)
        : type_(type), taker_(std::move(taker))
    {
    }

    Value call(std::span<const Value> arguments) override
    {
        std::vector<Value> taken{instanceOf(type_)};
        taken.insert(taken.end(), arguments.begin(), arguments.end());
        return taker_->call(taken);
    }

private:
    const Class& type_;
    const Ref<engine::Callable> taker_;
};

bool declares(lua_State* state, int index, int parameters)
{
    lua_Debug function;
    lua_pushvalue(state, index);
    lua_getinfo(state, ">u", &function);
    return !function.isvararg && function.nparams == parameters;
}

// Returns whether the function at the index declares an object before what the static method takes.
bool takesObject(lua_State* state, int index, const Class& type, const Method& method)
{
    return method.isStatic && declares(state, index, method.signature->parameters + 1) &&
           engine::derivesFrom(*type.info, typeid(engine::Object)) &&
           std::ranges::find(instanceNames, method.name) == std::end(instanceNames);
}

int callOriginal(lua_State* state)
{
    const auto& type = *static_cast<const Class*>(lua_touserdata(state, lua_upvalueindex(1)));
    const auto& method = *static_cast<const Method*>(lua_touserdata(state, lua_upvalueindex(2)));
    const Text message = lua_tostring(state, lua_upvalueindex(3));
    const bool hasObject = lua_toboolean(state, lua_upvalueindex(4));
    std::vector<Value> arguments = readFrom(state, hasObject ? 2 : 1);
    // Scripts may know the method with more parameters, of which it reads only the first today.
    arguments.resize(size_t(method.signature->parameters + (method.isStatic ? 0 : 1)));
    if (!message.empty() && !arguments.empty())
        arguments.back() = decode(arguments.back(), message);
    push(state, MethodPatch::callOriginal(type, method, arguments));
    return 1;
}

int patch(lua_State* state)
{
    luaL_checktype(state, 3, LUA_TFUNCTION);
    const Likeness likeness = [state](const Class& type, const Method& one) {
        if (takesObject(state, 3, type, one))
            return 2;
        return int(declares(state, 3, one.signature->parameters + (one.isStatic ? 0 : 1)));
    };
    const auto [type, method, message] = methodAt(state, readFrom(state, 4), likeness);
    auto replacement = read(state, 3).exact<Ref<engine::Callable>>();
    const bool hasObject = takesObject(state, 3, type, method);
    if (hasObject)
        replacement = engine::make<ObjectTaker>(type, replacement);
    if (!message.empty())
        replacement = engine::make<PayloadTaker>(replacement);
    MethodPatch::install(type, method, replacement);

    lua_pushlightuserdata(state, const_cast<Class*>(&type));
    lua_pushlightuserdata(state, const_cast<Method*>(&method));
    lua_pushstring(state, message.c_str());
    lua_pushboolean(state, hasObject);
    lua_pushcclosure(state, guarded<callOriginal>, 4);
    return 1;
}

int unpatch(lua_State* state)
{
    const Likeness likeness = [](const Class&, const Method& one) {
        return int(MethodPatch::isReplaced(one));
    };
    const PatchedMethod patched = methodAt(state, readFrom(state, 3), likeness);
    MethodPatch::remove(patched.type, patched.method);
    return 0;
}

}

void openPatches(lua_State* state)
{
    lua_register(state, "patch", guarded<patch>);
    lua_register(state, "unpatch", guarded<unpatch>);
}

}
