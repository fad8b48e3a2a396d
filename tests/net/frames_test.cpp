/*
 * The frame format is checked from both sides: how a request is packed and how the stream from the
 * server is taken apart. Tests of the byte order switch the masks off; the others run with the
 * masks of the deployment.
 */
#include "core/deployment.h"
#include "net/socket/frames.h"
#include "tests/kit/wire_server.h"

#include <gmock/gmock.h>

#include <random>

namespace {

// Frames without masks. Their bytes go as they are, so that the tests can tell their order.
struct PlainFrames : testing::Test {
    // The masks are global, so the old ones are kept here and put back by the destructor.
    const Deployment::FrameMasks usual = std::exchange(deployment().frameMasks, {0, {}, {}});
    ~PlainFrames() override { deployment().frameMasks = usual; }
};

TEST_F(PlainFrames, ARequestGoesWithItsLastWordFirst)
{
    // Nine bytes hold two whole words, which change places, and a ninth byte that stays last. The
    // length 13 includes the four bytes of the header, and 0xf2 is 0xff less 13.
    EXPECT_EQ(frames::pack(Bytes{1, 2, 3, 4, 5, 6, 7, 8, 9}),
              (Bytes{0xff, 13, 0, 0xf2, 5, 6, 7, 8, 1, 2, 3, 4, 9}));
    EXPECT_EQ(frames::pack(Bytes{157, 0}), (Bytes{0xff, 6, 0, 0xf9, 157, 0}));
}

TEST_F(PlainFrames, SkipsAnEmptyHeaderAndRefusesAnImpossibleLength)
{
    frames::Reader reader;
    // Four zeros are skipped, 6 means two bytes of content and 4 means none. A length of 3 is
    // shorter than the header itself.
    reader.add(Bytes{0, 0, 0, 0, 0, 6, 0, 0, 7, 8, 0, 4, 0, 0, 0, 3, 0, 0});
    EXPECT_EQ(reader.next()->bytes, (Bytes{7, 8}));
    EXPECT_EQ(reader.next()->bytes, Bytes());
    EXPECT_THROW(reader.next(), Fault);
}

TEST(Frames, TheLongestRequestHasSixteenBitsOfLength)
{
    EXPECT_EQ(frames::pack(Bytes(65531)).size(), 65535u);
    EXPECT_THROW(frames::pack(Bytes(65532)), Fault);
}

TEST(Frames, ArriveWholeHoweverTheStreamIsCut)
{
    std::mt19937 random(1);
    std::vector<Bytes> contents;
    Bytes stream;
    // Sizes 0 to 20, then 40, 80 and 160, cover every remainder of a word.
    for (size_t size = 0; size < 300; size = size < 20 ? size + 1 : size * 2) {
        Bytes content(size);
        for (uint8_t& byte : content)
            byte = uint8_t(random());
        const Bytes frame = WireServer::frame(content);
        stream.insert(stream.end(), frame.begin(), frame.end());
        contents.push_back(content);
    }
    for (const size_t longest : {1, 2, 3, 5, 50, 100000}) {
        frames::Reader reader;
        std::vector<Bytes> arrived;
        for (size_t at = 0; at < stream.size();) {
            const size_t size = std::min(stream.size() - at, 1 + random() % longest);
            reader.add(std::span(stream).subspan(at, size));
            at += size;
            while (const auto content = reader.next())
                arrived.push_back(content->bytes);
        }
        EXPECT_EQ(arrived, contents) << "parts of up to " << longest;
    }
}

}
