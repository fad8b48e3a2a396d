/*
 * Pins down how messages are read from and written to the protobuf wire format. Tables of hex
 * strings go through rewritten, which reads the data into a new object and writes that object
 * again, so a row shows either the resulting form or the problem that is reported. The other tests
 * fill in objects in code and pass them through ModelSerializer, which finds the type from the
 * object's class or from a numeric key. Every failure of the codec is expected as a CodecFault
 * with a Problem, apart from a null entry in a list.
 */
#include "messages/CommonSpace.h"
#include "messages/JingYanFuBen.h"
#include "messages/Misc.h"
#include "messages/Mount.h"
#include "messages/PublicProtoSpace.h"
#include "messages/ServerInfoProto.h"
#include "messages/Vipwindow.h"
#include "messages/bagdepotsystem.h"
#include "messages/copy_checkpoint.h"
#include "messages/spiritPet.h"
#include "protocol/model_serializer.h"
#include "tests/protocol/bytes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using engine::make;
using engine::Ref;
using protocol::CodecFault;
using protocol::MessageType;
using protocol::Problem;

namespace {

// These types are chosen for the kinds of fields they have. For example, item has a number that is
// always written and an optional one, numbersAndTexts has two lists, slots has a number that is
// left out while 0, and membership has an enumeration.
const MessageType& item = CommonSpace::ItemNode::messageType;
const MessageType& numbersAndTexts = PublicProtoSpace::vecIntStr::messageType;
const MessageType& address = Misc::Msg_S_C_Third_Part_Skip_addr::messageType;
const MessageType& smelting = Mount::S_C_SmeltResult::messageType;
const MessageType& sweep = copy_checkpoint::SweepNode::messageType;
const MessageType& dungeon = JingYanFuBen::SaoDang::messageType;
const MessageType& slots = bagdepotsystem::bagslot::messageType;
const MessageType& membership = Vipwindow::VipLevelInfo::messageType;

// Faults from the reader or the writer pass through to the caller, which the table of damaged data
// relies on.
std::string rewritten(const MessageType& type, const std::string& hex)
{
    const engine::Bytes data = fromHex(hex);
    const Ref<engine::Object> message = type.create();
    protocol::Reader(data).read(message.get(), type);
    protocol::Writer writer;
    writer.write(message.get(), type);
    return toHex(writer.bytes());
}

// A header byte holds the field number times 8 plus the wire kind, so 08 is field 1 as a varint
// and 10 is field 2. In a varint the low seven bits come first: E9 07 is 105 + 7 * 128 = 1001.
TEST(Codec, WritesWhatItReadInTheServersForm)
{
    const struct {
        const char* what;
        const MessageType& type;
        const char* read;
        // This differs from what was read wherever several forms mean the same. Known fields come
        // out in order of their numbers, packed lists become single entries, and fixed-width
        // integers become varints. Unknown fields are kept and follow the known ones. In the
        // damaged text the byte FF turns into the three bytes EF BF BD, so its length grows from 3
        // to 5.
        const char* written;
    } cases[] = {
        {"a message", item, "08 E9 07 10 05", "08 E9 07 10 05"},
        {"fields in another order", item, "10 05 08 E9 07", "08 E9 07 10 05"},
        {"an optional 0", item, "08 E9 07 10 00", "08 E9 07 10 00"},
        {"nothing: numbers that are always written", item, "", "08 00"},
        {"a field that came twice", item, "08 01 08 02", "08 02"},
        {"the smallest number", item, "08 80 80 80 80 F8 FF FF FF FF 01",
         "08 80 80 80 80 F8 FF FF FF FF 01"},
        {"a number in 64 bits", item, "09 E9 03 00 00 00 00 00 00", "08 E9 07"},
        {"a number in 32 bits", item, "0D E9 03 00 00", "08 E9 07"},
        {"an unknown field", item, "28 96 01 08 E9 07", "08 E9 07 28 96 01"},
        {"an unknown group", item, "08 01 7B 08 05 7C", "08 01 7B 08 05 7C"},
        {"a packed list", numbersAndTexts, "0A 04 01 02 AC 02", "08 01 08 02 08 AC 02"},
        {"a list in two runs", numbersAndTexts, "08 01 12 01 61 08 02", "08 01 08 02 12 01 61"},
        {"a packed list that goes on", numbersAndTexts, "0A 01 01 08 02", "08 01 08 02"},
        {"an empty text", address, "0A 00", "0A 00"},
        {"no text", address, "", ""},
        {"a damaged text", address, "0A 03 61 FF 62", "0A 05 61 EF BF BD 62"},
        {"a message in two parts", smelting, "0A 02 08 07 0A 02 10 02", "0A 06 08 07 10 02 18 00"},
        {"an empty message", smelting, "0A 00", "0A 06 08 00 10 00 18 00"},
        {"a message as a group", smelting, "0B 08 07 0C", "0A 06 08 07 10 00 18 00"},
        {"a list of messages", sweep, "0A 05 08 E9 07 10 05 0A 00",
         "0A 05 08 E9 07 10 05 0A 02 08 00"},
        {"a number that is left out while 0", slots, "08 00 10 00", "08 00"},
        {"the same above 0", slots, "10 05", "08 00 10 05"},
        {"a double", dungeon, "09 00 00 00 00 00 00 F8 3F", "09 00 00 00 00 00 00 F8 3F"},
        {"a double in 32 bits", dungeon, "0D 00 00 C0 3F", "09 00 00 00 00 00 00 F8 3F"},
        {"a float", dungeon, "1D 00 00 00 3F", "1D 00 00 00 3F"},
    };
    // The description is added because the hex strings alone don't say which rule was broken.
    for (const auto& each : cases)
        EXPECT_EQ(rewritten(each.type, each.read), each.written) << each.what;
}

TEST(Codec, TellsWhatIsWrongWithTheData)
{
    // 7B starts a group with field number 15, and none of these groups ends. A reader that calls
    // itself for each level would run out of stack without a limit on the depth.
    std::string groups;
    for (int i = 0; i < 100'000; ++i)
        groups += "7B ";
    // In the first row the fifth byte, 10, adds 16 << 28, which is 2^32 and so one more than 32
    // bits can hold. The lengths 7F and FF FF FF FF 0F are 127 and 4294967295 with a single byte
    // behind them, and must be refused as cut short.
    const struct {
        const char* what;
        const MessageType& type;
        std::string data;
        Problem problem;
    } cases[] = {
        {"a number of 33 bits", item, "08 80 80 80 80 10", Problem::NumberTooLarge},
        {"a number without end", item, "08 FF FF FF FF FF FF FF FF FF FF 01",
         Problem::NumberTooLarge},
        {"a flag that is 2", CommonSpace::sSlaveInfo::messageType, "48 02",
         Problem::NumberTooLarge},
        {"a number as a text", item, "0A 01 01", Problem::WrongWireKind},
        {"a text as a number", address, "08 01", Problem::WrongWireKind},
        {"a packed block among single numbers", numbersAndTexts, "08 01 0A 01 02",
         Problem::WrongWireKind},
        {"an unknown membership", membership, "08 04", Problem::UnknownEnumValue},
        {"a negative membership", membership, "08 FF FF FF FF FF FF FF FF FF 01",
         Problem::UnknownEnumValue},
        {"field 0", item, "00 01", Problem::BadHeader},
        {"an end without a start", item, "0C", Problem::BadHeader},
        {"the end of another group", item, "7B 08 05 74", Problem::BadHeader},
        {"wire kind 6", item, "0E", Problem::BadHeader},
        {"a header alone", item, "08", Problem::CutShort},
        {"half a number", item, "08 E9", Problem::CutShort},
        {"a text longer than the data", address, "0A 7F 61", Problem::CutShort},
        {"a text of 4 GB", address, "0A FF FF FF FF 0F 61", Problem::CutShort},
        {"a field that leaves its message", sweep, "0A 02 08 E9 07", Problem::CutShort},
        {"a group without end", item, "7B 08 01", Problem::CutShort},
        {"100,000 groups in one another", item, groups, Problem::TooDeep},
    };
    for (const auto& each : cases)
        try {
            const std::string result = rewritten(each.type, each.data);
            // Data that is read without a fault is an error here. The failure shows what came out,
            // and the loop goes on with the next row.
            ADD_FAILURE() << each.what << " reads as " << result;
        } catch (const CodecFault& fault) {
            EXPECT_EQ(fault.problem, each.problem) << each.what << ": " << fault.what();
        }
}

TEST(Codec, WritesOptionalFieldsWhileTheyAreGiven)
{
    const ModelSerializer serializer;
    const auto node = make<CommonSpace::ItemNode>();
    node->nItemID = 1001;
    EXPECT_EQ(toHex(serializer.write(node)), "08 E9 07");
    // Assigning a value marks the field as given, even if it is the default. That is why 10 00
    // appears in the output.
    node->nCount = 0;
    EXPECT_TRUE(node->nCountSpecified());
    EXPECT_EQ(toHex(serializer.write(node)), "08 E9 07 10 00");
    node->nCount += 5;
    EXPECT_EQ(toHex(serializer.write(node)), "08 E9 07 10 05");
    // This takes back both the value and the mark, so the bytes are the same as before the first
    // assignment.
    node->nCount.clear();
    EXPECT_EQ(node->nCount, 0);
    EXPECT_EQ(toHex(serializer.write(node)), "08 E9 07");

    const auto pet = make<spiritPet::SpiritPetInfo>();
    pet->nTime = 60;
    // The default of this field is -1, so clear has to restore that and not simply 0.
    pet->nTime.clear();
    EXPECT_EQ(pet->nTime, -1);

    const auto skip = make<Misc::Msg_S_C_Third_Part_Skip_addr>();
    EXPECT_EQ(toHex(serializer.write(skip)), "");
    // An empty text that was assigned differs from no text: it is written as a header with length
    // 0.
    skip->addr = "";
    EXPECT_EQ(toHex(serializer.write(skip)), "0A 00");
    skip->addr = "abc";
    EXPECT_EQ(toHex(serializer.write(skip)), "0A 03 61 62 63");
}

TEST(Codec, WritesTheLengthOfLongMessagesInFrontOfThem)
{
    const ModelSerializer serializer;
    // The length of the text takes one byte up to 127, two up to 16383, three up to 2097151, and
    // four for the last size. The text lies in a message within a message, so the outer lengths
    // have to allow for the size of the inner ones.
    for (const int size : {0, 120, 200, 20'000, 3'000'000}) {
        const auto line = make<CommonSpace::ChatItemInfo>();
        line->tabSlave = make<CommonSpace::sSlaveInfo>();
        line->tabSlave->strName = std::string(size_t(size), 'x');
        const auto again = serializer.read<CommonSpace::ChatItemInfo>(serializer.write(line));
        EXPECT_EQ(again->tabSlave->strName, line->tabSlave->strName);
        // Bytes that end up in the wrong place could be read as fields nobody knows, even if the
        // name came back intact.
        EXPECT_TRUE(again->unknownFields.empty());
    }
}

TEST(Codec, RefusesToWriteWhatCanNotBeRead)
{
    const ModelSerializer serializer;
    // If nothing is thrown, the helper throws a different kind of exception, so that a successful
    // write can't be taken for one of the problems.
    const auto problemOf = [&](const engine::Value& root) {
        try {
            serializer.write(root);
        } catch (const CodecFault& fault) {
            return fault.problem;
        }
        throw std::logic_error("it was written");
    };
    // A class derived from a message is a class of its own and isn't accepted in place of its
    // base.
    struct OwnItem : CommonSpace::ItemNode {};
    const auto info = make<Vipwindow::VipLevelInfo>();
    // The same number 4 is refused when it is read, so writing it would give data that can't be
    // read back.
    info->nType = Vipwindow::VipLevelType(4);

    EXPECT_EQ(problemOf({}), Problem::NoMessage);
    EXPECT_EQ(problemOf(5), Problem::UnknownClass);
    EXPECT_EQ(problemOf(make<OwnItem>()), Problem::UnknownClass);
    EXPECT_EQ(problemOf(info), Problem::UnknownEnumValue);

    const auto page = make<copy_checkpoint::SweepNode>();
    // A null entry in a list raises NoneFault instead of a CodecFault, so problemOf can't be used
    // for it.
    page->items.add(nullptr);
    EXPECT_THROW(serializer.write(page), engine::NoneFault);
}

TEST(ModelSerializer, SendsAnEmptyTextForARequestWithoutFields)
{
    // 0A is field 1 with a length in front, and the length is 0. The text itself stands in for a
    // message here.
    EXPECT_EQ(toHex(ModelSerializer().write("")), "0A 00");
}

TEST(ModelSerializer, KnowsEachClassByItsKey)
{
    // This is 1048576, well above the keys tested below.
    constexpr int32_t unknown = 1 << 20;
    const ModelSerializer serializer;
    EXPECT_EQ(serializer.GetKeyImpl(typeid(CommonSpace::ItemNode)), 1186);
    EXPECT_EQ(serializer.GetKeyImpl(typeid(CommonSpace::PlayerFacadeInfo)), 1188);
    EXPECT_EQ(serializer.GetKeyImpl(typeid(Misc::c_s_pickAllItem)), 619);
    EXPECT_EQ(serializer.GetKeyImpl(typeid(ServerInfoProto::PlayInfoNode)), 1135);
    EXPECT_EQ(serializer.GetKeyImpl(typeid(Vipwindow::VipLevelType)), 1318);
    // A class without a key gives -1, which Deserialize also turns down further below.
    EXPECT_EQ(serializer.GetKeyImpl(typeid(engine::Text)), -1);

    const engine::Bytes data = fromHex("08 03");
    const auto node = make<CommonSpace::ItemNode>();
    protocol::Reader reader(data);
    // The given object is filled in and returned, so the caller can go on using its own reference.
    EXPECT_EQ(serializer.Deserialize(1186, node, reader), engine::Value(node));
    EXPECT_EQ(node->nItemID, 3);

    protocol::Reader untouched(data);
    // With a key it doesn't know, Deserialize must take nothing from the reader. The next line but
    // one proves it, as field 1 is still to come.
    EXPECT_FALSE(serializer.Deserialize(unknown, {}, untouched));
    EXPECT_FALSE(serializer.Deserialize(-1, {}, untouched));
    EXPECT_EQ(untouched.nextField(), 1u);
    // For an enumeration no object is passed in. The reader has already moved past the header
    // through nextField, and the value 3 is enAdvanced.
    EXPECT_EQ(serializer.Deserialize(1318, {}, untouched), engine::Value(Vipwindow::enAdvanced));

    protocol::Writer writer;
    serializer.Serialize(unknown, node, writer);
    // An unknown key is passed over silently, but a known key with an object of another class is a
    // fault. Neither may leave bytes in the writer.
    EXPECT_THROW(serializer.Serialize(1186, make<CommonSpace::AwardItemNode>(), writer),
                 CodecFault);
    EXPECT_TRUE(writer.bytes().empty());
    serializer.Serialize(1318, 3, writer);
    EXPECT_EQ(toHex(writer.bytes()), "08 03");
}

}
