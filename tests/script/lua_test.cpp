/*
 * Checks how values, calls and errors cross between Lua and the client's objects. The fixture
 * gives every test an item under the same name in C++ and in the script, so that a change made on
 * one side can be read on the other. Most tests gather what they saw into one text in the global
 * "result"; those about errors compare the message or the calls that the log names. The last ones
 * cover when objects are released and what scripts can't reach.
 */
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "tests/script/patchable.h"
#include "tests/script/script.h"

namespace {

using namespace Patchable;
using engine::Value;
using testing::HasSubstr;
using testing::StartsWith;

class Lua : public Script {
protected:
    void SetUp() override
    {
        // The base has to come first because it sets up the names that the item is entered into.
        Script::SetUp();
        item->marks = {4, 5};
        names->set("item", item);
    }
    // Returns the functions that the log names for the script's error.
    Text callsTo(const Text& problem, const Text& code)
    {
        Text seen, calls;
        engine::Log::received().add([&](Text line, Text place, engine::LogType) {
            seen = line;
            calls = place;
        });
        // The guard catches the script's error and logs it, so the test goes on. The log hands it
        // over in deliver(), which must run before the listener is removed, and the listener must
        // not outlive the two texts it writes to.
        engine::guard("a tap", [&] { run(code); });
        engine::Log::deliver();
        engine::Log::received().clear();
        EXPECT_EQ(seen, problem);
        return calls;
    }
    const Ref<Item> item = engine::make<Item>("Ring");
};

TEST_F(Lua, ReachesFieldsMethodsAndStatics)
{
    // The sword gets 1 + 2 = 3 as its count. Item.made is set after the sword was made and read
    // before the cup is, so tax sees exactly 40 and returns 4.
    run(R"(
        local sword = Sword()
        sword.count = item.count + 2
        item.parts.blade = sword
        Item.made = 40
        result = table.concat({sword:title(), Item.tax(Item.made), item:weigh('kg'),
                               item:price().currency, Item('Cup').name}, ',')
    )");
    EXPECT_EQ(names->get("result"), Value("Sharp Sword x3,4,2,gold,Cup"));
    EXPECT_EQ(item->parts.at("blade")->count, 3);
}

TEST_F(Lua, TreatsListsAndMapsLikeTables)
{
    // The marks 4 5 become 4 5 6, then 3 4 5 6, then 3 5 6, and at last 30 5 6. The map loses b
    // during the first step of its own loop; the loop must skip b and still reach c.
    run(R"(
        table.insert(item.marks, 6)
        table.insert(item.marks, 1, 3)
        table.remove(item.marks, 2)
        item.marks[1] = item.marks[1] * 10
        local all = {}
        for place, mark in ipairs(item.marks) do all[#all + 1] = place .. '=' .. mark end
        for _, name in ipairs {'a', 'b', 'c'} do item.parts[name] = item end
        for name, part in pairs(item.parts) do
            all[#all + 1] = name
            item.parts.b = nil
        end
        result = table.concat(all, ' ') .. ' ' .. #item.parts
    )");
    EXPECT_EQ(names->get("result"), Value("1=30 2=5 3=6 a c 2"));
    EXPECT_EQ(item->marks.size(), 3);
}

TEST_F(Lua, TakesNumbersAndTablesAsScriptsWriteThem)
{
    // Division gives a float in Lua even when it comes out even, so 6 / 2 arrives as 3.0 and must
    // be taken as an int. Texts such as '3' serve as keys of a map with int keys, and a list
    // counts as a map from its places. For a bool, 0 means false here, although Lua itself takes 0
    // as true.
    run(R"(
        item.count = 6 / 2
        item.marks[2 / 2] = 8 / 2
        item.places = {}
        item.places[4 / 2] = 'hand'
        item.places['3'], item.places['5'] = item.places['2'], 'foot'
        item.places['5'] = nil
        result = Item.tax(100 / 2) .. item:weigh(4 / 2) .. #item.places .. item.places[3] ..
                 Item.countPlaces({}) .. Item.countPlaces({'head', 'hand'}) ..
                 Item.countPlaces({[7] = 'foot'}) .. Item.answer(1) .. Item.answer(0)
    )");
    EXPECT_EQ(names->get("result"), Value("562hand021yesno"));
    EXPECT_EQ(item->marks[0], 4);
}

TEST_F(Lua, ReadsConstantTextsAndArrays)
{
    run("result = Item.kind .. #Item.sizes .. Item.sizes[2]");
    EXPECT_EQ(names->get("result"), Value("treasure218"));
}

TEST_F(Lua, ChoosesAMethodByTheFirstItemOfAList)
{
    // The overloads differ only in the kind of their list's items, so the first item decides. An
    // empty list has none and goes to the overload for items.
    run(R"(
        result = table.concat({Item.sort(item.marks), Item.sort({7}), Item.sort({'a', 'b'}),
                               Item.sort({item}), Item.sort({})}, ' ')
    )");
    EXPECT_EQ(names->get("result"), Value("numbers2 numbers1 words2 items1 items0"));
    // Even a list that the client declares as numbers counts as undecided once it is empty.
    run("item.marks = {}; result = Item.sort(item.marks)");
    EXPECT_EQ(names->get("result"), Value("items0"));
}

TEST_F(Lua, GivesTheLastListItemByItem)
{
    // Further arguments are gathered into the last list. A table in that place is the list itself,
    // and nil gives an empty one, which leaves the space at the end of the result.
    run(R"(
        result = table.concat({Item.join('-', 'a', 'b'), Item.join('+', {'c'}),
                               Item.join('/', nil)}, ' ')
    )");
    EXPECT_EQ(names->get("result"), Value("-a-b +c "));
}

TEST_F(Lua, MakesTheValuesOfTables)
{
    // The list is written as attribute and read as _attribute, so both names must lead to the same
    // value. 2^40 is a float in Lua and more than 32 bits hold; it must come back as a whole
    // number without a fraction.
    run(R"(
        local reward = client.DBReward(10, 20, {client.DBVector3(1, 2, 3), client.DBVector3(4, 5, 6)})
        local row = client.titleDB()
        row.attribute = {client.DBVector2(7, 8)}
        result = table.concat({reward.min_level, reward.max_level, reward.value[2].value_z,
                               row._attribute[1].value, client.DBVector2S(9, 'nine').value,
                               client.DBVectorL2(10, 2^40).value}, ' ')
    )");
    EXPECT_EQ(names->get("result"), Value("10 20 6 8 nine 1099511627776"));
}

TEST_F(Lua, PassesFunctionsBothWays)
{
    run("sum = 0; item:eachMark(function(mark) sum = sum + mark end)");
    EXPECT_EQ(names->get("sum"), Value(9));

    run("item.changed = function(count) changed = count end");
    item->changed(7);
    EXPECT_EQ(names->get("changed"), Value(7));

    // The other direction: a C++ function in the same field is called by the script.
    int told = 0;
    item->changed = [&](int count) { told = count; };
    run("item.changed(8)");
    EXPECT_EQ(told, 8);
}

TEST_F(Lua, KeepsValuesAsTheyAre)
{
    run("function same(value) return value end");
    const Ref<reflect::LuaFunction> same = names->function("same");
    // Each value goes into Lua and comes back through a function that only returns it. The text
    // has a zero byte inside, so its length of 7 is given, and 2^40 would be cut if integers
    // passed through an int.
    const Value values[] = {Value(),
                            true,
                            -5,
                            int64_t(1) << 40,
                            2.5,
                            Text("世\0界", 7),
                            item,
                            ValueList{1, "a"},
                            ValueMap{{1, 2}, {"a", item}}};
    for (const Value& value : values)
        EXPECT_EQ(same->call({&value, 1}), value) << engine::kindName(value.kind());

    // Tables made by a script arrive as a list when their keys are places from 1 on, and as a map
    // when they are names.
    run("result = {{1, 2}, {a = 3}}");
    const auto lists = names->get("result").exact<ValueList>();
    EXPECT_EQ(lists[0].exact<ValueList>()[1], Value(2));
    EXPECT_EQ(lists[1].exact<ValueMap>().at("a"), Value(3));
}

TEST_F(Lua, TellsThePlaceOfAnErrorInOneLine)
{
    // Errors from the parser, from Lua itself and from the client must look alike. Only a value
    // that is no text, such as the empty table, comes without a place.
    const std::pair<const char*, const char*> cases[] = {
        {"x = 1\ny = = 2", "test:2: unexpected symbol near '='"},
        {"\n\nlocal a = nil; a.b = 1", "test:3: attempt to index a nil value (local 'a')"},
        {"error({})", "table: 0x"},
        {"error(setmetatable({}, {__tostring = function() error('in turn') end}))",
         "test:1: in turn"},
        {"item.colour = 1", "test:1: "},
        {"item:vanish()", "test:1: Patchable.Item has no 'vanish'"},
        {"item.title()", "test:1: methods are called with a colon: object:title()"},
        {"item.count = 'many'", "test:1: a value of kind Text is no int"},
        {"item.count = 5 / 2", "test:1: a value of kind Double is no int"},
        {"item.name = nil", "test:1: a value of kind None is no Text"},
        {"item.marks[9] = 1", "test:1: a list of 2 has no place 9"},
        {"client.Patchable.Shield()", "test:1: the client has no Patchable.Shield"},
        {"local t = {}; t.t = t; item.changed = t",
         "test:1: a table inside itself can't leave the scripts"},
        {"require 'nothing'", "test:1: module 'nothing' not found"},
        {"string.dump(print)", "test:1: unable to dump given function"},
    };
    for (const auto& [code, message] : cases)
        EXPECT_THAT(errorOf(code), AllOf(StartsWith(message), Not(HasSubstr("\n")))) << code;
}

TEST_F(Lua, NamesTheFunctionsThatLedToAnError)
{
    const Text calls = callsTo("test:3: too heavy", R"(
        local function weigh(mark)
            error('too heavy')
        end
        local function check(mark)
            weigh(mark)
        end
        item:eachMark(check)
    )");
    EXPECT_THAT(calls, testing::ContainsRegex("a tap\n.*at test:3: .*at test:6: .*at test:8: "));
}

TEST_F(Lua, TellsAnErrorFromAnEarlierOneThatWasCaught)
{
    // Level 0 keeps Lua from adding a place to the message. The caught error and the later one
    // therefore have the same text, and the text can't tell them apart.
    run(R"(
        function weigh() error('too heavy', 0) end
        caught, problem = pcall(item.eachMark, item, weigh)
    )");
    EXPECT_THAT(callsTo("too heavy", "\n\n\n\n\nerror('too heavy', 0)"),
                AllOf(HasSubstr("at test:6: "), Not(HasSubstr("at test:2: "))));
    // Here the caught error is raised again. The successful call in between must not wipe out
    // where it first arose.
    EXPECT_THAT(callsTo("too heavy", R"(
        local _, problem = pcall(item.eachMark, item, weigh)
        item:eachMark(function() end)
        error(problem, 0)
    )"),
                HasSubstr("at test:2: "));
}

TEST_F(Lua, SurvivesErrorsThatCrossTheBorder)
{
    // The error leaves the inner function, passes through the C++ loop of eachMark and is caught
    // in Lua again.
    run(R"(
        local ok, problem = pcall(function() item:eachMark(function() error('inner', 0) end) end)
        result = tostring(ok) .. ' ' .. problem
    )");
    EXPECT_EQ(names->get("result"), Value("false inner"));

    // Every level goes through C++ as well as Lua. The depth must end in an ordinary error and
    // leave the state usable, which the next call shows.
    run("function dive() item:eachMark(dive) end");
    EXPECT_THAT(errorOf("dive()"), HasSubstr("stack overflow"));
    EXPECT_EQ(run("result = item:weigh(3)"), Value(3));
}

TEST_F(Lua, IsCalledFromWithinACoroutine)
{
    // The callback has to run while a coroutine is active, both before it has yielded and after it
    // was resumed.
    run(R"(
        local seen = {}
        local walk = coroutine.wrap(function()
            item:eachMark(function(mark) seen[#seen + 1] = mark end)
            coroutine.yield()
            item:eachMark(function(mark) seen[#seen + 1] = -mark end)
        end)
        walk(); walk()
        result = table.concat(seen, ' ')
    )");
    EXPECT_EQ(names->get("result"), Value("4 5 -4 -5"));
}

TEST_F(Lua, LetsObjectsGo)
{
    run("kept = Item('Cup'); result = kept == item.parts.x; kept = nil");
    Ref<reflect::LuaFunction> function;
    run("function f() end");
    function = names->function("f");
    function = nullptr;

    // The item now holds itself, and clearing the map below breaks that circle. Otherwise its
    // count could never drop to the test's own reference.
    item->parts.set("self", item);
    names->set("item", nullptr);
    item->parts.clear();
    run("collectgarbage(); collectgarbage()");
    lua->tick();
    EXPECT_TRUE(item.isLast());
}

TEST_F(Lua, AFinalizerMayAskForWhatGoesWithIt)
{
    // The box and its item become unreachable together, so the item may already be finalized when
    // the box's function asks for it. The answer must be false and not an error.
    run(R"(
        local box = setmetatable({}, {__gc = function(box) seen = alive(box.item) end})
        box.item = Item('Cup')
        box = nil
        collectgarbage()
    )");
    EXPECT_EQ(names->get("seen"), Value(false));
}

TEST_F(Lua, FindsModulesOnlyWhereTheClientKeepsThem)
{
    modules["greeting"] = "return {text = 'hello'}";
    modules["broken"] = "\nreturn {";
    EXPECT_EQ(run("result = require('greeting').text"), Value("hello"));
    EXPECT_THAT(errorOf("require 'broken'"), HasSubstr("broken:2: "));
    EXPECT_THAT(errorOf("require 'lfs'"), HasSubstr("no script 'lfs'"));
}

TEST_F(Lua, StartsNoOtherProgram)
{
    // The functions are absent, so calling them fails as a call of nil before anything could
    // start.
    for (const char* way : {"os.execute('true')", "io.popen('true')", "package.loadlib('x', '*')"})
        EXPECT_THAT(errorOf(way), HasSubstr("a nil value")) << way;
}

}
