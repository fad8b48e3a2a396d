/*
 * Feeds damaged protobuf data to the reader for every message type and accepts two outcomes: a
 * CodecFault, or a message that stays the same when written and read again. Valid bytes from the
 * official library are cut short, changed at random or replaced by noise.
 */
#include "protocol/reader.h"
#include "protocol/writer.h"
#include "tests/protocol/bytes.h"
#include "tests/protocol/official_messages.h"

#include <gtest/gtest.h>

#include <random>

using namespace protocol;

namespace {

// Expects that the data is either refused with a CodecFault, or read into a message that is written
// and read again without a change.
void expectSound(const MessageType& type, const engine::Bytes& data)
{
    const auto rewrite = [&](const engine::Bytes& bytes) {
        const auto message = type.create();
        Reader(bytes).read(message.get(), type);
        Writer writer;
        writer.write(message.get(), type);
        return writer.bytes();
    };
    // The second rewrite happens outside the try block, so a fault there fails the test: what the
    // writer gave must be readable.
    engine::Bytes once;
    try {
        once = rewrite(data);
    } catch (const CodecFault&) {
        return;
    }
    EXPECT_EQ(toHex(rewrite(once)), toHex(once)) << type.name << " from " << toHex(data);
}

TEST(DamagedData, IsRefusedOrReadSoundly)
{
    const OfficialMessages official = officialMessages("messages");
    std::vector<const MessageType*> types;
    for (const MessageFile* file : messagesFiles())
        types.insert(types.end(), file->begin(), file->end());

    // A fixed seed makes each run use the same data, so a failure can be repeated.
    std::minstd_rand random(7);
    for (uint32_t round = 0; round < 2 * types.size() && !testing::Test::HasFailure(); ++round) {
        const MessageType& type = *types[round % types.size()];
        const std::string text = official(type.name, round)->SerializeAsString();
        const engine::Bytes whole(text.begin(), text.end());
        // The divisions by the size below need at least one byte.
        if (whole.empty())
            continue;

        engine::Bytes cut = whole;
        cut.resize(random() % whole.size());
        expectSound(type, cut);

        // The changes add up, so the last round has up to eight damaged bytes.
        engine::Bytes changed = whole;
        for (int i = 0; i < 8; ++i) {
            changed[random() % changed.size()] = uint8_t(random());
            expectSound(type, changed);
        }

        engine::Bytes noise(random() % 64);
        for (uint8_t& byte : noise)
            byte = uint8_t(random());
        expectSound(type, noise);
    }
}

}
