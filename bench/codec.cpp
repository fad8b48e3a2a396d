/*
 * Two payloads are built once by the official classes and kept as serialized bytes, from which all
 * benchmarks here start. Reading parses the bytes anew in each pass, while writing parses them
 * once before the timed loop and only serializes within it. Each benchmark reports passes times
 * payload size as its bytes, so the rates for one payload can be compared directly.
 */
#include "messages/Mount.h"
#include "messages/copy_checkpoint.h"
#include "protocol/model_serializer.h"

#include "official/Mount.pb.h"
#include "official/copy_checkpoint.pb.h"

#include <benchmark/benchmark.h>

// Compares our codec with the code that the official library generates. Both read and write the
// same messages: a mount with all its lists, and a page of items.
namespace {

const engine::Text fullMount = [] {
    official::Mount::S_C_MountData mount;
    mount.set_ntargetuiid(70123456);
    mount.set_smountname("Night Wind of the North");
    mount.set_nce(9'876'543'210);
    mount.set_nfacadeid(30114);
    mount.set_nlevel(187);
    mount.set_nexp(1'250'000);
    mount.set_ngrade(12);
    // Each of the four lists gets 12 entries, with values from 12,345 up to 148,140, which makes
    // 48 entries in the payload.
    for (auto* list : {mount.mutable_attrlist(), mount.mutable_growthvallist(),
                       mount.mutable_conversionratelist(), mount.mutable_extraconversionratelist()})
        for (int key = 1; key <= 12; ++key) {
            auto* entry = list->Add();
            entry->set_nkey(key);
            entry->set_nvalue(key * 12'345);
        }
    for (int place = 1; place <= 8; ++place) {
        auto* skill = mount.add_skilllist();
        skill->set_npos(place);
        skill->set_nskillid(510'000 + place);
    }
    // The mutable call creates the nested message on first use. The mount owns it, so the pointer
    // must not be deleted.
    auto* bloodline = mount.mutable_mainblooblineinfo();
    bloodline->set_nattrtype(3);
    bloodline->set_nquality(5);
    bloodline->set_nexp(480);
    return mount.SerializeAsString();
}();

// Holds 100 items, with ids from 4001 to 4100 and counts from 7 to 700, so that many small nested
// messages outweigh single fields.
const engine::Text page = [] {
    official::copy_checkpoint::SweepNode page;
    for (int i = 1; i <= 100; ++i) {
        auto* item = page.add_items();
        item->set_nitemid(4000 + i);
        item->set_ncount(i * 7);
        item->set_nbind(1);
    }
    return page.SerializeAsString();
}();

// The payload is a template argument by reference, so it must name an object of static storage.
// Its bytes are looked up only when the benchmark runs, after the payload has been built.
template<class T, const engine::Text& data>
void readOurs(benchmark::State& state)
{
    const ModelSerializer serializer;
    // The span only views the bytes of the payload, so making it copies nothing.
    const std::span payload(reinterpret_cast<const uint8_t*>(data.data()), data.size());
    for (auto _ : state)
        benchmark::DoNotOptimize(serializer.read<T>(payload));
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(data.size()));
}

template<class T, const engine::Text& data>
void readOfficial(benchmark::State& state)
{
    // A message made anew in each pass can't reuse the memory of the pass before. Its creation and
    // destruction are part of the measured time.
    for (auto _ : state) {
        const auto message = std::make_unique<T>();
        message->ParseFromString(data);
        benchmark::DoNotOptimize(message.get());
    }
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(data.size()));
}

template<class T, const engine::Text& data>
void writeOurs(benchmark::State& state)
{
    const ModelSerializer serializer;
    // Parsed outside the loop, so that only the writing is timed.
    const engine::Value message =
        serializer.read<T>({reinterpret_cast<const uint8_t*>(data.data()), data.size()});
    for (auto _ : state)
        benchmark::DoNotOptimize(serializer.write(message));
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(data.size()));
}

template<class T, const engine::Text& data>
void writeOfficial(benchmark::State& state)
{
    T message;
    message.ParseFromString(data);
    for (auto _ : state)
        benchmark::DoNotOptimize(message.SerializeAsString());
    state.SetBytesProcessed(int64_t(state.iterations()) * int64_t(data.size()));
}

BENCHMARK_TEMPLATE(readOurs, Mount::S_C_MountData, fullMount);
BENCHMARK_TEMPLATE(readOfficial, official::Mount::S_C_MountData, fullMount);
BENCHMARK_TEMPLATE(readOurs, copy_checkpoint::SweepNode, page);
BENCHMARK_TEMPLATE(readOfficial, official::copy_checkpoint::SweepNode, page);
BENCHMARK_TEMPLATE(writeOurs, Mount::S_C_MountData, fullMount);
BENCHMARK_TEMPLATE(writeOfficial, official::Mount::S_C_MountData, fullMount);
BENCHMARK_TEMPLATE(writeOurs, copy_checkpoint::SweepNode, page);
BENCHMARK_TEMPLATE(writeOfficial, official::copy_checkpoint::SweepNode, page);

}
