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

// A Lua state with scripts and globals of its own. It is closed once nobody refers to it, nor to
// any of its tables and functions. Only the main thread may use it, but the references to its
// tables and functions may end on any thread.
class LuaEnvironment final : public Object {
public:
    // Returns the source of a module that a script requires, or nothing if there is none.
    using Finder = std::function<std::optional<Text>(const Text& module)>;

    explicit LuaEnvironment(Finder finder);
    ~LuaEnvironment() override;

    // Runs a script. The table holds the script's global names.
    void run(std::string_view code, const Text& chunkName, const Ref<LuaTable>& names);
    Ref<LuaTable> globals();
    // Makes a table of global names for a script. Names that are missing in it are read from the
    // globals.
    Ref<LuaTable> newTable();
    // Called once a frame. Lua may then collect the values to which the client no longer refers.
    void tick();

    // Returns the state in which the client has to call Lua: the main one, or the coroutine that is
    // just calling the client.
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

// A reference to a script's table. It reads and writes only the table's own entries, past any
// metatable.
class LuaTable final : public Object {
public:
    explicit LuaTable(lua_State* state) : reference(state) {}

    Value get(std::string_view name) const;
    void set(std::string_view name, const Value& value) const;
    Ref<LuaFunction> function(std::string_view name) const;  // none where there is no such function

    const LuaReference reference;
};

}
