/*
 * Pins down the byte buffer that messages are written to and read from. Writes advance wpos and
 * reads advance rpos, so a test can fill one buffer and read it back from the start, in the order
 * of the writes. Further tests cover reads past the end, the growth of the store and the packing
 * of blocks.
 */
#include "net/socket/byte_array.h"

#include <gmock/gmock.h>

using InterMsg::ByteArray;

namespace {

// Cuts at wpos, because bytes is the store with its spare room and can be longer than what was
// written.
Bytes contentOf(const ByteArray& buffer)
{
    return {buffer.bytes.begin(), buffer.bytes.begin() + buffer.wpos};
}

TEST(ByteArray, WritesTheLowestByteFirstAndReadsItBack)
{
    ByteArray buffer;
    buffer.writeByte(0x1ff);
    buffer.writeShort(0x1234);
    // Twice the same bits, to be read once with a sign and once without.
    buffer.writeShort(-1);
    buffer.writeShort(-1);
    buffer.writeInt(-2);
    buffer.writeUnsignedInt(0xfffffffe);
    buffer.writeInt64(-3);
    buffer.writeInt64(1);
    EXPECT_EQ(contentOf(buffer)[1], 0x34);
    EXPECT_EQ(contentOf(buffer)[2], 0x12);
    EXPECT_EQ(buffer.readByte(), 255);
    EXPECT_EQ(buffer.readShort(), 0x1234);
    EXPECT_EQ(buffer.readShort(), -1);
    EXPECT_EQ(buffer.readUnsignedShort(), 65535u);
    EXPECT_EQ(buffer.readInt(), -2);
    EXPECT_EQ(buffer.readUnsignedInt(), 0xfffffffe);
    EXPECT_EQ(buffer.readInt64(), -3);
    EXPECT_EQ(buffer.readUnsignedInt64(), 1u);
}

TEST(ByteArray, AShortMessageReadsAsZeros)
{
    ByteArray buffer(Bytes{1, 2, 3});
    EXPECT_EQ(buffer.readInt(), 0);
    // The failed read takes none of the three bytes, so the next reads still find them.
    EXPECT_EQ(buffer.rpos, 0);
    EXPECT_EQ(buffer.readByte(), 1);
    EXPECT_EQ(buffer.readBytes(10), (Bytes{2, 3}));
    EXPECT_EQ(buffer.readBytes(-1), Bytes());
    EXPECT_EQ(buffer.readMultiByte(5, "utf-8"), "");
    EXPECT_EQ(buffer.rpos, 4);  // from now on, the reading is behind the end
    EXPECT_EQ(buffer.readByte(), 0);
    EXPECT_EQ(buffer.readBytes(1), Bytes());
}

TEST(ByteArray, GrowsByStepsForFieldsAndExactlyForBytes)
{
    ByteArray fields;
    for (int i = 0; i < 128; ++i)
        fields.writeByte(i);
    EXPECT_EQ(fields.bytes.size(), 128u);
    fields.writeByte(1);
    EXPECT_EQ(fields.bytes.size(), 192u);

    ByteArray block;
    block.writeBytes(Bytes(300, 7));
    EXPECT_EQ(block.bytes.size(), 300u);
    EXPECT_EQ(block.wpos, 300);
    // Two bytes from index 2 would reach past the third.
    EXPECT_THROW(block.writeBytes(Bytes(3), 2, 2), RangeFault);
}

TEST(ByteArray, TakesAHeadInFrontWhetherItHasRoomOrNot)
{
    // With a room of 3 the body already fills the store, so the head has to make it grow.
    for (const int room : {128, 3}) {
        ByteArray buffer(room);
        buffer.writeBytes({'B', 'C', 'D'});
        buffer.writeBytesHead({9, 0xA0, 0xA1}, 1, 2);
        EXPECT_EQ(contentOf(buffer), (Bytes{0xA0, 0xA1, 'B', 'C', 'D'}));
    }
}

TEST(ByteArray, PacksAndUnpacks)
{
    Bytes data(20'000);
    // These bytes repeat every 896 places, which lets packing make them smaller.
    for (size_t i = 0; i < data.size(); ++i)
        data[i] = uint8_t(i * i / 7);
    const Bytes packed = ByteArray::ZOutput(data, 0, int32_t(data.size()), true);
    EXPECT_LT(packed.size(), data.size());
    EXPECT_EQ(ByteArray::ZOutput(packed, 0, int32_t(packed.size()), false), data);
    EXPECT_THROW(ByteArray::ZOutput(packed, 0, int32_t(packed.size()) / 2, false), Fault);
    EXPECT_THROW(ByteArray::ZOutput(data, 0, 100, false), Fault);

    const Bytes text = ByteArray::ZOutput({'m', 'a', 'p'}, 0, 3, true);
    EXPECT_EQ(ByteArray::ZOutput(text, 0, int32_t(text.size())), "map");
}

}
