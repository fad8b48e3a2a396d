#include "core/global.h"
#include "engine/scene/scene.h"
#include "sandbox/social/chat/chat_stage.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

namespace {

using sandbox::ChatStage;

void frameWithLines(int lines)
{
    while (lines-- > 0)
        ChatStage::hear(
            "有人一起去狼王洞吗？#6$[***=event:local_goodsTips_4001_1][初级经验丹][/***]");
    App::step(0.02);
}

void fillLists()
{
    if (!Global::mInterClient)
        ChatStage::build();
    for (int frame = 0; frame < 200; ++frame)
        frameWithLines(2);
}

// Measures a frame in which a new line comes and all rows are shown. The lists hold just the 36
// lines of these rows, or are full.
void frameWithAChatLine(benchmark::State& state)
{
    fillLists();
    for (auto _ : state) {
        for (const auto& lines : {Global::ZongHeChatList, Global::ShiJieChatList})
            while (lines.size() > state.range(0))
                lines.removeAt(0);
        frameWithLines(1);
    }
    state.counters["lines"] = Global::ZongHeChatList.size();
}
BENCHMARK(frameWithAChatLine)->Arg(36)->Arg(200)->Iterations(300)->Unit(benchmark::kMicrosecond);

// Measures how much memory is used up when 100 lines come in each second, for so many seconds.
void memoryInAFloodOfChat(benchmark::State& state)
{
    fillLists();
    const auto before = double(mallinfo2().uordblks);
    for (auto _ : state)
        for (int frame = 0; frame < state.range(0) * 50; ++frame)
            frameWithLines(2);
    state.counters["bytesGrown"] = double(mallinfo2().uordblks) - before;
}
BENCHMARK(memoryInAFloodOfChat)->Arg(10)->Arg(600)->Iterations(1)->Unit(benchmark::kSecond);

}
