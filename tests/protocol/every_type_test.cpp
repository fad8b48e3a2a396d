/*
 * Compares the client's reader and writer with the official protobuf library, for every type in
 * the message and table schemas. The library fills a message with pseudorandom values and
 * serializes it. The client's class then reads these bytes, and must write the same bytes again
 * and show the same values by field name. Reading and writing could share a mistake that cancels
 * out, which is why the fields are compared as well.
 */
#include "engine/reflection/registry.h"
#include "protocol/reader.h"
#include "protocol/writer.h"
#include "tests/protocol/official_messages.h"

#include <google/protobuf/descriptor.pb.h>
#include <gtest/gtest.h>

using namespace protocol;
using engine::Value;
using google::protobuf::FieldDescriptor;

namespace {

// The result only points into the text, so the text has to live until the reader is done.
std::span<const uint8_t> bytesOf(const std::string& text)
{
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

std::string written(const void* message, const MessageType& type)
{
    Writer writer;
    writer.write(message, type);
    const engine::Bytes bytes = writer.bytes();
    return {bytes.begin(), bytes.end()};
}

// Returns a field's value as the official library holds it.
Value officialValue(const google::protobuf::Message& message, const FieldDescriptor& field)
{
    const auto& access = *message.GetReflection();
    switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32: return access.GetInt32(message, &field);
    case FieldDescriptor::CPPTYPE_INT64: return access.GetInt64(message, &field);
    case FieldDescriptor::CPPTYPE_UINT32: return access.GetUInt32(message, &field);
    case FieldDescriptor::CPPTYPE_UINT64: return access.GetUInt64(message, &field);
    case FieldDescriptor::CPPTYPE_BOOL: return access.GetBool(message, &field);
    case FieldDescriptor::CPPTYPE_FLOAT: return access.GetFloat(message, &field);
    case FieldDescriptor::CPPTYPE_DOUBLE: return access.GetDouble(message, &field);
    case FieldDescriptor::CPPTYPE_ENUM: return access.GetEnumValue(message, &field);
    // Only texts and byte strings get here, because the caller deals with messages and lists
    // before it asks for a value.
    default: return access.GetString(message, &field);
    }
}

// Expects every field to be known by its name, with the value that the official library has.
void expectSameFields(engine::Object& ours, const google::protobuf::Message& official)
{
    for (int i = 0; i < official.GetDescriptor()->field_count(); ++i) {
        // Maps are passed over here, but their contents still count in the comparison of the
        // bytes.
        const FieldDescriptor& field = *official.GetDescriptor()->field(i);
        if (field.is_map())
            continue;
        const Value value = engine::Registry::get(ours, field.name());
        // A list must be there even when it is empty, while a single message may be missing. What
        // they contain is left to the comparison of the bytes.
        if (field.message_type() || field.is_repeated()) {
            EXPECT_TRUE(value || !field.is_repeated()) << field.full_name();
            continue;
        }
        EXPECT_EQ(value, officialValue(official, field)) << field.full_name();
        // An option that the library doesn't know marks a field that has no flag to tell whether
        // it was given.
        const bool hasOwnOption = field.options().unknown_fields().field_count();
        if (field.is_optional() && !hasOwnOption) {
            EXPECT_EQ(engine::Registry::get(ours, field.name() + "Specified"),
                      Value(official.GetReflection()->HasField(official, &field)))
                << field.full_name();
        }
    }
}

class EveryType : public testing::TestWithParam<const char*> {};

TEST_P(EveryType, GivesAndTakesTheBytesOfTheOfficialLibrary)
{
    const OfficialMessages official = officialMessages(GetParam());
    const auto files = std::string(GetParam()) == "messages" ? messagesFiles() : tablesFiles();
    // Without files the loops would do nothing and the test would pass.
    ASSERT_FALSE(files.empty());
    for (const MessageFile* file : files)
        for (const MessageType* type : *file) {
            if (!type->create)
                continue;  // parts of rows are tested with their rows
            // The seed decides which optional fields are present and how long the lists are, so
            // one message alone would leave many cases out.
            for (uint32_t seed = 0; seed < 5; ++seed) {
                const auto theirs = official(type->name, seed);
                const std::string bytes = theirs->SerializeAsString();
                const auto ours = type->create();
                Reader(bytesOf(bytes)).read(ours.get(), *type);
                EXPECT_TRUE(written(ours.get(), *type) == bytes) << type->name;
                // Fields that the client doesn't know are kept and written again, so the bytes
                // could match although a field is missing from the class.
                EXPECT_TRUE(static_cast<Message&>(*ours).unknownFields.empty()) << type->name;
                expectSameFields(*ours, *theirs);
            }
        }
}

INSTANTIATE_TEST_SUITE_P(Schema, EveryType, testing::Values("messages", "tables"),
                         [](const auto& test) { return std::string(test.param); });

}
