#include "assets/cache/package_only.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "sandbox/items/bag_samples.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

#include <benchmark/benchmark.h>

#include <chrono>

// Measures what a full bag costs the processor, in whole frames up to their draw calls.
namespace {

constexpr int32_t bagFunction = 1041;

double timeOfFrame(const std::function<void()>& deed = [] {})
{
    const auto start = std::chrono::steady_clock::now();
    deed();
    App::step(0.02);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Opens the bag. Returns the time of the longest frame until all cells are there.
double openBag(int32_t items)
{
    double longest = timeOfFrame([] { SystemOpenUtil::OpenPanel(bagFunction); });
    for (int32_t frame = 0; frame < items / 5 + 5; ++frame)
        longest = std::max(longest, timeOfFrame());
    return longest;
}

void closeBag()
{
    timeOfFrame([] { UIManager::CloseAll(); });
}

// Enters the game with so many items, and loads the bag's resources by opening it once.
void enterWithFullBag(int32_t items)
{
    if (Global::mInterClient)
        destroyNow(Global::mInterClient->node());
    else {
        usePackageOnly();
        usePackagedTables();
        addInterface();
    }
    BagSamples::enterWithBag(items, items);
    openBag(items);
    closeBag();
}

void LongestFrameOfOpeningAFullBag(benchmark::State& state)
{
    const auto items = int32_t(state.range(0));
    enterWithFullBag(items);
    for (auto _ : state) {
        state.SetIterationTime(openBag(items));
        closeBag();
    }
}
BENCHMARK(LongestFrameOfOpeningAFullBag)
    ->Arg(100)
    ->Arg(200)
    ->UseManualTime()
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

// Measures the change of one item, from its event to the changed cell.
void ChangeOfOneItem(benchmark::State& state)
{
    constexpr int32_t position = 10;
    const auto items = int32_t(state.range(0));
    enterWithFullBag(items);
    openBag(items);
    InterMsg::InterItem& item = *Global::mInterClient->BagItemDic.at(position);
    const ValueMap change = ChangedItem{.position = position, .typeId = item.mTypeID}.toMap();
    for (auto _ : state) {
        item.mZipNum = item.mZipNum % 99 + 1;
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cNotifyItemChange, change, true);
    }
    closeBag();
}
BENCHMARK(ChangeOfOneItem)->Arg(50)->Arg(200)->Arg(800)->Unit(benchmark::kMicrosecond);

}
