/*
 * Pins down the text helpers: numbers, JSON, encodings and MD5 signatures. The number parsers and
 * BQJsonUtil answer unusable input with a default, while parseJson and JsonCastHelper throw. The
 * Base64 helpers return such text unchanged. Much of this runs as tables of inputs and expected
 * results, so a new case is usually one more row.
 */
#include "core/text/encodings.h"
#include "core/text/json.h"
#include "core/text/md5.h"
#include "core/text/parse.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

TEST(Parse, TakesWholeNumbersOrGivesTheDefault)
{
    // Spaces around the number and one sign are allowed. Separators, fractions, hex and values
    // outside 32 bits give the default -1: 2147483648 is one above the largest.
    struct {
        const char* text;
        int32_t number;
    } const cases[] = {
        {"42", 42},         {" 42 ", 42},        {"+7\t", 7}, {"-2147483648", INT32_MIN},
        {"2147483648", -1}, {"12a", -1},         {"", -1},    {"  ", -1},
        {"1 2", -1},        {"+-3", -1},         {"1.0", -1}, {"0x10", -1},
        {"1,000", -1},      {"99999999999", -1}, {"--1", -1},
    };
    for (const auto& [text, number] : cases) {
        EXPECT_EQ(BQUtil::ParseInt(text, -1), number) << text;
        EXPECT_EQ(StringExpand::BQToInt(text, -1), number) << text;
    }
    EXPECT_EQ(BQUtil::ParseInt64("-9223372036854775808"), INT64_MIN);
    // This is one more than the largest 64-bit number, so the default 5 comes back.
    EXPECT_EQ(BQUtil::ParseInt64("9223372036854775808", 5), 5);
    EXPECT_EQ(BQUtil::ParseUInt("4294967295"), UINT32_MAX);
    EXPECT_EQ(BQUtil::ParseUInt("-1", 5), 5u);
}

TEST(Parse, TakesFractionsExponentsAndThousands)
{
    // Commas may stand anywhere after the first digit of the whole part, but not in front of it or
    // after the point. A bare point is accepted on either side of the digits, but an exponent
    // needs digits of its own.
    struct {
        const char* text;
        double number;
    } const cases[] = {
        {"1.5e2", 150},
        {" -0.25 ", -0.25},
        {"1,234,567.5", 1234567.5},
        {".5", 0.5},
        {"5.", 5},
        {"1.2,3", -1},
        {",5", -1},
        {"inf", -1},
        {"nan", -1},
        {"1e", -1},
        {"0x1p3", -1},
        {"", -1},
        {"1.2.3", -1},
        {"1,000,000.,5", -1},
    };
    for (const auto& [text, number] : cases) {
        EXPECT_EQ(BQUtil::ParseFloat(text, -1), float(number)) << text;
        EXPECT_EQ(StringExpand::BQToDouble(text, -1), number) << text;
    }
    // A float ends near 3.4e38, so 1e39 gives the default, while a double can hold it.
    EXPECT_EQ(BQUtil::ParseFloat("1e39", 2), 2);
    EXPECT_EQ(StringExpand::BQToDouble("1e39"), 1e39);
}

TEST(Parse, WritesNumbersAndIds)
{
    EXPECT_EQ(BQUtil::ToString(-5), "-5");
    EXPECT_EQ(BQUtil::ToString(1.0f), "1");
    EXPECT_EQ(BQUtil::ToString(0.1f), "0.1");
    // Floats are written with at most seven significant digits. This one has eight before the
    // point, so it is rounded and takes an exponent.
    EXPECT_EQ(BQUtil::ToString(12345678.0f), "1.234568E+07");
    // Ids are filled with zeros up to six digits, and longer ones stay whole. The minus isn't
    // counted as a digit: -3 gets five zeros like 7, and they stand before the sign.
    const std::pair<int32_t, const char*> ids[] = {{7, "000007"},
                                                   {12345, "012345"},
                                                   {123456, "123456"},
                                                   {1234567, "1234567"},
                                                   {-3, "00000-3"}};
    for (const auto& [id, text] : ids)
        EXPECT_EQ(ToolsID2String::tran(id), text);
}

TEST(Json, ReadsMembersInWhateverFormTheyCome)
{
    const JsonData json = parseJson(
        R"({"number": 5, "text": "12", "float": 1.5, "flag": true, "none": null, "list": [1, "b"]})");
    // Texts that hold numbers are converted, but a fraction read as a whole number gives 0 and
    // isn't cut to 1. A null reads like a missing member. A list comes back as JSON without
    // spaces.
    struct {
        const char* key;
        Text text;
        int32_t whole;
        float fraction;
    } const cases[] = {
        {"number", "5", 5, 5},       {"text", "12", 12, 12}, {"float", "1.5", 0, 1.5f},
        {"flag", "True", 0, 0},      {"none", "", 0, 0},     {"missing", "", 0, 0},
        {"list", "[1,\"b\"]", 0, 0},
    };
    for (const auto& [key, text, whole, fraction] : cases) {
        EXPECT_EQ(BQJsonUtil::GetString(json, key), text);
        EXPECT_EQ(BQJsonUtil::GetInt(json, key), whole);
        EXPECT_EQ(BQJsonUtil::GetLong(json, key), whole);
        EXPECT_EQ(BQJsonUtil::GetFloat(json, key), fraction);
    }
    EXPECT_EQ(BQJsonUtil::GetStringSafe({}, "number", "default"), "default");
    // A null member still counts as present, though GetString can't tell it from a missing one.
    EXPECT_TRUE(JsonCastHelper::JsonDataContainsKey(json, "none"));
    EXPECT_FALSE(JsonCastHelper::JsonDataContainsKey({}, "none"));
    EXPECT_TRUE(JsonCastHelper::JsonDataGetBool(json, "flag"));
    // These helpers convert nothing: the text "12" isn't accepted as a number, although GetInt
    // reads it as 12.
    EXPECT_THROW(JsonCastHelper::JsonDataGetInt(json, "text"), KindFault);
    EXPECT_THROW(JsonCastHelper::JsonDataGetString({}, "text"), KindFault);
}

TEST(Json, RefusesDamagedAndEndlessTexts)
{
    // The last text opens 100000 lists. It must end in a Fault and not in an exhausted stack.
    for (const Text& text : {Text("{\"a\":"), Text(), Text("[1,]"), Text(100'000, '[')})
        EXPECT_THROW(parseJson(text), Fault);
}

TEST(Json, LooksIntoExtraTables)
{
    // The path goes from table to id to member, and a gap at any step gives 0 or an empty text.
    BQJsonUtil::otherJson.set("maps", {{"7", parseJson(R"({"name": "town", "size": 64})")}});
    EXPECT_EQ(BQJsonUtil::GetJsonString("maps", "7", "name"), "town");
    EXPECT_EQ(BQJsonUtil::GetJsonInt("maps", "7", "size"), 64);
    EXPECT_EQ(BQJsonUtil::GetJsonInt("maps", "8", "size"), 0);
    EXPECT_EQ(BQJsonUtil::GetJsonString("cities", "7", "name"), "");
    // The tables are static and would otherwise stay filled for later tests.
    BQJsonUtil::otherJson.clear();
}

TEST(Encodings, Base64GoesBothWaysOrLeavesTheTextAlone)
{
    for (const Text& text : {Text(), Text("a"), Text("ab"), Text("abc"), Text("勇士 7")}) {
        const Text encoded = Base64::EncodeBase64(text, false, true);
        // Padding fills each group to four characters, and an empty text stays empty.
        EXPECT_EQ(encoded.size() % 4, 0u);
        EXPECT_EQ(Base64::DecodeBase64(encoded), text);
    }
    EXPECT_EQ(Base64::EncodeBase64("ab", false, true), "YWI=");
    // The first flag writes each byte as a percent code, the second chooses Base64. With neither,
    // the text passes through.
    EXPECT_EQ(Base64::EncodeBase64("a ", true, false), "%61%20");
    EXPECT_EQ(Base64::EncodeBase64("ab", false, false), "ab");
    // Wrong characters, missing padding and padding in the wrong place all count as "not Base64",
    // and the input comes back as it was.
    for (const char* text : {"no base64!", "YWI", "YW=I", "aGVs-", "===="})
        EXPECT_EQ(Base64::DecodeBase64(text), text);
    EXPECT_EQ(Base64::EncodeBase64("no such set", "text"), "text");
}

TEST(Encodings, DamagedBytesShowAsReplacements)
{
    const Bytes damaged{'a', 0xff, 'b'};
    // The byte 0xff can't occur in UTF-8, so it alone is replaced and its neighbours stay.
    EXPECT_EQ(decodeText(damaged), "a\uFFFDb");
    EXPECT_EQ(decodeText(encodeText("勇士", "gb18030"), "gb18030"), "勇士");
    EXPECT_EQ(encodeText("é", "iso-8859-1"), Bytes{0xe9});
}

TEST(Md5, SignsTextsAsTheServicesDo)
{
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Encrypter::MMD5::Encrypt("abc", 32), "900150983cd24fb0d6963f7d28e17f72");
    // The short form is the middle of the long one, without its first and last eight characters.
    EXPECT_EQ(Encrypter::MMD5::Encrypt("abc", 16), "3cd24fb0d6963f7d");
    // Encrypt signs one byte per character: é counts as the byte e9, not as its two UTF-8 bytes. A
    // character without such a byte is refused.
    EXPECT_EQ(Encrypter::MMD5::Encrypt("é", 32), md5("\xe9"));
    EXPECT_THROW(Encrypter::MMD5::Encrypt("中", 32), Fault);
}

}
