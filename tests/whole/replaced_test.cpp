/*
 * Plays a short stretch of the game while a Lua script has wrapped thousands of the client's
 * methods, to show that a wrapper which only forwards changes nothing. AllReplaced is the first
 * base of Replaced, so it patches before OnTheMap is constructed and restores after OnTheMap is
 * destroyed. The script's globals land in the table `names`, where the destructor finds `undo` and
 * the test finds `count`.
 */
#include "engine/platform/input.h"
#include "engine/script/lua.h"
#include "protocol/records/map.h"
#include "tests/kit/on_the_map.h"
#include "ui/panels/ui_manager.h"

namespace {

// While this lives, each method that operators' scripts know is replaced by a function that only
// calls the original.
class AllReplaced {
protected:
    AllReplaced()
    {
        // The greedy pattern splits at the last dot: "A.B.C" gives the path "A.B" and the method
        // "C". A name that fails inside pcall adds nothing to `undo`, so `count` holds successes
        // only. `original` is declared before the patch so that the wrapper can capture it.
        lua->run(R"(
            undo = {}
            for name in io.lines('tests/script/names.txt') do
                local path, method = name:match('(.+)%.(.+)')
                pcall(function()
                    local type, original = client
                    for part in path:gmatch('[^.]+') do type = type[part] end
                    original = patch(type, method, function(...) return original(...) end)
                    undo[#undo + 1] = function() unpatch(type, method) end
                end)
            end
            count = #undo
        )",
                 "replacements", names);
    }
    ~AllReplaced() { lua->run("for _, restore in ipairs(undo) do restore() end", "end", names); }

    const Ref<reflect::LuaEnvironment> lua =
        make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    // Must stay below `lua`, which makes it.
    const Ref<reflect::LuaTable> names = lua->newTable();
};

struct Replaced : AllReplaced, OnTheMap {
    int64_t livingWolves() const
    {
        constexpr int32_t wolf = 2001;
        return std::ranges::count_if(client->mMap->mGhosts.values().view(), [](const auto& one) {
            return one->mMonsterTypeID == wolf && !one->mDead;
        });
    }
    static void press(Key key)
    {
        Input::feed(KeyChange{key, true});
        frames(1);
        Input::feed(KeyChange{key, false});
        frames(1);
    }
};

TEST_F(Replaced, MethodsPlayAsBefore)
{
    // Failed patches are silent, so without this check the test could pass with hardly anything
    // replaced.
    EXPECT_GT(names->get("count").to<int>(), 3000);

    travel("field", 47, 28);
    const int64_t before = livingWolves();
    press(Key::F1);
    EXPECT_TRUE(until([&] { return livingWolves() < before; })) << "nobody has fallen";
    press(Key::F1);
    // A full collection while the wrappers are in use: the steps after it fail if one of them was
    // collected.
    lua->run("collectgarbage()", "garbage", names);

    tap("背包");
    EXPECT_TRUE(shown("equipbag"));
    UIManager::CloseAll();
    frames();
    tap("downcontroller/Switch");
    tap("锻造");
    tap("宝石");
    EXPECT_EQ(read("mPosName"), "武器");
}

}
