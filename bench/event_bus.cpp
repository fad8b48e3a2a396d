#include "core/model_manager.h"

#include <benchmark/benchmark.h>

#include <deque>

namespace {

constexpr int eventsPerFrame = 1000;

struct Hearer : ModelBase {
    int64_t sum = 0;

    void Hear(int number) { sum += number; }
    void ListenTo(EventId id) { listen(id, &Hearer::Hear); }
};

// The simplest queue that does the same.
void BM_LockedDequeOfFunctions(benchmark::State& state)
{
    Hearer hearer;
    std::deque<std::function<void()>> queue;
    std::mutex lock;
    for (auto _ : state) {
        for (int i = 0; i < eventsPerFrame; ++i) {
            const std::lock_guard guard(lock);
            queue.push_back([&hearer, i] { hearer.Hear(i); });
        }
        std::deque<std::function<void()>> frame;
        {
            const std::lock_guard guard(lock);
            frame.swap(queue);
        }
        for (const auto& call : frame)
            call();
        benchmark::DoNotOptimize(hearer.sum);
    }
    state.SetItemsProcessed(state.iterations() * eventsPerFrame);
}
BENCHMARK(BM_LockedDequeOfFunctions);

void BM_EventBus(benchmark::State& state)
{
    Hearer hearer;
    hearer.ListenTo(100100);
    MsgModule& module = *MsgDispatch::instance();
    for (auto _ : state) {
        for (int i = 0; i < eventsPerFrame; ++i)
            MsgDispatch::SendMsg(100100, i);
        module.onFrame();
        benchmark::DoNotOptimize(hearer.sum);
    }
    state.SetItemsProcessed(state.iterations() * eventsPerFrame);
}
BENCHMARK(BM_EventBus);

}
