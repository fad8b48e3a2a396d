#pragma once

#include "engine/base/value.h"

#include <functional>
#include <mutex>
#include <string_view>
#include <vector>

struct lua_State;

// Scripts in Lua. They reach the client's classes through the registry.
namespace reflect {

using engine::Object;
using engine::Ref;
using engine::Text;
using engine::Value;

// An error in a script: one line that begins with the chunk's name and the line number.
struct ScriptFault : engine::Fault {
    using Fault::Fault;
};

class LuaTable;

// A world of scripts of its own. It closes when nobody holds it, nor any table or function of it.
// Main thread only, except that tables and functions may be let go anywhere.
class LuaEnvironment final : public Object {
public:
    // The source of a module that a script requires, or nothing.
    using Finder = std::function<std::optional<Text>(const Text& module)>;

    explicit LuaEnvironment(Finder finder);
    ~LuaEnvironment() override;

    // Runs a script; its global names are those of the table.
    void run(std::string_view code, const Text& chunkName, const Ref<LuaTable>& names);
    Ref<LuaTable> globals();
    // A table that reads the names it lacks from the globals.
    Ref<LuaTable> newTable();
    // Once a frame: lets go what others have let go.
    void tick();

    // Where to call Lua: its main state, or the coroutine that is calling the client.
    lua_State* running() const { return running_; }

private:
    friend class LuaReference;
    friend class Entered;

    lua_State* state_;
    lua_State* running_;
    Finder finder_;
    std::mutex releasedLock_;
    std::vector<int> released_;
};

// Keeps a value of a script from being collected.
class LuaReference {
public:
    explicit LuaReference(lua_State* state);  // takes the value from the top of the stack
    ~LuaReference();
    LuaReference(const LuaReference&) = delete;

    void push(lua_State* state) const;

    const Ref<LuaEnvironment> environment;

private:
    const int index_;
};

class LuaFunction final : public engine::Callable {
public:
    explicit LuaFunction(lua_State* state) : reference(state) {}

    Value call(std::span<const Value> arguments) override;
    bool isSame(const Callable& other) const override;

    const LuaReference reference;
};

// A script's table, by reference. Only what the table itself holds is read.
class LuaTable final : public Object {
public:
    explicit LuaTable(lua_State* state) : reference(state) {}

    Value get(std::string_view name) const;
    void set(std::string_view name, const Value& value) const;
    Ref<LuaFunction> function(std::string_view name) const;  // none where there is no such function

    const LuaReference reference;
};

}
