#pragma once

#include "engine/reflection/registry.h"
#include "engine/script/lua.h"

#include <lua.hpp>

// What the source files of the Lua bridge share. Lua is compiled as C++ here, so that its errors
// are exceptions and no destructor is left out.
namespace reflect {

LuaEnvironment& environmentOf(lua_State* state);
void push(lua_State* state, const Value& value);
Value read(lua_State* state, int index);
Text readText(lua_State* state, int index);                // a text or number; throws for others
std::vector<Value> readFrom(lua_State* state, int first);  // all values from `first` to the top

// Takes all that was pushed meanwhile off Lua's stack when it ends.
class StackScope {
public:
    explicit StackScope(lua_State* state) : state_(state), top_(lua_gettop(state)) {}
    ~StackScope() { lua_settop(state_, top_); }

private:
    lua_State* const state_;
    const int top_;
};

// Calls the function below its arguments on the stack. Its error is thrown as a ScriptFault.
void callProtected(lua_State* state, int arguments, int results);

// While the client runs a function for a coroutine, it also calls Lua in that coroutine.
class Entered {
public:
    explicit Entered(lua_State* state);
    ~Entered() { environment_.running_ = before_; }

private:
    LuaEnvironment& environment_;
    lua_State* const before_;
};

// Lua gets a function that may throw as guarded<function>, which turns an exception into a Lua
// error.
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

// These add what scripts find: the client's classes under `client`, `patch` and `unpatch`, and the
// modules.
void openObjects(lua_State* state);
void openClasses(lua_State* state);
void openPatches(lua_State* state);
int openJson(lua_State* state);
int openProtobuf(lua_State* state);

// Scripts pass the payload of a server's reply also to methods that get the message in it today.
inline bool endsWithPayload(const std::vector<Value>& arguments)
{
    return !arguments.empty() && arguments.back().is<Ref<engine::Stream>>();
}
Value decode(const Value& payload, const Text& message);
// Returns the message if a method of that name gets one, otherwise the payload itself.
Value decodeFor(const engine::Class& type, const Text& method, const Value& payload);

// Returns the class that a script has named, such as client.Mount. Throws if it is no class.
const engine::Class& classAt(lua_State* state, int index);

// A member of a class as a script names it, perhaps by its former name.
struct NamedMember {
    const engine::Class* type;  // null if there is no such class
    Text name;
    Text message;  // the message in the reply, if scripts expect it undecoded
};
NamedMember memberAt(lua_State* state, int classIndex, const Text& name);
void pushObject(lua_State* state, const Ref<Object>& object);
Value readObject(lua_State* state, int index);

}
