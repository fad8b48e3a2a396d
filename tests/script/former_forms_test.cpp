/*
 * Runs short Lua scripts that use the client's methods with parameters and results from earlier
 * times, and compares what they return with the expected text. A former name for one method is
 * entered before the tests start, and the Patchable classes serve as the client. Every case is
 * wrapped into one function, run, compared through the global "result" and then undone, so that a
 * replacement made for one case can't reach the next.
 */
#include "engine/reflection/former_names.h"
#include "tests/script/patchable.h"
#include "tests/script/script.h"

namespace {

using engine::Text;

constexpr engine::FormerMember members[] = {
    {"Patchable.Market.open", "Patchable.Market.openStalls"}};
// The call has to happen before the tests look up names, so it stands in the initializer of a
// constant. The comma turns it into a value that the constant can hold.
[[maybe_unused]] const bool areEntered = (engine::FormerNames::enter({}, members, {}), true);

using FormerForms = Script;

// Scripts were written when the client's methods had other parameters and results. Each of these
// functions calls or replaces one as it was then.
TEST_F(FormerForms, OfMethodsStillWork)
{
    struct Case {
        const char *what, *script, *result;
    };
    // The results tell which side supplied a missing part. In "an object for a method that is
    // static today" self.size is 20, the size of the shop from Instance(), and 'egg' adds 3, which
    // gives 23. With the former object, fee(1, 2) gives 20 + 2 while the untouched namesake fee(3)
    // gives 3, hence "223". When the replacement of Instance returns nothing, a reference still
    // needs an object, so the client's own shop of size 20 comes back.
    const Case cases[] = {
        {"the original gets more than it reads",
         "replace(Item, 'label', function(self, size) return original(self, size, 1) .. '!' end) "
         "return Item():label()",
         "Ring!"},
        {"the original gets less than it reads",
         "replace(Item, 'offer', function(self, count) return original(self, count) end) "
         "return Item():offer(1, 'Ann')",
         "false"},
        {"a list that is none",
         "local item = Item() item.marks, item.parts = nil return item.marks or item.parts", "nil"},
        {"an empty list", "return #Item().marks", "0"},
        {"no text", "return Item.join(nil, 'a', 'b')", "ab"},
        {"a text as a character", "return Shop.line('-', 3)", "---"},
        {"an object for a method that is static today",
         "replace(Shop, 'price', function(self, item) return self.size + original(self, item) end) "
         "return Shop.price('egg')",
         "23"},
        {"none for a static method of a page's logic, which nobody keeps",
         "local Keys = client.LogicLibrary.Setting3DHotKeyLogic "
         "replace(Keys, 'GetEnumName', function(self, key) return tostring(self) .. key end) "
         "return Keys.GetEnumName(5)",
         "nil5"},
        {"no object for a method that was always static",
         "replace(Shop, 'price', function(item) return original(item) * 2 end) "
         "return Shop.price('egg')",
         "6"},
        {"a method without parameters that has a namesake",
         "replace(Shop, 'open', function() return 7 end) "
         "return Shop(1):open() .. Shop(1):open(8)",
         "78"},
        {"a method chosen by the parameters that the function declares",
         "replace(Shop, 'open', function(self, hour) return hour + 1 end) "
         "return Shop(1):open() .. Shop(1):open(8)",
         "09"},
        {"a static method with a namesake, with the object that it once had",
         "replace(Shop, 'fee', function(self, first, second) return self.size + second end) "
         "return Shop.fee(1, 2) .. Shop.fee(3)",
         "223"},
        {"a former name that is also inherited",
         "return Market():open('a', 'b') .. Market():open() .. Market():open(8)", "ab08"},
        {"an object that can't be made without arguments", "return Shop(30).size", "30"},
        {"another object by reference",
         "replace(Shop, 'Instance', function() return Shop(40) end) return Shop.Instance().size",
         "40"},
        {"nothing by reference",
         "replace(Shop, 'Instance', function() end) return Shop.Instance().size", "20"},
        {"an item's change as a map",
         "replace(Shop, 'placeOf', function(news) return original(news) + news.show_flags end) "
         "return Shop.placeOf({position = 30, show_flags = 2})",
         "32"},
        {"a reply's payload for a method that gets the message",
         "local Logic = client.LogicLibrary.DianFengPanelLogic "
         "local message = client.PeakednessFight.Msg_S2C_SiginUpPercent() "
         "message.strInfo = '80%' "
         "replace(Logic, 'UpdateSignUpPercent', function(self, reply) kept = reply end) "
         "Logic():UpdateSignUpPercent(client.Global.ProtoSerialize(message)) "
         "return kept:ProtoDeserialize('PeakednessFight.Msg_S2C_SiginUpPercent').strInfo",
         "80%"},
    };
    // "original" and "undo" are globals because the cases run as separate scripts: the replacement
    // reads the first when it is called, and the loop calls the second.
    run(R"(
        Shop, Market = client.Patchable.Shop, client.Patchable.Market
        function replace(class, method, act)
            original = patch(class, method, act)
            undo = function() unpatch(class, method) end
        end
    )");
    for (const auto& [what, script, result] : cases) {
        SCOPED_TRACE(what);
        // Some cases replace nothing. Without this reset they would call the undo of an earlier
        // case again.
        run("undo = function() end");
        // The inner function lets a case use "return", and tostring makes numbers, booleans and
        // nil comparable with the expected text, so that a missing list shows as "nil".
        EXPECT_EQ(errorOf(Text("result = tostring((function() ") + script + " end)())"),
                  "no error");
        EXPECT_EQ(names->get("result"), engine::Value(result));
        run("undo()");
    }
}

}
