/*
 * Checks the text helpers against tables of inputs and wanted results: splitting, names, widths,
 * digits, placeholders and short numbers. Where a helper takes words or a pattern from the game's
 * texts, the test sets them first with tip(), so the expected strings rest on those.
 */
#include "core/text/string_helper.h"

#include "core/text/server_tag.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

struct Strings : ClientTest {};

TEST_F(Strings, SplitIntoWhatIsNotEmpty)
{
    EXPECT_THAT(StringHelper::SplitString(",a,,生 命,", ',').view(), ElementsAre("a", "生 命"));
    EXPECT_TRUE(StringHelper::SplitString("", ',').empty());
}

TEST_F(Strings, ShortNamesLoseTheirServer)
{
    // The pattern of a server tag. A number in brackets at the end is cut off as well, so (12)
    // goes, but (a) stays.
    tip("S_H_10527", "【.*】");
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},     {"【一服】李白", "李白"}, {"李白(12)", "李白"}, {"李白(a)", "李白(a)"},
        {"【】", ""}, {"】(", "】("},
    };
    for (const auto& [name, shortName] : cases)
        EXPECT_EQ(StringHelper::GetShortName(name), shortName);

    tip("S_H_10527", "【[0-9]+服】");
    // Both names have a form that is otherwise shortened, but at this length they must come back
    // whole.
    const Text digits(50'000, '1');
    for (const Text& name : {"(" + digits + ")", "【" + digits + "服】"}) {
        EXPECT_EQ(StringHelper::GetShortName(name), name) << "the search would end the program";
        EXPECT_EQ(withoutServerTag(name), name);
    }
}

TEST_F(Strings, AttributeNamesAreEquallyWide)
{
    // Two characters get six spaces between them, three get two and then one; one or four stay as
    // they are.
    const std::pair<const char*, const char*> cases[] = {
        {"生命", "生      命"}, {"攻击力", "攻  击 力"}, {"物理防御", "物理防御"}, {"力", "力"}};
    for (const auto& [name, wide] : cases)
        EXPECT_EQ(StringHelper::AddAttributeNameWithSpace(name), wide);
}

TEST_F(Strings, JoinValuesOfAnyKind)
{
    Text builder = "a";
    EXPECT_EQ(StringHelper::BuildString("x", 1, 2.5f, true), "x12.5True");
    // With a ValueList the values are appended to `builder` itself, so the next call starts from
    // a1b.
    EXPECT_EQ(StringHelper::BuildString(builder, ValueList{1, "b"}), "a1b");
    // Here `builder` is a text like any other.
    EXPECT_EQ(StringHelper::BuildString(builder, "c"), "a1bc");
    EXPECT_EQ(builder, "a1b");
    EXPECT_EQ(StringHelper::BuildStringFormat("{1}/{0}", 3, "x"), "x/3");
}

TEST_F(Strings, ChineseCharactersAreTwiceAsWide)
{
    // A Chinese character counts 2 and a letter 1. The limit doesn't split a character: of 李太白ab
    // with limit 5, 李太 takes 4, and 白 would make it 6.
    struct {
        const char* text;
        int width, limit;
        const char* fitting;
    } const cases[] = {
        {"李太白ab", 8, 5, "李太"}, {"李ab", 4, 3, "李a"}, {"a李b", 4, 2, "a"},
        {"。，", 3, 2, "。"},       {"😀a", 3, 1, ""},     {"", 0, 4, ""},
    };
    for (const auto& [text, width, limit, fitting] : cases) {
        EXPECT_EQ(StringHelper::GetCharNum(text), width) << text;
        EXPECT_EQ(StringHelper::SubCNstring(text, limit), fitting);
    }
}

TEST_F(Strings, KeysFallIntoLettersAndDigits)
{
    // Full-width digits count as digits too. The last column ends before the first character that
    // is no Latin letter, hence nothing for 副本.
    struct {
        const char *key, *withoutDigits, *digits, *withoutLastDigits, *firstLetters;
    } const cases[] = {
        {"map1_b23", "map_b", "123", "map1_b", "map"},
        {"123", "", "123", "", ""},
        {"副本１２", "副本", "１２", "副本", ""},
    };
    for (const auto& [key, withoutDigits, digits, withoutLastDigits, firstLetters] : cases) {
        EXPECT_EQ(StringHelper::RemoveNumber(key), withoutDigits);
        EXPECT_EQ(StringHelper::RemoveNotNumber(key), digits);
        EXPECT_EQ(StringHelper::RemoveLastNum(key), withoutLastDigits);
        EXPECT_EQ(StringHelper::EraseNumStr(key), firstLetters);
    }
}

TEST_F(Strings, DescriptionsTakeTheirValues)
{
    tip("G_10437", "级");
    const List<int64_t> numbers{150, 7, -4, 0, 0, 0, 0, 0, 0, 1000};
    // #n is the nth value divided by 100, with at most one decimal, and |n the value itself: 150
    // gives 1.5, and 7 gives 0.1. For |11 there is no value, so |1 is filled in and the second 1
    // stays: 1501. The first braces decide which number becomes a level, so {150} does and {7}
    // doesn't.
    const std::pair<const char*, const char*> cases[] = {
        {"#1% |1 |2 #2 #3", "1.5% 150 7 0.1 0"},
        {"#10 |10 |11 |21", "10 1000 1501 71"},  // there is no 11th or 21st value
        {"|0 |01 # |", "|0 |01 # |"},
        {"{|1}, {150}, {7}", "150级, 150级, {7}"},
        {"{x}", "0级"},
        {"} {", "} {"},
        {"}", "}"},
    };
    for (const auto& [description, filled] : cases)
        EXPECT_EQ(StringHelper::ReplaceDesc(description, numbers), filled);
    EXPECT_EQ(StringHelper::ReplaceDesc("@2@1@3", List<Text>{"a", "b"}), "ba@3");
}

TEST_F(Strings, LargeNumbersAreShortened)
{
    tip("S_H_10529", "万");
    tip("S_H_10528", "亿");
    // 129,500 shows the difference: cut off it is 12万, money keeps 12.95万, experience isn't
    // shortened yet, and rounding gives 13.0万. Experience also stays in 万 where the others change
    // to 亿.
    struct {
        int64_t number;
        const char *cutOff, *money, *experience, *rounded, *withCommas;
    } const cases[] = {
        {-123456, "-123456", "-123456", "-123456", "-123456", "-123,456"},
        {999, "999", "999", "999", "999", "999"},
        {99'999, "99999", "99999", "99999", "99999", "99,999"},
        {100'000, "10万", "10万", "100000", "10.0万", "100,000"},
        {129'500, "12万", "12.95万", "129500", "13.0万", "129,500"},
        {10'000'000, "1000万", "1000万", "1000万", "1000.0万", "10,000,000"},
        {100'000'000, "1.00亿", "1.00亿", "10000万", "1.0亿", "100,000,000"},
        {199'999'999, "1.99亿", "1.99亿", "19999万", "2.0亿", "199,999,999"},
        {50'107'000'000, "501.07亿", "501.07亿", "5010700万", "501.1亿", "50,107,000,000"},
    };
    for (const auto& [number, cutOff, money, experience, rounded, withCommas] : cases) {
        EXPECT_EQ(StringHelper::GetShortNum(number), cutOff);
        EXPECT_EQ(StringHelper::GetMoneyShortNum(number), money);
        EXPECT_EQ(StringHelper::GetExpShortNum(number), experience);
        EXPECT_EQ(StringHelper::ParseNumber(double(number)), rounded);
        EXPECT_EQ(StringHelper::IntToCommaString(number), withCommas);
    }
}

}
