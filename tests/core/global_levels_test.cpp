/*
 * Fills a few table rows and settings, then checks the levels, names and kinds that Global derives
 * from them. Rows made by tip, tips, setting and row have to exist before the method that reads
 * them is called. Texts made by tips are their own keys in brackets, so an expected string shows
 * which keys were used and in what order. The thresholds get the values on both sides of them,
 * since a level equal to a threshold still belongs below it.
 */
#include "tables/awakenDB.h"
#include "tables/headiconDB.h"
#include "tests/kit/client_test.h"

namespace {

struct Levels : ClientTest {
    // Adds a rebirth that begins above the total level from. The row's key and its _level are kept
    // equal, so it makes no difference which of them is read.
    void awaken(int32_t level, int32_t from)
    {
        awakenDB& awaken = row(JsonDB::awakenDBDict, level);
        awaken._level = level;
        awaken._needlv = from;
    }
};

TEST_F(Levels, CountAnewAfterEachRebirth)
{
    awaken(1, 100);
    awaken(2, 200);
    awaken(31, 3100);
    tips({"I_C_10237", "G_10437"});
    tip("G_10397", "one");
    tip("G_10398", "two");
    // A rebirth counts only once its level is exceeded: 200 is still in the first, with 200 - 100
    // = 100, and 201 is in the second, with 201 - 200 = 1. Without a rebirth the total stands
    // alone, followed by the other unit.
    struct {
        int32_t total, reborn;
        const char *text, *asCharacter;
    } const cases[] = {
        {80, 0, "80<G_10437>", "80<G_10437>"},
        {100, 0, "100<G_10437>", "100<G_10437>"},
        {200, 1, "1<I_C_10237>100", "one<I_C_10237>100"},
        {201, 2, "2<I_C_10237>1", "two<I_C_10237>1"},
        {3150, 31, "31<I_C_10237>50", "31<I_C_10237>50"},  // there is no word for 31
    };
    for (const auto& [total, reborn, text, asCharacter] : cases) {
        EXPECT_EQ(Global::GetRebornLevel(total), reborn) << total;
        EXPECT_EQ(Global::GetTotalLevelString(total), text);
        EXPECT_EQ(Global::GetTotalLevelString(total, false, true), asCharacter);
    }
    EXPECT_EQ(Global::GetReduceLevel(2, 230), 30);
    // There is no row for a seventh rebirth, so nothing is taken off.
    EXPECT_EQ(Global::GetReduceLevel(7, 230), 230);
    // With a row for rebirth 0, the last flag makes even a level without a rebirth show its count.
    awaken(0, 0);
    EXPECT_EQ(Global::GetTotalLevelString(80, false, false, true), "0<I_C_10237>80<G_10437>");
}

TEST_F(Levels, VipTiersBeginAboveTheirLevel)
{
    // The empty part and the one without a semicolon are passed over, and the tiers around them
    // still count.
    setting("VIP_NAME", "0;Iron|5;Silver||10;Gold|damaged");
    // The tier is the highest starting level below the given one, and within is the distance from
    // it: 6 is 1 above 5, but 5 itself is still 5 above 0.
    struct {
        int32_t level, tier, within;
        const char* name;
    } const cases[] = {{0, 0, 0, "Iron"},    {5, 0, 5, "Iron"},   {6, 5, 1, "Silver"},
                       {10, 5, 5, "Silver"}, {11, 10, 1, "Gold"}, {99, 10, 89, "Gold"}};
    for (const auto& [level, tier, within, name] : cases) {
        EXPECT_EQ(Global::GetVipNameChangeLv(level), tier) << level;
        EXPECT_EQ(Global::GetVipLv(level), within) << level;
        EXPECT_EQ(Global::GetVipName(level), name) << level;
    }
    // The parsed names stay in a static dictionary, which would outlive this test's setting.
    Global::dic_VipName.clear();

    tips({"G_10438", "G_10443"});
    EXPECT_EQ(Global::GetVipName(1, true), "<G_10438>");
    EXPECT_EQ(Global::GetVipName(3, false), "<G_10443>");
    EXPECT_EQ(Global::GetVipName(4, true), "");
}

TEST_F(Levels, PortraitsAreNamedAfterSexAndJobWhereTheyDiffer)
{
    headiconDB& icon = row(JsonDB::headiconDBDict, 5);
    icon._icon_default = "king";
    // Portraits 0 and 6 have no row, so the name is built from sex and job. A row replaces the
    // stem, and its two flags decide what is appended, with the sex before the job.
    EXPECT_EQ(Global::GetPlayerHeadIconName(0, 1, 100), "head_1_100");
    EXPECT_EQ(Global::GetPlayerHeadIconName(6, 1, 100), "head_1_100");
    EXPECT_EQ(Global::GetPlayerHeadIconName(5, 1, 100), "king");
    icon._use_job = 1;
    EXPECT_EQ(Global::GetPlayerHeadIconName(5, 1, 100), "king_100");
    icon._use_sex = 1;
    EXPECT_EQ(Global::GetPlayerHeadIconName(5, 1, 100), "king_1_100");
    EXPECT_EQ(Global::GetSelfHeadIconBgName(), "headIcon_kuang00");
    EXPECT_EQ(Global::GetSelfChatBubbleName(), "img_ltqp1");
}

TEST_F(Levels, AModelsKindFollowsFromItsThousands)
{
    // The last three digits don't matter: 37999 counts as 37. Both ends of a range stand here next
    // to gaps, which give -1, as does a negative number.
    const std::pair<int32_t, int32_t> cases[] = {
        {36000, 3},  {37999, 2}, {38500, 5},  {39000, -1}, {40000, 4}, {41000, 6}, {44999, -1},
        {45123, 24}, {51999, 1}, {52000, -1}, {55000, 1},  {60000, 0}, {91999, 0}, {-45123, -1},
    };
    for (const auto& [model, kind] : cases)
        EXPECT_EQ(Global::GetModelType(model), kind) << model;
}

TEST_F(Levels, JobsHaveANameASpriteAndAColour)
{
    tips({"G_10431", "G_10434", "G_10435"});
    // An unknown job still gets a general name but no sprite. Job 103 shows that a name and a
    // sprite don't make a job a character.
    struct {
        int32_t job;
        const char *name, *sprite;
        bool isCharacter;
    } const cases[] = {{100, "<G_10431>", "img_jianzun", true},
                       {103, "<G_10434>", "img_xiuluo", false},
                       {7, "<G_10435>", "", false}};
    for (const auto& [job, name, sprite, isCharacter] : cases) {
        EXPECT_EQ(Global::GetJobString(job), name);
        EXPECT_EQ(Global::GetJobSpr(job), sprite);
        EXPECT_EQ(Global::IsCharacter(job), isCharacter);
    }
}

}
