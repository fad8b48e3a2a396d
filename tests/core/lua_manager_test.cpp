/*
 * Runs the script manager and LuaBehaviour against a small entry script that the fixture writes
 * into a temporary folder. Scripts report what happens by appending lines to one Lua table, and
 * journal() reads that table through a script of its own and empties it. script() and patch()
 * supply the two other kinds of Lua code, and the tests compare the order of the noted lines. The
 * manager is a single shared object made on demand, so the fixture destroys it after each test,
 * and the next test starts with a new Lua world.
 */
#include "core/helpers/file_helper.h"
#include "core/scripts/lua_behaviour.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/templates/layouts.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Scripts write into the global table `journal`.
class LuaManager : public testing::Test {
protected:
    LuaManager()
    {
        // Level 0 in error() keeps Lua from putting a chunk name and line before the message.
        folder.write("builtin/lua/new_lua_manager_main.lua", R"(
            journal = {}
            function note(text) journal[#journal + 1] = text end
            function EntryPoint() note('entry of ' .. this:node():name()) end
            function RegisterProtobuf(bytes)
                if bytes == 'bad' then error('bad description', 0) end
                note('messages ' .. bytes)
            end
        )");
    }
    ~LuaManager() override
    {
        // Instance() makes a manager if the test has left none, so there is a node to destroy in
        // either case.
        destroyNow(NewLuaManager::Instance()->node());
        App::step(0.01);
    }

    // Reading empties the table, so a second call returns only what was noted since. The call also
    // starts a manager if there is none, and then the entry line comes first.
    std::vector<Text> journal()
    {
        std::vector<Text> lines;
        const Ref<Node> reader = Node::create("reader");
        // The table is emptied in place, which Lua allows while pairs() walks over it. note() then
        // counts from 1 again. A noted line must not contain '|', since that is the separator.
        const auto names = NewLuaManager::Instance()->LoadScriptSceneNode(
            "all = table.concat(journal, '|'); for i in pairs(journal) do journal[i] = nil end",
            "reader", reader);
        const Text all = names->get("all").exact<Text>();
        // For "a|b" the first turn takes "a" and goes on at 2. There find() meets no further
        // separator, min() makes the end 3, and "b" is taken. An empty text gives no lines.
        for (size_t start = 0; start < all.size();) {
            const size_t end = std::min(all.find('|', start), all.size());
            lines.push_back(all.substr(start, end - start));
            start = end + 1;
        }
        destroyNow(reader);
        return lines;
    }

    // Makes a scene object with a script that notes these events of the object's life.
    Ref<Node> script(const Text& name, std::initializer_list<const char*> events)
    {
        Text code;
        // With the name "door" and the event "OnStart" this adds: function OnStart() note('door
        // OnStart') end
        for (const char* event : events)
            code += Text("function ") + event + "() note('" + name + " " + event + "') end\n";
        // The behaviour gets its code while it sits on a template, so the script is complete
        // before the live copy begins its life.
        const Ref<Node> source = Node::createTemplate(name);
        const auto behaviour = source->add<LuaBehaviour>();
        behaviour->luaAsset = make<TextAsset>(Bytes(code.begin(), code.end()));
        behaviour->chunkName = name;
        const Ref<Node> node = instantiate(source);
        // A copy is named with the suffix "(Clone)", which is replaced here by the plain name.
        node->setName(name);
        return node;
    }

    // Announces the digest of exactly this code first, as PatchScript refuses code with another
    // digest. A fault raised by the patch reaches the caller.
    bool patch(const Text& code)
    {
        NewLuaManager::trustedPatch = NewLuaManager::DigestOf(code);
        return NewLuaManager::Instance()->PatchScript(code, "patch1");
    }

    TemporaryFolder folder;
};

TEST_F(LuaManager, RunsTheEntryScriptOnce)
{
    const auto manager = NewLuaManager::Instance();
    EXPECT_EQ(manager, NewLuaManager::Instance());
    // The entry script has run once for two calls of Instance(), and its `this` leads to the
    // manager's own node.
    EXPECT_THAT(journal(), ElementsAre("entry of NewLuaManager"));
}

TEST_F(LuaManager, ScriptsTakePartInTheLifeOfTheirObject)
{
    NewLuaManager::Instance();
    // Drops the line of the entry script.
    journal();
    const Ref<Node> node = script(
        "door", {"OnCreate", "OnStart", "OnEnable", "OnDisable", "OnFrame", "OnDestroy", "OnQuit"});
    // One step is enough for everything from OnCreate to the first OnFrame. Enabling comes before
    // starting.
    App::step(0.001);
    node->setActive(false);
    destroy(node);
    App::step(0.001);
    // OnDisable is noted once, because the node is already inactive when it is destroyed. OnQuit
    // stays out, since the application goes on running.
    EXPECT_THAT(journal(), ElementsAre("door OnCreate", "door OnEnable", "door OnStart",
                                       "door OnFrame", "door OnDisable", "door OnDestroy"));
}

TEST_F(LuaManager, GivesAScriptItsObjectsAndMessages)
{
    std::vector<Text> errors;
    // The listener holds a reference to the local `errors`, so it must be removed before the test
    // returns.
    Log::received().add([&](Text text, Text, LogType type) {
        if (type == LogType::Error)
            errors.push_back(text);
    });
    const Ref<Node> source = Node::createTemplate("shop");
    const auto behaviour = source->add<LuaBehaviour>();
    const auto asset = [](std::string_view content, const Text& name) {
        const auto made = make<TextAsset>(Bytes(content.begin(), content.end()));
        made->setName(name);
        return made;
    };
    behaviour->luaAsset =
        asset("function OnStart() note(this:name() .. ' sees ' .. lamp:name()) end", "code");
    // The entry script raises an error for the first description. The second must be registered
    // all the same.
    behaviour->protobufAssets = {asset("bad", "first"), asset("good", "second")};
    // The script sees this node as the global `lamp`. As a child of the template it is copied
    // along and keeps its plain name.
    behaviour->sceneNodes = {{"lamp", Node::create("Lamp", source)}};

    const Ref<Node> shop = instantiate(source);
    // GetAction tells whether the script defines a function of that name.
    EXPECT_TRUE(shop->component<LuaBehaviour>()->GetAction("OnStart"));
    EXPECT_FALSE(shop->component<LuaBehaviour>()->GetAction("OnFrame"));
    App::step(0.001);
    // A second step shows that OnStart isn't repeated.
    App::step(0.001);
    EXPECT_THAT(journal(),
                ElementsAre("entry of NewLuaManager", "messages good", "shop(Clone) sees Lamp"));
    // One failure logs two errors, the Lua message and then the name of the asset.
    EXPECT_THAT(errors, ElementsAre(HasSubstr("bad description"),
                                    HasSubstr("register protobuf failed: first")));
    Log::received().clear();
}

TEST_F(LuaManager, RunsOnlyThePatchThatTheServiceAnnounced)
{
    // The first patch has an OnDestroy, which runs when the next patch takes its place and before
    // that one's code: "first ends" comes before "second".
    EXPECT_TRUE(patch("note('first'); function OnDestroy() note('first ends') end"));
    EXPECT_TRUE(patch("note('second')"));
    NewLuaManager::trustedPatch = NewLuaManager::DigestOf("something else");
    EXPECT_FALSE(NewLuaManager::Instance()->PatchScript("note('third')", "patch1"));
    // With no digest announced, every patch is refused, just as with a wrong one.
    NewLuaManager::trustedPatch.clear();
    EXPECT_FALSE(NewLuaManager::Instance()->PatchScript("note('third')", "patch1"));
    EXPECT_THAT(journal(), ElementsAre("entry of NewLuaManager", "first", "first ends", "second"));
    // The digest is SHA-256 in lower-case hex.
    EXPECT_EQ(NewLuaManager::DigestOf("abc"),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST_F(LuaManager, APatchReplacesTheClientsMethods)
{
    // `size` is declared on a line of its own so that the new function captures the local. In a
    // single `local size = patch(...)` the function body would look for a global. patch() returns
    // the former method, which the replacement calls.
    ASSERT_TRUE(patch(R"(
        local size
        size = patch(client.FileHelper, 'ConvertToFileSizeString',
                     function(current, total) return '<' .. size(current, total) .. '>' end)
        function OnDestroy() unpatch(client.FileHelper, 'ConvertToFileSizeString') end
    )"));
    const Text patched = FileHelper::ConvertToFileSizeString(1, 2);
    // An empty patch ends the former one, whose OnDestroy puts the method back. The next line
    // therefore compares with the original result.
    EXPECT_TRUE(patch(""));
    EXPECT_EQ(patched, "<" + FileHelper::ConvertToFileSizeString(1, 2) + ">");
}

TEST_F(LuaManager, APatchThatFailsOnItsWayReplacesNothing)
{
    const Text original = FileHelper::ConvertToFileSizeString(1, 2);
    // The first replacement succeeds and the second names an unknown method. The fault must undo
    // the first one too.
    EXPECT_THROW(patch(R"(
        patch(client.FileHelper, 'ConvertToFileSizeString', function() return 'half done' end)
        patch(client.FileHelper, 'NoSuchMethod', function() end)
    )"),
                 reflect::ScriptFault);
    EXPECT_EQ(FileHelper::ConvertToFileSizeString(1, 2), original);
}

TEST_F(LuaManager, ClosesAllScriptsAtItsEnd)
{
    patch("function OnDestroy() note('patch ends') end");
    const Ref<Node> open = script("open", {"OnDisable", "OnDestroy"});
    const Ref<Node> hidden = script("hidden", {"OnDestroy"});
    // An inactive object must still get its OnDestroy when the manager ends.
    hidden->setActive(false);
    const auto manager = NewLuaManager::Instance();
    // This table keeps the Lua environment alive after its manager is gone.
    const auto names = manager->NewTable();
    journal();
    // The scripts' environment lives on as long as somebody holds a part of it.
    destroyNow(manager->node());
    EXPECT_TRUE(NewLuaManager::Destroyed);
    // The script has ended with the manager, so destroying its object now adds no line.
    destroyNow(open);
    // Reads the old environment directly, because journal() would ask Instance() for a new manager
    // with a table of its own.
    names->reference.environment->run("all = table.concat(journal, '|')", "test", names);
    // The patch ends first, then the scripts in the order they were made.
    EXPECT_EQ(names->get("all"),
              Value("patch ends|open OnDisable|open OnDestroy|hidden OnDestroy"));

    EXPECT_THAT(journal(), ElementsAre("entry of NewLuaManager"));
    EXPECT_FALSE(NewLuaManager::Destroyed);
}

TEST_F(LuaManager, RegistersAnObjectOnceAndOnlyWithItsOwnFunctions)
{
    const auto manager = NewLuaManager::Instance();
    const Ref<Node> node = Node::create("node");
    manager->LoadScriptSceneNode("function OnFrame() note('first') end", "a", node);
    // A node can be registered once. The failed attempt leaves the first script in place, as the
    // call of OnFrame below shows.
    EXPECT_THROW(manager->LoadScriptSceneNode("function OnFrame() end", "b", node), KeyFault);
    journal();
    manager->CallKilnEvent(node, "OnFrame");
    // The script has no such function, but its object is forgotten.
    manager->CallKilnEvent(node, "OnDestroy");
    // After OnDestroy the node is unknown to the manager, and a call for it does nothing.
    manager->CallKilnEvent(node, "OnFrame");
    EXPECT_THAT(journal(), ElementsAre("first"));
    destroyNow(node);
}

// Uses the scripts that come with the game.
TEST_F(LuaManager, ReturnsToScriptsWhatMethodsWriteIntoTheirArguments)
{
    unloadUnused();
    // The path has to change before this test first asks for the manager, since that loads the
    // entry script.
    Device::setup().packagePath = "resources";
    App::step(0.01);
    // CheckClickTime writes the time into its argument, and Lua gets it as a second result. Time 0
    // passes as a first click, but the time just written is too recent for another.
    constexpr char twoClicks[] = R"(
        local isFirst, time = client.CheckFuncHelper.CheckClickTime(0)
        local isSecond = client.CheckFuncHelper.CheckClickTime(time)
        words = client.StringHelper.AddString(isFirst and not isSecond, 'only the first: ')
    )";
    const Ref<Node> reader = Node::create("reader");
    const auto names = NewLuaManager::Instance()->LoadScriptSceneNode(twoClicks, "reader", reader);
    // AddString puts its second argument in front of the first and writes the boolean as "True".
    EXPECT_EQ(names->get("words"), Value("only the first: True"));
    destroyNow(reader);
    unloadUnused();
}

// Uses the scripts that come with the game.
TEST_F(LuaManager, SharesDataAmongScriptsWhileThePlayerIsInTheGame)
{
    unloadUnused();
    Device::setup().packagePath = "resources";
    const ResourceFile file{"framework/core/scripts/luaglobaldata.yaml",
                            *readFile("framework/core/scripts/luaglobaldata.yaml")};
    const Ref<Node> data = instantiate(Layouts({&file, 1}).build("luaglobaldata"));
    // Uses a new reader for each question, since a node can't be registered twice.
    const auto isThere = [] {
        const Ref<Node> reader = Node::create("reader");
        const auto names = NewLuaManager::Instance()->LoadScriptSceneNode(
            "there = GlobalData ~= nil", "reader", reader);
        destroyNow(reader);
        return names->get("there");
    };
    EXPECT_EQ(isThere(), Value(true));
    destroyNow(data);
    // The global must vanish with the object that supplied it.
    EXPECT_EQ(isThere(), Value(false));
    unloadUnused();
}

}
