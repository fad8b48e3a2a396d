/*
 * Lets a test run Lua code and compare what it leaves under the name `result`. All scripts of one
 * test share the table `names`, so what `SetUp` or an earlier run assigned stays there, an old
 * `result` included.
 */
#pragma once

#include "engine/script/lua.h"

#include <gmock/gmock.h>

namespace engine {

// Lies in the namespace of `Value`, where the test library looks it up to describe a value in a
// failed expectation.
inline void PrintTo(const Value& value, std::ostream* out)
{
    *out << kindName(value.kind());
    if (value.is<Text>())
        *out << " '" << value.exact<Text>() << "'";
    else if (value.is<int>())
        *out << " " << value.exact<int>();
}

}

// An environment for scripts, which know the classes `Item` and `Sword`.
class Script : public testing::Test {
protected:
    reflect::Value run(const reflect::Text& code)
    {
        lua->run(code, "test", names);
        return names->get("result");
    }
    reflect::Text errorOf(const reflect::Text& code)
    {
        try {
            run(code);
            return "no error";
        } catch (const reflect::ScriptFault& fault) {
            return fault.what();
        }
    }
    void SetUp() override { run("Item, Sword = client.Patchable.Item, client.Patchable.Sword"); }

    std::map<reflect::Text, reflect::Text> modules;
    // The search reads `modules` at each request, so a test can add a module after the environment
    // is made. `modules` is declared first and therefore outlives it.
    reflect::Ref<reflect::LuaEnvironment> lua =
        engine::make<reflect::LuaEnvironment>([this](const reflect::Text& name) {
            const auto found = modules.find(name);
            return found == modules.end() ? std::nullopt : std::optional(found->second);
        });
    reflect::Ref<reflect::LuaTable> names = lua->newTable();
};
