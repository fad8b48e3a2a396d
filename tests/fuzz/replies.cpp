// Reads the data as a server may send it: as a stream of frames, and as the messages of one frame.

#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "net/socket/frames.h"

static void readAsStream(std::span<const uint8_t> data)
{
    frames::Reader reader;
    try {
        for (const auto half : {data.first(data.size() / 2), data.subspan(data.size() / 2)}) {
            reader.add(half);
            while (reader.next()) {}
        }
    } catch (const Fault&) {
    }
}

// Reads messages without their end tags, which the fuzzer would seldom find.
static void readAsMessages(std::span<const uint8_t> data)
{
    const Ref<Node> node = Node::create("BQ_Recieve");
    Global::mInterClient = node->add<InterClient>();
    ByteArray frame(Bytes(data.begin(), data.end()));
    const auto parse = [&] { Global::mInterClient->ParseMsg(frame); };
    while (frame.wpos - frame.rpos > 2 && guard("a reply", parse)) {}
    destroyNow(node);
    App::step(0.02);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    readAsStream({data, size});
    readAsMessages({data, size});
    return 0;
}
