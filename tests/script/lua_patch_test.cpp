/*
 * Replaces compiled methods with Lua functions and calls them from C++, to show that callers in
 * the client itself reach the replacement. The usual course is to call the method, patch it, call
 * it again, unpatch it and see the first result return. The global "original" holds what patch
 * returned, and replacements call it to reach the compiled code. Patches outlast the script that
 * made them, so the tests take them back before they end.
 */
#include "tests/script/patchable.h"
#include "tests/script/script.h"

#include "engine/script/method_patch.h"

#include <linux/filter.h>
#include <linux/seccomp.h>
#include <stddef.h>
#include <sys/prctl.h>
#include <sys/syscall.h>
#include <thread>

namespace {

using namespace Patchable;
using engine::Text;

using LuaPatch = Script;

// The client itself calls each method: before it is patched, while it is patched, and afterwards.
TEST_F(LuaPatch, ReplacesEveryKindOfMethodAndTakesItBack)
{
    struct Case {
        Text method, replacement;
        // The call is compiled C++ and doesn't go through Lua, so it changes only if the method
        // itself is diverted.
        std::function<Text(Item&)> call;
        Text original, patched;
    };
    const auto number = [](auto value) { return std::to_string(value); };
    const Case cases[] = {
        {"title", "function(self) return '*' .. original(self) end",
         [](Item& item) { return item.title(); }, "Ring x2", "*Ring x2"},
        {"hook", "function(self) self.count = 9 end",
         [&](Item& item) {
             // The replacement sets count to 9. Reading it also puts 2 back, because the cases for
             // price below expect 2 * 10.
             item.hook();
             return number(std::exchange(item.count, 2));
         },
         "2", "9"},
        {"offer", "function(self, count, to) return original(self, -count, to) end",
         [&](Item& item) { return number(item.offer(1, "Ann")); }, "1", "0"},
        {"offer", "function() end", [&](Item& item) { return number(item.offer(1, "Ann")); }, "1",
         "0"},
        {"price", "function(self) local p = original(self); p.currency = 'gem'; return p end",
         [&](Item& item) { return item.price().currency + number(item.price().amount); }, "gold20",
         "gem20"},
        {"self", "function() return Sword() end", [](Item& item) { return item.self()->name; },
         "Ring", "Sword"},
        {"label", "function(self) return original(self) .. '!' end",
         [](Item& item) { return item.label(); }, "Ring", "Ring!"},
        {"addTo", "function(self, list) original(self, list .. '+') end",
         [](Item& item) {
             // The original gets the new text "Sword+" and appends "Ring" to it. The caller's own
             // variable must hold the outcome, although Lua texts can't be changed in place.
             Text list = "Sword";
             item.addTo(list);
             return list;
         },
         "SwordRing", "Sword+Ring"},
        {"secret", "function(self, factor) return original(self, factor) * 10 end",
         [&](Item& item) { return number(item.callSecret(4)); }, "5", "50"},
        {"tax", "function(amount) return amount end", [&](Item&) { return number(Item::tax(50)); },
         "5", "50"},
    };
    const auto item = engine::make<Item>("Ring");
    // The expected texts rest on this count: "Ring x2" for title and "gold20" for price.
    item->count = 2;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.method);
        EXPECT_EQ(each.call(*item), each.original);
        run("original = patch(Item, '" + each.method + "', " + each.replacement + ")");
        EXPECT_EQ(each.call(*item), each.patched);
        run("unpatch(Item, '" + each.method + "')");
        EXPECT_EQ(each.call(*item), each.original);
    }
}

TEST_F(LuaPatch, ReplacesAVirtualMethodOfOneClassOnly)
{
    // Sword overrides title, so its replacement must leave the method of Item alone, even though
    // the original of Sword calls that one.
    run("original = patch(Sword, 'title', function(self) return 'Old ' .. original(self) end)");
    EXPECT_EQ(engine::make<Sword>()->title(), "Old Sharp Sword x1");
    EXPECT_EQ(engine::make<Item>("Ring")->title(), "Ring x1");
    run("unpatch(Sword, 'title')");
}

TEST_F(LuaPatch, ReplacesAnInheritedMethodForTheNamedClassOnly)
{
    const auto sword = engine::make<Sword>();
    const auto ring = engine::make<Item>("Ring");
    // Sword declares no hook of its own, so both calls run the same compiled method and only the
    // object's class can decide which replacement applies. The counts start at 0 to show that
    // nothing was left from the call before.
    const auto counts = [&] {
        sword->count = ring->count = 0;
        sword->hook();
        ring->hook();
        return std::pair(sword->count, ring->count);
    };
    run("original = patch(Sword, 'hook', function(self) original(self); self.count = 7 end)");
    EXPECT_EQ(counts(), std::pair(7, 0));
    run("patch(Item, 'hook', function(self) self.count = 5 end)");
    // The patch for the named class wins over the one for its base. Once it is gone, the sword
    // falls back to the patch of Item and gets 5 as well.
    EXPECT_EQ(counts(), std::pair(7, 5));
    run("unpatch(Sword, 'hook')");
    EXPECT_EQ(counts(), std::pair(5, 5));
    run("unpatch(Item, 'hook')");
    EXPECT_EQ(counts(), std::pair(0, 0));
}

TEST_F(LuaPatch, RunsAfterTheConstructor)
{
    // The compiled constructor has already set the name when the function runs, hence "Ring/Ring".
    // Making a Sword runs the constructor of Item too, with "Sword" as its argument.
    run("patch(Item, '.ctor', function(self, name) self.name = self.name .. '/' .. name end)");
    EXPECT_EQ(engine::make<Item>("Ring")->name, "Ring/Ring");
    EXPECT_EQ(engine::make<Sword>()->name, "Sword/Sword");
    // This takes the place of the first function without an unpatch between. Its error doesn't
    // reach the code that makes the object, which comes out as the constructor left it.
    run("patch(Item, '.ctor', function() error 'no' end)");
    EXPECT_EQ(engine::make<Item>("Ring")->name, "Ring");
    run("unpatch(Item, '.ctor')");
}

TEST_F(LuaPatch, LeavesAddressesOfArgumentsToTheOriginal)
{
    // Deal keeps the address of its price and cheaper returns one of two addresses. A copy made on
    // the way through Lua would have another address and might be gone soon, so the test compares
    // addresses and not amounts.
    const Price gold{"gold", 5}, gem{"gem", 3};
    run("Deal = client.Patchable.Deal; patch(Deal, '.ctor', function() end)");
    EXPECT_EQ(engine::make<Deal>(gold)->price, &gold);
    const Deal onStack(gold);
    run("unpatch(Deal, '.ctor'); patch(Deal, 'cheaper', function() end)");
    // The replacement returns nothing, so the original's result stands: 3 is less than 5, and the
    // caller gets its own gem back.
    EXPECT_EQ(&onStack.cheaper(gem), &gem);
    run("unpatch(Deal, 'cheaper')");
}

TEST_F(LuaPatch, ChoosesAmongMethodsOfOneName)
{
    const auto item = engine::make<Item>("Ring");
    EXPECT_THAT(errorOf("patch(Item, 'weigh', print)"), testing::HasSubstr("several methods"));
    // The text after the function picks the overload that takes a text. The one for numbers keeps
    // working, and unpatch needs the same hint.
    run("patch(Item, 'weigh', function() return 77 end, 'kg')");
    EXPECT_EQ(item->weigh("kg"), 77);
    EXPECT_EQ(item->weigh(3), 3);
    run("unpatch(Item, 'weigh', 'kg')");
    EXPECT_EQ(item->weigh("kg"), 2);
}

TEST_F(LuaPatch, MayEndItselfAndFail)
{
    const auto item = engine::make<Item>("Ring");
    // The function removes its own patch while it is still running and then fails. The caller gets
    // the fault once, and the next call runs the original.
    run("patch(Item, 'hook', function() unpatch(Item, 'hook'); error 'once' end)");
    EXPECT_THROW(item->hook(), reflect::ScriptFault);
    EXPECT_NO_THROW(item->hook());
}

TEST_F(LuaPatch, LeavesOtherThreadsAndObjectsThatEndToTheOriginal)
{
    run("patch(Item, 'tax', function() return -1 end)");
    int tax = 0;
    // The replacement would return -1. A call from another thread gets the original's 50 / 10
    // instead.
    std::thread([&] { tax = Item::tax(50); }).join();
    EXPECT_EQ(tax, 5);
    run("unpatch(Item, 'tax')");

    run("calls = 0; patch(Item, 'hook', function(self) kept = self; calls = calls + 1 end)");
    // With this set, the destructor calls hook. The replacement would keep an object whose life is
    // ending, so it must not run for it.
    Item::closes = true;
    engine::make<Item>("Ring");
    Item::closes = false;
    run("patch(Item, 'isLike', function(self, other) calls = calls + 1 end)");
    // An object on the stack ends with its scope, whoever still refers to it. It is left to the
    // original both as the object of a call and as an argument.
    Item onStack("Ring");
    onStack.hook();
    EXPECT_TRUE(engine::make<Item>("Ring")->isLike(onStack));
    EXPECT_EQ(names->get("calls"), engine::Value(0));
    run("unpatch(Item, 'hook'); unpatch(Item, 'isLike')");
}

TEST_F(LuaPatch, SaysWhatCanNotBeReplaced)
{
    EXPECT_THAT(errorOf("patch(Item, 'absent', print)"),
                testing::HasSubstr("Patchable.Item.absent"));
    EXPECT_THAT(errorOf("patch(Item, 'firstMark', print)"),
                testing::HasSubstr("Patchable.Item.firstMark can't be replaced"));
    EXPECT_THAT(errorOf("patch(client.Node, 'find', print)"), testing::StartsWith("test:1: "));
}

// Makes mprotect fail with EACCES from now on. The filter loads the number of the system call; on
// a match it goes on to the line that refuses, otherwise it skips one line and allows the call.
void refuseToChangeCode()
{
    sock_filter rules[] = {
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, offsetof(seccomp_data, nr)),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_mprotect, 0, 1),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | EACCES),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
    };
    const sock_fprog program{std::size(rules), rules};
    // Without this the kernel refuses a filter from a process that has no special rights.
    prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0);
    if (prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &program) != 0)
        std::perror("seccomp");
}

TEST_F(LuaPatch, GoesOnWhereCodeCanNotBeChanged)
{
    // A filter can't be removed again, so this runs only in the child process of EXPECT_EXIT. The
    // error goes to stderr and the method's result becomes the exit code, the two things that the
    // parent can check.
    const auto tryIt = [&] {
        refuseToChangeCode();
        std::fputs(errorOf("patch(Item, 'tax', function() return -1 end)").c_str(), stderr);
        std::_Exit(Item::tax(50));
    };
    EXPECT_EXIT(tryIt(), testing::ExitedWithCode(5),
                "test:1: methods can't be replaced here: Permission denied");
}

}
