/*
 * Checks the small readers for lists, pairs and level ranges that are packed into one table text,
 * and the formulas that build row keys from several numbers. Both are plain functions without
 * shared state, so each test is a list of inputs with their expected results.
 */
#include "config/table_keys.h"
#include "config/table_text.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(TableText, KeepsThePlacesOfEntries)
{
    // Empty entries count, even the one after the last bar, so that positions stay right. An empty
    // text and a lone "0" both give no entries at all.
    EXPECT_THAT(TableText::entries("a||b|").view(), ElementsAre("a", "", "b", ""));
    EXPECT_TRUE(TableText::entries("").empty());
    EXPECT_TRUE(TableText::entries("0").empty());
}

TEST(TableText, LeavesOutWhatIsNoNumber)
{
    // Blanks around a number are allowed. Words, empty entries and numbers too large for 32 bits
    // are left out, so positions are not kept here.
    EXPECT_THAT(TableText::numbers("3| 4 |x||99999999999|-5").view(), ElementsAre(3, 4, -5));
    EXPECT_THAT(TableText::numbers("19:45", ':').view(), ElementsAre(19, 45));
}

TEST(TableText, ReadsPairs)
{
    // An entry needs two numbers to count: "4002" and "4003;x" are dropped, while the third value
    // of "4004;1;9" is ignored.
    EXPECT_THAT(TableText::pairs("4001;3|4002|;|4003;x|4004;1;9").view(),
                ElementsAre(DBVector2{4001, 3}, DBVector2{4004, 1}));
    EXPECT_THAT(TableText::pairs("19001;100:4001;2", ':').view(),
                ElementsAre(DBVector2{19001, 100}, DBVector2{4001, 2}));
    EXPECT_THAT(TableText::longPairs("7;9000000000").view(),
                ElementsAre(DBVectorL2{7, 9'000'000'000}));
    EXPECT_TRUE(TableText::pairs("7;9000000000").empty());
    // Fractions are rounded, 2.5 to 3 and -0.4 to 0. The long number is 2^53 + 1, which a double
    // can't hold, so whole numbers must not be read by way of one.
    EXPECT_THAT(TableText::longPairs("13;2.5|14;-0.4|7;9007199254740993|8;x").view(),
                ElementsAre(DBVectorL2{13, 3}, DBVectorL2{14, 0}, DBVectorL2{7, 9007199254740993}));
}

TEST(TableText, TakesTheFirstRangeThatHoldsTheLevel)
{
    // Parts are divided by #, and a * divides the range from its reward. Level 3 lies in both 1-3
    // and 3-9 and gets the first. Levels 0 and 10 lie in neither and get an empty text.
    const Text rewards = "*1;1#2*1;1#1-3*4001;3|4002;1#3-9*4001;5";
    const std::pair<int32_t, Text> cases[] = {
        {0, ""}, {1, "4001;3|4002;1"}, {3, "4001;3|4002;1"}, {4, "4001;5"}, {10, ""}};
    for (const auto& [level, reward] : cases)
        EXPECT_EQ(TableText::inRange(rewards, level), reward) << level;
}

TEST(TableKeys, AreWhereTheTablesHoldTheRows)
{
    // Most keys put their parts side by side in decimal places: excellentAttr(4, 12, -3) is 3, 04
    // and 12, and the sign is dropped. Some cases show exceptions, such as task 150, whose key is
    // just the second number.
    const std::pair<int32_t, int32_t> cases[] = {
        {TableKeys::task(1203, 2), 120302},
        {TableKeys::task(150, 7), 7},
        {TableKeys::excellentAttr(4, 12, -3), 30412},
        {TableKeys::decomposedStars(105, 2), 1050201},
        {TableKeys::decomposedSpirit(6, -2), 2000602},
        {TableKeys::spiritPurify(1203, 5, 4, 7), 3054007},
        {TableKeys::systemSuit(5804, 3), 580003},
        {TableKeys::petEquipAttr(6102, 3, 15), 20315},
        {TableKeys::mountBloodline(12, 3), 123},
        {TableKeys::nextWingStage(305, 5), 400},
        {TableKeys::dragonGodGrade(2, 0), 2001},
        {TableKeys::dragonGodStar(2, 5, 3), 205003},
        {TableKeys::systemAttr(403, 5, 1), 40305000},
        {TableKeys::copyLayer(12, 3), 120003},
        {TableKeys::weekSignIn(1, 3), 13},
    };
    for (const auto& [key, expected] : cases)
        EXPECT_EQ(key, expected);
}
