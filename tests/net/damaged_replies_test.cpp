/*
 * Random bytes are fed to the two places that take in data from the network: the readers of single
 * replies and the reader that cuts the stream into frames. A Fault is an accepted end in both, but
 * reading far past the end or returning a frame longer than the stream is not.
 */
#include "net/replies/reply.h"
#include "net/socket/frames.h"
#include "tests/kit/client_test.h"
#include "tests/kit/wire_server.h"

#include <random>

namespace {

// A short test with damaged messages. `tools/fuzz replies` tries many more of them.
struct DamagedReplies : ClientTest {
    // The seed is GoogleTest's, so a run with the same seed makes the same bytes.
    std::mt19937 random{uint32_t(testing::UnitTest::GetInstance()->random_seed())};

    // Returns random bytes, with numbers that do most harm as a count, a length or an id.
    Bytes content(size_t longest)
    {
        constexpr std::array<int32_t, 8> nasty = {0, 1, -1, 2, 100, 0x7fffffff, INT32_MIN, 65536};
        ByteArray content;
        // The limit is drawn anew for every turn, which favours short contents and allows an empty
        // one. The last number may pass it: 200 gives at most 202 bytes.
        while (size_t(content.wpos) < random() % longest)
            switch (random() % 4) {
            case 0: content.writeInt(int32_t(random())); break;
            case 1: content.writeByte(int32_t(random())); break;
            default: content.writeInt(nasty[random() % nasty.size()]);
            }
        content.bytes.resize(size_t(content.wpos));
        return content.bytes;
    }
};

TEST_F(DamagedReplies, EndOnlyThemselves)
{
    allowError();
    testing::internal::CaptureStdout();  // the log gets a line for each damaged reply
    testing::internal::CaptureStderr();
    for (int32_t id = 0; id < 1300; ++id)
        for (int i = 0; i < 3 && Replies::find(id); ++i) {
            ByteArray message(content(200));
            const int32_t length = message.wpos;
            // The id goes in front, low byte first, so that the rest is read as fields of that
            // reply.
            message.writeBytesHead({uint8_t(id), uint8_t(id >> 8)}, 0, 2);
            guard("a damaged reply", [&] { client->ParseMsg(message); });
            EXPECT_LE(message.rpos, length + 3) << "message " << id;
            raised.clear();
        }
    testing::internal::GetCapturedStdout();
    testing::internal::GetCapturedStderr();
}

TEST_F(DamagedReplies, AStreamOfNoiseEndsInAFaultOrWaits)
{
    for (int i = 0; i < 200; ++i) {
        frames::Reader reader;
        Bytes stream = WireServer::frame(content(100));
        const Bytes noise = content(100);
        stream.insert(stream.end(), noise.begin(), noise.end());
        stream[random() % stream.size()] ^= uint8_t(random());
        try {
            // Single bytes make the reader stop at every possible cut.
            for (const uint8_t byte : stream) {
                reader.add({&byte, 1});
                while (const auto frame = reader.next())
                    EXPECT_LE(frame->bytes.size(), stream.size());
            }
        } catch (const Fault&) {
        }
    }
}

}
