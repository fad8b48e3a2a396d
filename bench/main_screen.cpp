/*
 * Enters the game, lets the main screen settle, and then times single frames of it along with
 * their allocations. The screen lives on in global state, so when the library calls the benchmark
 * again to find the number of passes, mInterClient is set and nothing is built twice.
 */
#include "assets/cache/package_only.h"
#include "bench/allocations.h"
#include "combat/skills/skill_cd_manager.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/scene/scene.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"

#include <benchmark/benchmark.h>

namespace {

void buildMainScreen()
{
    usePackageOnly();
    usePackagedTables();
    addInterface();
    WindowSamples::enterAs(300);
    Global::mInterClient->mMainCharacter->mJob = 100;
    Node::create("Game")->add<SkillCDManager>();
    instantiate(builtin<Node>("mainpanel"), Global::uiMsgReceive->outputPanel)->setActive(true);
    for (int frame = 0; frame < 200; ++frame)  // until all has loaded and settled
        App::step(0.02);
}

// Measures a whole frame up to its draw calls, with every function open and nothing going on.
void IdleMainScreen(benchmark::State& state)
{
    if (!Global::mInterClient)
        buildMainScreen();
    // Taken after the screen is built, so that loading doesn't count.
    const int64_t before = allocations;
    for (auto _ : state)
        App::step(0.02);
    // The flag makes the library divide the total by the number of passes, which gives allocations
    // per frame.
    state.counters["allocations"] = {double(allocations - before),
                                     benchmark::Counter::kAvgIterations};
}
BENCHMARK(IdleMainScreen)->Unit(benchmark::kMicrosecond);

}
