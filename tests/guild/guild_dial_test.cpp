/*
 * These tests turn the guild's wheel of attributes and check the pointer, the sums and the
 * requests. The fixture founds a guild, silences the server, opens the page and answers it with
 * two attributes and three draws left. From then on each result comes from draw(), so a test
 * decides when it arrives and can look at the page while the wheel still turns. The gain of a draw
 * is shown when the wheel stands, and it joins the sum with the next draw.
 */
#include "guild/depot/union_turntable.h"
#include "messages/guildpack.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/global_configDB.h"
#include "tables/vipfuncDB.h"
#include "tests/kit/playing.h"

namespace {

Ref<guildpack::AttributeNote> note(int32_t key, int32_t value)
{
    const auto attribute = make<guildpack::AttributeNote>();
    attribute->nKey = key;
    attribute->nValue = value;
    return attribute;
}

// The guild's wheel of attributes, before a silent server. The test answers each draw.
struct GuildDial : Playing {
    GuildDial()
    {
        // The guild must be founded and heard of before the server falls silent, and the silence
        // must come before the page opens, or the real answer could replace the table below.
        part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院");
        frames();
        silenceServer();
        panel = open<UnionTurntablePanelData>("unionturntablepanel");
        const auto table = make<guildpack::S_C_Get_Dial_Attribute_Res>();
        table->attrList = {note(1, 100), note(5, 20)};
        table->nRemainCount = 3;
        replyToWindow(97, 0, table);
        requests();
    }
    // The defaults fit the fixture's table: attribute 5 stands at 20, gains 15 and so reaches 35.
    // Any result but 0 is a refusal.
    void draw(const char* attribute, const char* scale, int32_t result = 0, int32_t won = 5)
    {
        const auto drawn = make<guildpack::S_C_Dial_Attribute_Res>();
        drawn->nRet = result;
        drawn->attrConfigID = Text(attribute);
        drawn->scaleConfigID = Text(scale);
        drawn->attrChange = note(won, 15);
        drawn->attr = note(won, 35);
        drawn->nRemainCount = 2;
        replyToWindow(97, 1, drawn);
    }

    Ref<UnionTurntablePanelData> panel;
};

TEST_F(GuildDial, TurnsThePointerToTheAttributeAndTheScaleBelowIt)
{
    // Brings an angle into the range from -180 to 180, so that turns in full and the sign of the
    // reading do not matter.
    const auto angle = [](const Ref<Node>& node) {
        return std::remainder(node->localEuler().z, 360.f);
    };
    draw("3", "5");
    pass(1.5);
    // -1305 degrees are three full turns and 225 more, which leaves the pointer at 135. The
    // wheel's 1328 degrees end at -112 in the same way.
    EXPECT_NEAR(angle(panel->pointer_go), std::remainder(-1305.f, 360.f), 0.1f);
    EXPECT_NEAR(angle(panel->wheel_go), std::remainder(1328.f, 360.f), 0.1f);
    // With the box ticked the result is there at once: no time passes between the next draw and
    // the checks.
    tap("unionturntablepanel/box");
    draw("8", "8");
    EXPECT_NEAR(angle(panel->pointer_go), 0, 0.1f);
    EXPECT_NEAR(angle(panel->wheel_go), -22, 0.1f);
}

TEST_F(GuildDial, DrawsOnceUntilTheWheelStandsAndMarksWhatWasWon)
{
    // The second tap comes before any answer, so it must not cost another draw.
    tap("转动");
    tap("转动");
    frames();
    EXPECT_EQ(requests("guild", 101).size(), 1);
    draw("3", "5");
    // Index 1 is attribute 5, the second entry of the table. Its arrow must wait, or it would give
    // the result away before the wheel stands.
    EXPECT_FALSE(panel->additionArrowList[1]->active());
    tap("转动");
    frames();
    EXPECT_TRUE(requests("guild", 101).empty()) << "it still turns";
    pass(1.5);
    EXPECT_TRUE(panel->additionArrowList[1]->active());
    // The old sum and the gain stand side by side, 20 and 15, and are not yet added up to 35.
    EXPECT_NE(panel->totalAttrList[1]->text().find("20"), Text::npos);
    EXPECT_NE(panel->totalAttrList[1]->text().find("15"), Text::npos);

    draw("1", "1", 7);  // the server refuses, and the last gain is part of the sum now
    EXPECT_FALSE(panel->additionArrowList[1]->active());
    EXPECT_NE(panel->totalAttrList[1]->text().find("35"), Text::npos);
    // A refusal must leave the wheel free for another try.
    tap("转动");
    frames();
    EXPECT_EQ(requests("guild", 101).size(), 1);
}

TEST_F(GuildDial, AFirstWinTakesTheNextPlace)
{
    // Attribute 7 is not among the two in the table, so it has to appear behind them, at index 2.
    draw("3", "5", 0, 7);
    pass(1.5);
    EXPECT_TRUE(panel->additionArrowList[2]->active());
    EXPECT_THAT(panel->totalAttrList[2]->text(), testing::HasSubstr("15"));
}

TEST_F(GuildDial, CostsLessWithAHigherVipLevelAndNothingIsSentWithoutTheContribution)
{
    constexpr int32_t contribution = 19012;
    // The price is 50 less the 12 of vip level 2, which makes 38. With 37 he is one short.
    row(JsonDB::global_configDBDict, "GUILD_DIAL_COST_DONATION")._var = "50";
    row(JsonDB::vipfuncDBDict, 2)._guilds_dial = 12;
    hero().mVip = 2;
    Global::mInterClient->CurrencyNumDic.set(contribution, 37);
    // The page is opened anew after the price, the level and the currency have changed, so that it
    // shows them.
    tap("unionturntablepanel/close_btn");
    frames();
    panel = open<UnionTurntablePanelData>("unionturntablepanel");
    EXPECT_NE(read("cost_lbl").find("38"), Text::npos);
    requests();
    tap("转动");
    frames();
    EXPECT_TRUE(requests("guild", 101).empty());
}

// At midnight the page asks for the draws of the new day. The answer already counts what the
// turning wheel is about to win.
TEST_F(GuildDial, HasNewDrawsAtMidnightThoughItTurns)
{
    passMidnight();
    EXPECT_EQ(requests("guild", 100).size(), 1);
    draw("3", "5");
    const auto today = make<guildpack::S_C_Get_Dial_Attribute_Res>();
    // The 35 already holds the 15 being won. Until the wheel stands the page has to show 35 - 15 =
    // 20, while the 12 new draws appear at once.
    today->attrList = {note(1, 100), note(5, 35)};
    today->nRemainCount = 12;
    replyToWindow(97, 0, today);
    EXPECT_THAT(read(panel->left_lbl->node()), testing::HasSubstr("12"));
    EXPECT_THAT(read(panel->totalAttrList[1]->node()), testing::HasSubstr("20"));
    pass(1.5);
    EXPECT_TRUE(panel->additionArrowList[1]->active());
}

}
