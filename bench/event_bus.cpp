/*
 * Compares the event bus with a plain queue of functions, for a number and for a shared record as
 * the payload. In these four benchmarks, each pass posts eventsPerFrame calls and then empties the
 * queue once, so both posting and handling are timed. The last benchmark instead sends to ten
 * listeners without a frame in between, and reports the allocations counted by
 * bench/allocations.h.
 */
#include "bench/allocations.h"
#include "core/model_manager.h"

#include <benchmark/benchmark.h>

#include <deque>

namespace {

constexpr int eventsPerFrame = 1000;

// Serves both as the listener and as the record that is sent. The sum gives the handlers an effect
// that the compiler has to keep.
struct Hearer : ModelBase {
    int64_t sum = 0;

    void Hear(int number) { sum += number; }
    void HearRecord(const Ref<Hearer>& record) { sum += record->sum; }
    void ListenTo(EventId id) { listen(id, &Hearer::Hear); }
    void ListenToRecords(EventId id) { listen(id, &Hearer::HearRecord); }
};

// The simplest queue that does the same as the event bus, for comparison: a locked deque of
// functions, emptied once a frame.
class FunctionQueue {
public:
    void post(std::function<void()> call)
    {
        const std::lock_guard guard(lock_);
        calls_.push_back(std::move(call));
    }
    void frame()
    {
        std::deque<std::function<void()>> calls;
        {
            const std::lock_guard guard(lock_);
            // Swapping keeps the lock short and lets the calls run without it. A call may
            // therefore post again without a deadlock; its function waits for the next frame.
            calls.swap(calls_);
        }
        for (const auto& call : calls)
            call();
    }

private:
    std::mutex lock_;
    std::deque<std::function<void()>> calls_;
};

void BM_FunctionsWithANumber(benchmark::State& state)
{
    Hearer hearer;
    FunctionQueue queue;
    for (auto _ : state) {
        for (int i = 0; i < eventsPerFrame; ++i)
            queue.post([&hearer, i] { hearer.Hear(i); });
        queue.frame();
        benchmark::DoNotOptimize(hearer.sum);
    }
    state.SetItemsProcessed(state.iterations() * eventsPerFrame);
}
BENCHMARK(BM_FunctionsWithANumber);

void BM_EventsWithANumber(benchmark::State& state)
{
    Hearer hearer;
    hearer.ListenTo(100100);
    // No App::step runs here, so the benchmark calls onFrame itself to have the queued events
    // handled.
    MsgModule& module = *MsgDispatch::instance();
    for (auto _ : state) {
        for (int i = 0; i < eventsPerFrame; ++i)
            MsgDispatch::SendMsg(100100, i);
        module.onFrame();
        benchmark::DoNotOptimize(hearer.sum);
    }
    state.SetItemsProcessed(state.iterations() * eventsPerFrame);
}
BENCHMARK(BM_EventsWithANumber);

void BM_FunctionsWithARecord(benchmark::State& state)
{
    Hearer hearer;
    FunctionQueue queue;
    const auto record = make<Hearer>();
    for (auto _ : state) {
        // Captures the record by value, so each queued function holds a reference of its own until
        // frame() drops the list. The record's sum is 0, so only the passing costs anything, and
        // hearer.sum stays the same.
        for (int i = 0; i < eventsPerFrame; ++i)
            queue.post([&hearer, record] { hearer.HearRecord(record); });
        queue.frame();
        benchmark::DoNotOptimize(hearer.sum);
    }
    state.SetItemsProcessed(state.iterations() * eventsPerFrame);
}
BENCHMARK(BM_FunctionsWithARecord);

void BM_EventsWithARecord(benchmark::State& state)
{
    Hearer hearer;
    hearer.ListenToRecords("Bench_Record");
    MsgModule& module = *MsgDispatch::instance();
    const auto record = make<Hearer>();
    for (auto _ : state) {
        for (int i = 0; i < eventsPerFrame; ++i)
            MsgDispatch::SendMsg("Bench_Record", record);
        module.onFrame();
        benchmark::DoNotOptimize(hearer.sum);
    }
    state.SetItemsProcessed(state.iterations() * eventsPerFrame);
}
BENCHMARK(BM_EventsWithARecord);

void BM_TriggerForTenListeners(benchmark::State& state)
{
    std::array<Hearer, 10> hearers;
    for (Hearer& hearer : hearers)
        hearer.ListenTo("Bench_Trigger");
    // Taken after the listeners are registered, so that their allocations don't count. The counter
    // belongs to this thread alone.
    const int64_t before = allocations;
    for (auto _ : state)
        MsgDispatch::SendMsg("Bench_Trigger", 1, true);
    // This is the total of all passes, not the number for each.
    state.counters["allocations"] = double(allocations - before);
}
BENCHMARK(BM_TriggerForTenListeners);

}
