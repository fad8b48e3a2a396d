#include "engine/script/lua.h"

#include "engine/base/traced.h"
#include "engine/script/lua_stack.h"

extern "C" {
#include <lua-lpeg.h>
}

namespace reflect {
namespace {

int describe(lua_State* state)
{
    luaL_tolstring(state, 1, nullptr);
    return 1;
}

struct TracedFault : ScriptFault, engine::Traced {
    TracedFault(const Text& problem, const Text& calls) : ScriptFault(problem)
    {
        Traced::calls = calls;
    }
};

// The last error during the present call of a script, and the functions that led to it.
struct LastError {
    Text problem, calls;
} last;

// Lua calls this for an error while the functions that led to it are still running. An error that
// the client passes on from one script to another has been traced already.
int trace(lua_State* state)
{
    const Text problem = lua_isstring(state, 1) ? lua_tostring(state, 1) : "";
    if (!last.calls.empty() && last.problem == problem)
        return 1;
    luaL_traceback(state, state, nullptr, 1);
    Text calls = lua_tostring(state, -1) + strlen("stack traceback:");
    lua_pop(state, 1);
    for (size_t line; (line = calls.find("\n\t")) != Text::npos;)
        calls.replace(line, 2, "\n    at ");
    last = {problem, calls};
    return 1;
}

// Throws the error at the top of the stack as a ScriptFault, with its message in one line.
[[noreturn]] void throwTop(lua_State* state, const Text& calls = {})
{
    // The error may be a table with a function that describes it, and that function may fail, too.
    lua_pushcfunction(state, describe);
    lua_insert(state, -2);
    const bool isText = lua_pcall(state, 1, 1, 0) == LUA_OK || lua_isstring(state, -1);
    Text problem = isText ? lua_tostring(state, -1) : "an error that can't be told";
    lua_pop(state, 1);
    std::ranges::replace_if(problem, [](unsigned char c) { return c < ' '; }, ' ');
    throw TracedFault(problem, calls);
}

void load(lua_State* state, std::string_view code, const Text& chunkName)
{
    if (luaL_loadbufferx(state, code.data(), code.size(), ('=' + chunkName).c_str(), "t") != LUA_OK)
        throwTop(state);
}

// Lua calls this for a module that `require` doesn't know yet. The environment's finder has its
// source.
int findModule(lua_State* state)
{
    const auto& finder =
        *static_cast<const LuaEnvironment::Finder*>(lua_touserdata(state, lua_upvalueindex(1)));
    const Text module = luaL_checkstring(state, 1);
    const std::optional<Text> code = finder(module);
    if (!code) {
        lua_pushfstring(state, "no script '%s'", module.c_str());
        return 1;
    }
    load(state, *code, module);
    return 1;
}

void preload(lua_State* state, const char* module, lua_CFunction open)
{
    luaL_getsubtable(state, LUA_REGISTRYINDEX, LUA_PRELOAD_TABLE);
    lua_pushcfunction(state, open);
    lua_setfield(state, -2, module);
    lua_pop(state, 1);
}

}

// Returns the environment of a Lua state. Lua copies the pointer to it into every coroutine.
LuaEnvironment& environmentOf(lua_State* state)
{
    return **static_cast<LuaEnvironment**>(lua_getextraspace(state));
}

Entered::Entered(lua_State* state)
    : environment_(environmentOf(state)), before_(environment_.running_)
{
    environment_.running_ = state;
}

int raise(lua_State* state, const std::exception& problem)
{
    // The error of a script that the client has called meanwhile already begins with its place.
    if (const auto* fault = dynamic_cast<const TracedFault*>(&problem)) {
        last = {fault->what(), fault->Traced::calls};
        lua_pushstring(state, fault->what());
    } else {
        luaL_where(state, 1);
        lua_pushstring(state, problem.what());
        lua_concat(state, 2);
    }
    return lua_error(state);
}

void callProtected(lua_State* state, int arguments, int results)
{
    // The script that this call interrupts may have caught an error, and may still pass it on.
    LastError before = std::exchange(last, {});
    const int handler = lua_gettop(state) - arguments;
    lua_pushcfunction(state, trace);
    lua_insert(state, handler);
    const int outcome = lua_pcall(state, arguments, results, handler);
    lua_remove(state, handler);
    const Text calls = std::exchange(last, std::move(before)).calls;
    if (outcome != LUA_OK)
        throwTop(state, calls);
}

LuaEnvironment::LuaEnvironment(Finder finder)
    : state_(luaL_newstate()), running_(state_), finder_(std::move(finder))
{
    *static_cast<LuaEnvironment**>(lua_getextraspace(state_)) = this;
    luaL_openlibs(state_);
    preload(state_, "lpeg", luaopen_lpeg);
    preload(state_, "rapidjson", guarded<openJson>);
    preload(state_, "protobuf.c", guarded<openProtobuf>);
    openObjects(state_);
    openClasses(state_);
    openPatches(state_);

    // Scripts have no use for these functions. Removing them is no protection, because a script can
    // still do all that the player's account on this machine can do.
    for (const auto& [module, function] :
         {std::pair("os", "execute"), {"io", "popen"}, {"package", "loadlib"}}) {
        lua_getglobal(state_, module);
        lua_pushnil(state_);
        lua_setfield(state_, -2, function);
        lua_pop(state_, 1);
    }

    // `require` asks only the finder, because scripts come with the game's resources and never from
    // the folders of the machine.
    lua_getglobal(state_, "package");
    lua_getfield(state_, -1, "searchers");
    lua_pushlightuserdata(state_, &finder_);
    lua_pushcclosure(state_, guarded<findModule>, 1);
    lua_rawseti(state_, -2, 2);
    for (int further : {3, 4}) {
        lua_pushnil(state_);
        lua_rawseti(state_, -2, further);
    }
    lua_pop(state_, 2);
}

LuaEnvironment::~LuaEnvironment()
{
    lua_close(state_);
}

void LuaEnvironment::run(std::string_view code, const Text& chunkName, const Ref<LuaTable>& names)
{
    const StackScope scope(running_);
    load(running_, code, chunkName);
    names->reference.push(running_);
    lua_setupvalue(running_, -2, 1);
    callProtected(running_, 0, 0);
}

Ref<LuaTable> LuaEnvironment::globals()
{
    lua_pushglobaltable(running_);
    return engine::make<LuaTable>(running_);
}

Ref<LuaTable> LuaEnvironment::newTable()
{
    lua_newtable(running_);
    lua_newtable(running_);
    lua_pushglobaltable(running_);
    lua_setfield(running_, -2, "__index");
    lua_setmetatable(running_, -2);
    return engine::make<LuaTable>(running_);
}

void LuaEnvironment::tick()
{
    std::vector<int> released;
    {
        const std::lock_guard lock(releasedLock_);
        released.swap(released_);
    }
    for (const int index : released)
        luaL_unref(state_, LUA_REGISTRYINDEX, index);
    lua_gc(state_, LUA_GCSTEP, 0);
}

LuaReference::LuaReference(lua_State* state)
    : environment(&environmentOf(state)), index_(luaL_ref(state, LUA_REGISTRYINDEX))
{
}

LuaReference::~LuaReference()
{
    const std::lock_guard lock(environment->releasedLock_);
    environment->released_.push_back(index_);
}

void LuaReference::push(lua_State* state) const
{
    lua_rawgeti(state, LUA_REGISTRYINDEX, index_);
}

Value LuaFunction::call(std::span<const Value> arguments)
{
    lua_State* const state = reference.environment->running();
    const StackScope scope(state);
    if (!lua_checkstack(state, int(arguments.size()) + LUA_MINSTACK))
        throw TracedFault("scripts and client call each other too deeply", "");
    reference.push(state);
    for (const Value& argument : arguments)
        push(state, argument);
    callProtected(state, int(arguments.size()), 1);
    return read(state, -1);
}

bool LuaFunction::isSame(const Callable& other) const
{
    const auto* function = dynamic_cast<const LuaFunction*>(&other);
    if (!function || function->reference.environment != reference.environment)
        return false;
    lua_State* const state = reference.environment->running();
    const StackScope scope(state);
    reference.push(state);
    function->reference.push(state);
    return lua_rawequal(state, -1, -2);
}

Value LuaTable::get(std::string_view name) const
{
    lua_State* const state = reference.environment->running();
    const StackScope scope(state);
    reference.push(state);
    lua_pushlstring(state, name.data(), name.size());
    lua_rawget(state, -2);
    return read(state, -1);
}

void LuaTable::set(std::string_view name, const Value& value) const
{
    lua_State* const state = reference.environment->running();
    const StackScope scope(state);
    reference.push(state);
    lua_pushlstring(state, name.data(), name.size());
    push(state, value);
    lua_rawset(state, -3);
}

Ref<LuaFunction> LuaTable::function(std::string_view name) const
{
    const Value value = get(name);
    return value.is<Ref<LuaFunction>>() ? value.exact<Ref<LuaFunction>>() : nullptr;
}

}
