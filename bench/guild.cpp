#include "assets/cache/package_only.h"
#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "engine/widgets/widget.h"
#include "guild/members/union_member.h"
#include "protocol/inter_protocol.h"
#include "sandbox/guild/guild_samples.h"
#include "settings/functions/system_open_util.h"

#include <benchmark/benchmark.h>

#include <chrono>

// Measures the page of a guild's members, in whole frames up to their draw calls. The longest frame
// should take at most 8 ms.
namespace {

Ref<UnionMemberData> openMembers(int32_t members)
{
    static const bool isReady = (usePackageOnly(), usePackagedTables(), addInterface(), true);
    benchmark::DoNotOptimize(isReady);
    GuildSamples::enterGuild(members);
    SystemOpenUtil::OpenPanel(1077);
    for (int frames = 0; frames < 20; ++frames)
        App::step(0.02);
    return findNode("UI")->below<UnionMemberData>();
}

struct Frames {
    void stepAfter(const std::function<void()>& deed)
    {
        const auto start = std::chrono::steady_clock::now();
        deed();
        App::step(0.02);
        const std::chrono::duration<double, std::milli> passed =
            std::chrono::steady_clock::now() - start;
        longest = std::max(longest, passed.count());
    }
    double longest = 0;
};

// Scrolls the list by a row and a half in each frame, to its end and back.
void scrollMembers(benchmark::State& state)
{
    const Ref<UnionMemberData> page = openMembers(int32_t(state.range(0)));
    const float step = page->mGrid->cellHeight * 1.5f;
    const auto way = int(float(state.range(0)) / 1.5f);
    Frames frames;
    int moves = 0;
    for (auto _ : state) {
        frames.stepAfter([&] { page->mScroll->moveBy({0, moves++ / way % 2 ? -step : step}); });
    }
    state.counters["longestMs"] = frames.longest;
    SystemOpenUtil::ClosePanel(0);
}
BENCHMARK(scrollMembers)->Arg(50)->Arg(500)->Iterations(1000)->Unit(benchmark::kMicrosecond);

// Sorts the list by each column in turn.
void sortMembers(benchmark::State& state)
{
    const Ref<UnionMemberData> page = openMembers(int32_t(state.range(0)));
    Frames frames;
    int taps = 0;
    for (auto _ : state) {
        const Ref<Node> head = page->GridArrow[taps++ % page->GridArrow.size()]->node()->parent();
        frames.stepAfter([&] { page->Sort_Click(head); });
    }
    state.counters["longestMs"] = frames.longest;
    SystemOpenUtil::ClosePanel(0);
}
BENCHMARK(sortMembers)->Arg(50)->Arg(500)->Iterations(300)->Unit(benchmark::kMicrosecond);

// Tells the page that the members have changed, as happens after each deed in the guild.
void hearOfMembers(benchmark::State& state)
{
    openMembers(int32_t(state.range(0)));
    Frames frames;
    for (auto _ : state)
        frames.stepAfter(
            [] { MsgDispatch::SendMsg(InterMsg::InterProtocol::cResListGuildMember); });
    state.counters["longestMs"] = frames.longest;
    SystemOpenUtil::ClosePanel(0);
}
BENCHMARK(hearOfMembers)->Arg(50)->Arg(500)->Iterations(300)->Unit(benchmark::kMicrosecond);

}
