/*
 * Times one addition to a counter behind different calls. The two replacements, in C++ and in Lua,
 * return the same sums as the method, so the results differ by the way of the call. A replacement
 * applies to the method and not to one object, so each run installs its own and removes it.
 */
#include "engine/reflection/signature.h"
#include "engine/script/lua.h"
#include "engine/script/method_patch.h"

#include <benchmark/benchmark.h>

// Measures what it costs that scripts can replace methods: calls of a plain method, of one that
// could be replaced, and of one that is replaced.
namespace {

using namespace engine;

class Counter : public Object {
public:
    [[gnu::noipa]] int plain(int step) { return count += step; }
    // GCC puts five nops at the entry, which can be overwritten; noipa keeps the call from being
    // inlined or folded.
    [[gnu::noipa, gnu::patchable_function_entry(5), gnu::aligned(8)]] int open(int step)
    {
        return count += step;
    }
    int count = 0;
};

#pragma GCC diagnostic ignored "-Wpmf-conversions"
const Method openMethod{"open", &signature<int (AnyClass::*)(int)>, (void*)&Counter::open,
                        (void*)&Counter::open};
const Class counterClass{.name = "Counter", .info = &typeid(Counter), .methods = {&openMethod, 1}};

struct AddInClient : Callable {
    Value call(std::span<const Value> arguments) override
    {
        // Calls plain, because open would lead back into this replacement without end.
        return arguments[0].exact<Ref<Counter>>()->plain(arguments[1].exact<int>());
    }
};

Ref<Callable> addInLua()
{
    static const auto lua = make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    const auto names = lua->newTable();
    // The script counts in its own variable, not in the object's; a fresh table makes the first
    // call return 1.
    lua->run("function add(self, step) count = (count or 0) + step; return count end", "bench",
             names);
    return names->function("add");
}

void plainMethod(benchmark::State& state)
{
    Counter counter;
    for (auto _ : state)
        benchmark::DoNotOptimize(counter.plain(1));
}
BENCHMARK(plainMethod);

void openToPatches(benchmark::State& state)
{
    Counter counter;
    for (auto _ : state)
        benchmark::DoNotOptimize(counter.open(1));
}
BENCHMARK(openToPatches);

void patched(benchmark::State& state, Ref<Callable> (*replacement)())
{
    // The library may run this function several times, but the class is registered once.
    static const bool isKnown = (Registry::add({&counterClass, 1}), true);
    benchmark::DoNotOptimize(isKnown);
    const auto counter = make<Counter>();
    reflect::MethodPatch::install(counterClass, openMethod, replacement());
    for (auto _ : state)
        benchmark::DoNotOptimize(counter->open(1));
    reflect::MethodPatch::remove(openMethod);
}
BENCHMARK_CAPTURE(patched, byTheClient, [] { return Ref<Callable>(make<AddInClient>()); });
BENCHMARK_CAPTURE(patched, byAScript, addInLua);

}
