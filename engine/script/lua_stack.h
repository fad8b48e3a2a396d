#pragma once

#include "engine/reflection/registry.h"
#include "engine/script/lua.h"

#include <lua.hpp>

// How values pass between the client and Lua, for the parts of the bridge. Lua is the one that was
// compiled as C++: its errors are exceptions, which leave no destructor out.
namespace reflect {

LuaEnvironment& environmentOf(lua_State* state);
void push(lua_State* state, const Value& value);
Value read(lua_State* state, int index);
Text readText(lua_State* state, int index);                // of a text or number; throws for others
std::vector<Value> readFrom(lua_State* state, int first);  // all from there to the top

// Leaves the stack as it was found.
class StackScope {
public:
    explicit StackScope(lua_State* state) : state_(state), top_(lua_gettop(state)) {}
    ~StackScope() { lua_settop(state_, top_); }

private:
    lua_State* const state_;
    const int top_;
};

// Runs the function below its arguments on the stack; throws its error as a ScriptFault.
void callProtected(lua_State* state, int arguments, int results);

// While a function of the client runs for a coroutine, calls back into Lua go through that one.
class Entered {
public:
    explicit Entered(lua_State* state);
    ~Entered() { environment_.running_ = before_; }

private:
    LuaEnvironment& environment_;
    lua_State* const before_;
};

// Lua reaches a function that may throw through `guarded`: its exception becomes a Lua error.
int raise(lua_State* state, const std::exception& problem);
template<int (*function)(lua_State*)>
int guarded(lua_State* state)
{
    const Entered entered(state);
    try {
        return function(state);
    } catch (const std::exception& problem) {
        return raise(state, problem);
    }
}

// What scripts find: client classes under `client`, `patch` and `unpatch`, and the modules.
void openObjects(lua_State* state);
void openClasses(lua_State* state);
void openPatches(lua_State* state);
int openJson(lua_State* state);
int openProtobuf(lua_State* state);

// The class that a script names as client.Mount; throws where it is none.
const engine::Class& classAt(lua_State* state, int index);

// A member of that class, which scripts may call by a name of old.
struct NamedMember {
    const engine::Class* type;  // none for a class that isn't there
    Text name;
    Text message;  // in the payload that they expect, where the method gets it decoded
};
NamedMember memberAt(lua_State* state, int classIndex, const Text& name);
void pushObject(lua_State* state, const Ref<Object>& object);
Value readObject(lua_State* state, int index);

}
