#include "engine/script/lua_stack.h"
#include "engine/script/method_patch.h"

// patch(class, method, function, ...) puts a function in the place of a method, and gives a
// function that runs the method as it was; unpatch(class, method, ...) takes it back. The method
// ".ctor" is the constructor. Of methods that share a name, further arguments choose one, as they
// would in a call. An inherited method is replaced for objects of the named class alone.
namespace reflect {
namespace {

using engine::Class;
using engine::Member;
using engine::Method;

const Method& chooseMethod(const Class& type, const Text& name, const std::vector<Value>& arguments)
{
    const auto methods = engine::Registry::methods(type, name);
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
    if (candidates.size() > 1)
        throw engine::NameFault("several methods " + full + ": add arguments that choose one");
    return *candidates.front();
}

int callOriginal(lua_State* state)
{
    const auto& type = *static_cast<const Class*>(lua_touserdata(state, lua_upvalueindex(1)));
    const auto& method = *static_cast<const Method*>(lua_touserdata(state, lua_upvalueindex(2)));
    push(state, MethodPatch::callOriginal(type, method, readFrom(state, 1)));
    return 1;
}

int patch(lua_State* state)
{
    const Class& type = classAt(state, 1);
    const Method& method = chooseMethod(type, luaL_checkstring(state, 2), readFrom(state, 4));
    luaL_checktype(state, 3, LUA_TFUNCTION);
    MethodPatch::install(type, method, read(state, 3).exact<Ref<engine::Callable>>());

    lua_pushlightuserdata(state, const_cast<Class*>(&type));
    lua_pushlightuserdata(state, const_cast<Method*>(&method));
    lua_pushcclosure(state, guarded<callOriginal>, 2);
    return 1;
}

int unpatch(lua_State* state)
{
    const Class& type = classAt(state, 1);
    MethodPatch::remove(type, chooseMethod(type, luaL_checkstring(state, 2), readFrom(state, 3)));
    return 0;
}

}

void openPatches(lua_State* state)
{
    lua_register(state, "patch", guarded<patch>);
    lua_register(state, "unpatch", guarded<unpatch>);
}

}
