#include "engine/scene/scene.h"
#include "engine/base/guard.h"
#include "engine/widgets/widget.h"

#include <benchmark/benchmark.h>

// Measures what the scene costs. The simplest code that does the same is there for comparison.
namespace engine {

static void endScene()
{
    App::quit();
    App::step(0);
}

class Counter : public Component {
public:
    int frames = 0;
    void onFrame() override { ++frames; }
};

// A second class, so that the compiler can't foresee which method a call reaches.
class BackwardsCounter final : public Counter {
    void onFrame() override { --frames; }
};

static std::vector<Counter*> makeCounters(int count)
{
    std::vector<Counter*> counters;
    for (int i = 0; i < count; ++i) {
        const Ref<Node> node = Node::create("counter");
        counters.push_back(i % 2 ? node->add<Counter>().get()
                                 : node->add<BackwardsCounter>().get());
    }
    return counters;
}

static void plainLoopOfGuardedCalls(benchmark::State& state)
{
    const std::vector<Counter*> counters = makeCounters(int(state.range(0)));
    for (auto _ : state)
        for (Counter* counter : counters)
            guard("a counter", [&] { counter->onFrame(); });
    endScene();
}
BENCHMARK(plainLoopOfGuardedCalls)->Arg(1000)->Arg(10000);

static void frameOfComponents(benchmark::State& state)
{
    makeCounters(int(state.range(0)));
    App::step(0.01);
    for (auto _ : state)
        App::step(0.01);
    endScene();
}
BENCHMARK(frameOfComponents)->Arg(0)->Arg(1000)->Arg(10000);

class Waiting : public Component {
public:
    void ring() {}
    Routine wait() { co_await seconds(1e6); }
};

// Measures a frame with many waiting routines and calls, none of which is due.
static void frameOfWaiting(benchmark::State& state)
{
    const auto host = Node::create("host")->add<Waiting>();
    for (int i = 0; i < state.range(0); ++i) {
        host->startRoutine(host->wait());
        host->callLater("ring", 1e6f);
    }
    App::step(0.01);
    for (auto _ : state)
        App::step(0.01);
    endScene();
}
BENCHMARK(frameOfWaiting)->Arg(0)->Arg(10000);

// Fills a panel with 200 nodes that have a picture each: 10 groups, and 19 rows in each of them.
static Ref<Node> makePanel(const Ref<Node>& top)
{
    for (int i = 0; i < 10; ++i) {
        const Ref<Node> group = Node::create("group", top);
        group->add<Sprite>();
        for (int j = 0; j < 19; ++j) {
            const Ref<Node> row = Node::create("row", group);
            row->setLocalPosition({float(i), float(j)});
            const auto sprite = row->add<Sprite>();
            sprite->setSpriteName("button_blue");
            sprite->setWidth(40);
        }
    }
    return top;
}

static void panelByHand(benchmark::State& state)
{
    for (auto _ : state) {
        const Ref<Node> panel = makePanel(Node::create("panel"));
        state.PauseTiming();
        destroyNow(panel);
        App::step(0);
        state.ResumeTiming();
    }
}
BENCHMARK(panelByHand);

static void panelFromTemplate(benchmark::State& state)
{
    const Ref<Node> source = makePanel(Node::createTemplate("panel"));
    for (auto _ : state) {
        const Ref<Node> panel = instantiate(source);
        state.PauseTiming();
        destroyNow(panel);
        App::step(0);
        state.ResumeTiming();
    }
}
BENCHMARK(panelFromTemplate);

}
