/*
 * Checks the modules that scripts load with require: JSON, patterns and protobuf messages. Each
 * test runs Lua code and compares the global "result", the text of an error or the warnings in the
 * log. The message tests first build a description in C++, hand it to the script as bytes and
 * register it, since encode and decode look up messages by their registered names.
 */
#include "engine/base/log.h"
#include "tests/script/script.h"

#include <google/protobuf/descriptor.pb.h>

namespace {

using engine::Value;
using testing::HasSubstr;

using LuaModules = Script;

TEST_F(LuaModules, ReadAndWriteJson)
{
    // Decodes a text and encodes it again, so an equal result shows that neither direction lost
    // anything.
    const auto again = [this](const char* text) {
        names->set("text", text);
        return run("json = require 'rapidjson'; result = json.encode(json.decode(text))");
    };
    // Empty lists and empty objects must stay apart although both are empty tables in Lua. The
    // last number is 2^53 + 1, which a double can't hold, so it survives only as an integer.
    const char* same[] = {"[]",
                          "{}",
                          "null",
                          "[1,-2.5,true,null,\"世界\\n\"]",
                          "{\"a\":{\"b\":[{},[]]}}",
                          "9007199254740993"};
    for (const char* text : same)
        EXPECT_EQ(again(text), Value(text));

    EXPECT_EQ(run("result = json.encode({a = {1, 2}, b = json.null, c = json.array()})"),
              Value("{\"a\":[1,2],\"b\":null,\"c\":[]}"));
    // Bad syntax is reported as a second result. The text has five characters, so the place where
    // more was expected is column 6.
    EXPECT_THAT(run("_, result = json.decode('{\"a\":')").exact<engine::Text>(),
                HasSubstr("column 6"));
    EXPECT_THAT(errorOf("json.encode({print})"), HasSubstr("JSON has no function"));
    // A table that contains itself has no end, so only a limit on the depth stops the encoder.
    EXPECT_THAT(errorOf("local t = {}; t[1] = t; json.encode(t)"), HasSubstr("too deeply"));
    // Here pcall is needed because too much depth is raised as an error and not returned like bad
    // syntax.
    EXPECT_THAT(
        run("_, result = pcall(json.decode, string.rep('[', 1100000))").exact<engine::Text>(),
        HasSubstr("too deeply"));
}

TEST_F(LuaModules, MatchPatterns)
{
    // A match returns the place after the matched part: "123" takes places 1 to 3, which gives 4.
    EXPECT_EQ(run("result = require('lpeg').match(require('lpeg').R'09'^1, '123a')"), Value(4));
}

// Returns the description of this message:
// message Item { required int32 id = 1; optional string name = 2; repeated Item parts = 3;
//                repeated int64 marks = 4; optional Item next = 5; }
engine::Text itemDescription()
{
    using Field = google::protobuf::FieldDescriptorProto;
    google::protobuf::FileDescriptorSet files;
    auto* const file = files.add_file();
    file->set_name("bag.proto");
    file->set_package("bag");
    auto* const message = file->add_message_type();
    message->set_name("Item");
    const auto add = [&](const char* name, Field::Label label, Field::Type type) {
        Field* const field = message->add_field();
        field->set_name(name);
        // The new field is already counted, so the numbers start at 1 and follow the order of the
        // calls below. Another order would change the bytes that the tests expect.
        field->set_number(message->field_size());
        field->set_label(label);
        field->set_type(type);
        // The leading dot marks a full name, package included. The message refers to itself, which
        // gives nested items.
        if (type == Field::TYPE_MESSAGE)
            field->set_type_name(".bag.Item");
    };
    add("id", Field::LABEL_REQUIRED, Field::TYPE_INT32);
    add("name", Field::LABEL_OPTIONAL, Field::TYPE_STRING);
    add("parts", Field::LABEL_REPEATED, Field::TYPE_MESSAGE);
    add("marks", Field::LABEL_REPEATED, Field::TYPE_INT64);
    add("next", Field::LABEL_OPTIONAL, Field::TYPE_MESSAGE);
    return files.SerializeAsString();
}

TEST_F(LuaModules, ReadAndWriteMessages)
{
    names->set("description", itemDescription());
    run("messages = require 'protobuf.c'; messages.register(description)");
    // 08 05 is id 5. 1A 02 08 06 is field 3 with two bytes, the part with id 6. 20 starts field 4,
    // and -1 takes ten bytes as a 64-bit varint, so the whole has 2 + 4 + 1 + 10 = 17.
    EXPECT_EQ(
        run("result = messages.encode('bag.Item', {id = 5, marks = {-1}, parts = {{id = 6}}})"),
        Value(std::string_view(
            "\x08\x05\x1A\x02\x08\x06\x20\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x01", 17)));

    // The payload leaves out name, marks and next. They are read as an empty text, an empty list
    // and nil.
    const engine::Bytes payload{0x08, 0x05, 0x1A, 0x02, 0x08, 0x06};
    names->set("payload", engine::make<engine::Stream>(payload));
    run(R"(
        local item = messages.decode('bag.Item', payload)
        result = table.concat({item.id, item.parts[1].id, #item.marks, '"' .. item.name .. '"',
                               tostring(item.next)}, ' ')
    )");
    EXPECT_EQ(names->get("result"), Value("5 6 0 \"\" nil"));

    // The single byte 8 announces the field id, but its value is missing.
    EXPECT_THAT(errorOf("messages.decode('bag.Item', '\\8')"),
                HasSubstr("the payload is no bag.Item"));
    EXPECT_THAT(errorOf("messages.encode('bag.Item', {})"), HasSubstr("bag.Item lacks id"));
    EXPECT_THAT(errorOf("messages.encode('bag.Box', {})"), HasSubstr("no message bag.Box"));
    EXPECT_THAT(errorOf("messages.register('nonsense')"), HasSubstr("no descriptions"));
    EXPECT_THAT(errorOf("messages.encode('bag.Item', {id = 'x'})"), HasSubstr("test:1: "));
}

TEST_F(LuaModules, NameTheFieldsThatAMessageLacks)
{
    std::vector<engine::Text> warnings;
    // The listener refers to the local list of warnings, so it has to be removed before the test
    // ends.
    engine::Log::received().add([&](engine::Text text, engine::Text, engine::LogType type) {
        if (type == engine::LogType::Warning)
            warnings.push_back(text);
    });
    names->set("description", itemDescription());
    // The encoding stands on the script's second line, hence "test:2" in the warnings. The bare 7
    // gets the key 1, which is reported like a misspelt name. Both are left out of the bytes and
    // the rest is still encoded.
    run(R"(messages = require 'protobuf.c'; messages.register(description)
        result = messages.encode('bag.Item', {id = 5, naem = 'x', parts = {{id = 6, 7}}}))");
    engine::Log::deliver();
    engine::Log::received().clear();
    EXPECT_EQ(names->get("result"), Value("\x08\x05\x1A\x02\x08\x06"));
    EXPECT_THAT(warnings, testing::ElementsAre("test:2: bag.Item has no field 'naem'",
                                               "test:2: bag.Item has no field '1'"));
}

}
