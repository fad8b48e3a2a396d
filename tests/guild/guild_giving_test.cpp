/*
 * These tests cover what members give to their guild and get from it: donations, prayers, the rise
 * to the next level and the privileges. The fixture sets the guild's construction to 100, so the
 * expected sums start from there. Most tests open a page by its function number, tap it and
 * compare its labels with the state on the server. Others silence the server and send the answers
 * themselves, to fix their order or to show states that would take long to reach.
 */
#include "engine/widgets/widget.h"
#include "guild/giving/union_donate.h"
#include "guild/giving/union_pray.h"
#include "messages/GuildBless.h"
#include "messages/GuildDonate.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/sitting/meditation_server.h"
#include "sandbox/guild/giving_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/guild/hunt_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/Guild_blessDB.h"
#include "tables/Guild_upgradeDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

using sandbox::Belongings;
using sandbox::GuildServer;
using sandbox::Membership;
namespace ItemType = sandbox::ItemType;

// The veteran leads a guild of level 1, which rises with 300 points of construction.
struct GuildGiving : Playing {
    GuildGiving()
    {
        guild().construction = 100;
        frames();
    }

    // Looks for the hero's guild first and founds one if there is none, so the constructor's call
    // creates it and later calls return the same guild.
    sandbox::Guild& guild()
    {
        auto& guilds = part<GuildServer>();
        sandbox::Guild* own = guilds.guildOf(hero().roleID);
        return own ? *own : guilds.found(hero().roleID, "【1服】白鹿书院");
    }
    Belongings& belongings() { return session().role->state<Belongings>(); }
    void openFunction(int32_t id)
    {
        SystemOpenUtil::OpenPanel(id);
        pass(0.5);
    }
    // Answers the donation page in the server's place. A type of 0 stands for the answer to a gift
    // and 1 for that to an opened page; the counts are the gifts left today.
    void tellDonations(int32_t type, int32_t level, int32_t construction)
    {
        const auto state = make<GuildDonate::Msg_S2C_GuildDonateInfo>();
        state->nType = type;
        state->nGuildLevel = level;
        state->nGuildStruction = construction;
        state->nGoldDonationTimes = 3;
        state->nDiamondDonationTimes = 2;
        state->nItemDonationTimes = 1;
        replyToWindow(33, 0, state);
    }
};

TEST_F(GuildGiving, DonationsBuildTheGuildUntilTheDayIsUsedUp)
{
    openFunction(1133);
    const int64_t gold = belongings().count(ItemType::gold);
    // Six taps for a day of five gifts: the sixth must change nothing. Five gifts cost 250000 gold
    // and add 10 points each, from 100 to 150.
    for (int32_t time = 0; time < 6; ++time) {
        tap("gold/give_btn");
        frames();
    }
    EXPECT_EQ(belongings().count(ItemType::gold), gold - 5 * 50000);
    EXPECT_EQ(guild().construction, 150);
    EXPECT_EQ(session().role->state<Membership>().contribution, 55) << "by its first privilege";
    EXPECT_EQ(read("gold/times_lbl"), "今日还可捐献0次");
    EXPECT_FALSE(shown("gold/redPoint_go"));
    EXPECT_EQ(read("struction_lbl"), "帮会建设：150/300");

    // A new day gives the five gifts back but leaves what was built, so the next one leads from
    // 150 to 160.
    part<sandbox::CalendarServer>().beginDay(session());
    frames();
    EXPECT_EQ(read("gold/times_lbl"), "今日还可捐献5次");
    tap("gold/give_btn");
    frames();
    EXPECT_EQ(guild().construction, 160);
}

TEST_F(GuildGiving, EachPrivilegeOfTheGuildHelpsItsMembers)
{
    constexpr int32_t plainGain = 9001;  // experience that a sitting hero of his level gains
    // Two seconds of sitting are enough for one gain. The second result below is not the sum of
    // both, so each sitting has to count from zero.
    const auto gainSeated = [this] {
        Global::SendLuaMsg("onLineMeditation", 100, "");
        pass(2);
        return session().role->state<sandbox::MeditationServer::Sitting>()->gained;
    };
    const auto damageToBosses = [this] {
        return part<sandbox::BonusServer>().of(*session().role, sandbox::Bonus::DamageToBosses);
    };
    // Level 1 adds 5 percent and level 3 adds 15. Whole numbers are cut off: 9001 * 105 / 100 is
    // 9451, and 9001 * 115 / 100 is 10351.
    EXPECT_EQ(gainSeated(), plainGain * 105 / 100);
    guild().level = 3;
    EXPECT_EQ(gainSeated(), plainGain * 115 / 100);
    // Compared with the value before, because the hero may have such bonuses from elsewhere. Five
    // hunted beasts add 5.
    const int32_t before = damageToBosses();
    guild().state<sandbox::GuildHuntServer::Hunted>().beasts = 5;
    EXPECT_EQ(damageToBosses(), before + 5);
}

TEST_F(GuildGiving, ShowsWhatOthersGiveMeanwhile)
{
    openFunction(1133);
    // Changes the guild on the server and tells it, without any tap by the hero; the open page has
    // to follow.
    guild().construction = 140;
    part<GuildServer>().tellGuild(guild());
    frames();
    EXPECT_EQ(read("struction_lbl"), "帮会建设：140/300");
}

TEST_F(GuildGiving, SendsOneDonationUntilItsAnswerComes)
{
    openFunction(1133);
    silenceServer();
    tap("gold/give_btn");
    tap("gold/give_btn");
    // The wait for an answer holds for every kind of gift on the page, not just for the button
    // that was tapped.
    tap("things/give_btn");
    frames();
    const auto gift = sent<GuildDonate::Msg_C2S_GuildDonate>("guild_donate", 101);
    EXPECT_EQ(gift->nType, 1);
    EXPECT_EQ(gift->nCount, 50000);

    tellDonations(0, 1, 110);
    tap("diamonds/give_btn");
    // A gift of diamonds asks first, so the request leaves after the confirmation.
    pass(0.3);
    tap("确定");
    frames();
    EXPECT_EQ(sent<GuildDonate::Msg_C2S_GuildDonate>("guild_donate", 101)->nType, 2);

    tellDonations(1, 1, 120);  // some servers answer a gift as if the page had been opened
    tap("gold/give_btn");
    EXPECT_EQ(sent<GuildDonate::Msg_C2S_GuildDonate>("guild_donate", 101)->nType, 1);
}

TEST_F(GuildGiving, AChosenThingStaysChosenWhileTheBagChanges)
{
    constexpr int32_t pill = 4001, stone = 5004;
    openFunction(1133);
    EXPECT_EQ(read("things/construction_lbl"), "帮会建设 +15");
    const auto cells = shown<UnionDonateData>()->needItemGrid->cells();
    // The second cell is tapped next, so the test must stop here if it is not there.
    ASSERT_EQ(cells.size(), 2);
    tap(cells[1]);
    frames();
    EXPECT_EQ(read("things/construction_lbl"), "帮会建设 +25");

    // More pills change the bag and so the grid, but the stone in the second cell must stay
    // chosen, with its +25.
    give(pill, 10);
    EXPECT_EQ(read("things/construction_lbl"), "帮会建设 +25");
    // Once the last stone is gone the choice cannot stay, and it falls back to the first thing
    // with +15.
    part<sandbox::BelongingsServer>().subtract(session(), stone, belongings().count(stone));
    frames();
    EXPECT_EQ(read("things/construction_lbl"), "帮会建设 +15");
}

TEST_F(GuildGiving, TheThingsToGiveBeginWithTheFirst)
{
    // Seven more kinds join the two that the tables have, which gives nine cells, more than the
    // grid shows at once.
    for (int32_t thing = 1; thing <= 7; ++thing) {
        Guild_upgradeDB& kind = row(JsonDB::Guild_upgradeDBDict, 100 + thing);
        kind._type = 10 + thing;
        kind._item_id = 4001;
        kind._item_count = 1;
    }
    openFunction(1133);
    ASSERT_EQ(shown<UnionDonateData>()->needItemGrid->cells().size(), 9);
    // Dragging to the left has to reach the last cell, which works if the grid starts at its first
    // one.
    EXPECT_TRUE(dragToLast("needItemGrid/mQua", {-150, 0}));
}

TEST_F(GuildGiving, APrayerForSilverIsNotCalledFree)
{
    openFunction(1132);
    EXPECT_EQ(read("free/words"), "免费祈福");
    UIManager::Close("unionpray");
    // The words follow the cost in the table: with a price of 1000 the same button must speak of
    // silver. The page is closed meanwhile and reads the row when it opens again.
    row(JsonDB::Guild_blessDBDict, 1)._cost_count = 1000;
    openFunction(1132);
    EXPECT_EQ(read("free/words"), "银两祈福");
}

TEST_F(GuildGiving, OnlyOfficersRaiseAGuildThatHasBuiltEnough)
{
    openFunction(1133);
    const auto rise = [this] {
        tap("提升等级");
        frames();
        return guild().level;
    };
    // He is the leader, but 100 points of the needed 300 are not enough.
    EXPECT_EQ(rise(), 1);
    guild().construction = 320;
    // Now the points suffice and the title does not, so the two conditions are tested apart.
    part<GuildServer>().setTitle(guild(), hero().roleID, Membership::Elder);
    EXPECT_EQ(rise(), 1);
    part<GuildServer>().setTitle(guild(), hero().roleID, Membership::Leader);
    EXPECT_EQ(rise(), 2);
    // Rising uses up 300 of the 320 points and keeps the rest. The next level needs 800, so the
    // bar stands at 20 / 800 = 0.025.
    EXPECT_EQ(guild().construction, 20);
    pass(0.5);
    EXPECT_EQ(read("level_lbl"), "2级");
    EXPECT_NEAR(shown<UnionDonateData>()->mBar->fillAmount(), 20.f / 800, 0.001f);
}

TEST_F(GuildGiving, TheHighestLevelHasNoNextOne)
{
    openFunction(1133);
    // Level 10 is the last, so the label drops the second number and the bar is full, although
    // just 5 points are told.
    tellDonations(1, 10, 5);
    EXPECT_EQ(read("level_lbl"), "10级（已满级）");
    EXPECT_EQ(read("struction_lbl"), "帮会建设：5");
    EXPECT_FALSE(shown("next_go"));
    EXPECT_EQ(shown<UnionDonateData>()->mBar->fillAmount(), 1);
}

TEST_F(GuildGiving, OnePrayerComesBackAndTheOtherCostsDiamonds)
{
    openFunction(1132);
    EXPECT_TRUE(shown("goldPrayRedPoint_go"));
    const int64_t diamonds = belongings().count(ItemType::diamonds);
    tap("free/pray_btn");
    frames();
    EXPECT_EQ(belongings().count(ItemType::diamonds), diamonds);
    EXPECT_EQ(read("goldLeftTime_lbl"), "01:00:00后可再次祈福");
    EXPECT_FALSE(shown("goldPrayRedPoint_go"));

    tap("bought/pray_btn");
    frames();
    EXPECT_EQ(belongings().count(ItemType::diamonds), diamonds - 50);
    EXPECT_EQ(read("diamondLeftTime_lbl"), "今日还可祈福4次");

    // Cuts the hour of waiting down to two seconds, so that three seconds are enough to see the
    // prayer come back.
    const auto state = make<GuildBless::Msg_S2C_GuildBlessInfo>();
    state->nGoldBlessRemainTm = 2;
    replyToWindow(34, 0, state);
    pass(3);
    EXPECT_EQ(read("goldLeftTime_lbl"), "");
    EXPECT_TRUE(shown("goldPrayRedPoint_go"));
}

TEST_F(GuildGiving, AReadyPrayerEndsTheCountDown)
{
    openFunction(1132);
    silenceServer();
    // The 0 arrives while the 30 seconds are running. It has to stop them, or the label would
    // still count down after two seconds.
    for (const int32_t seconds : {30, 0}) {
        const auto state = make<GuildBless::Msg_S2C_GuildBlessInfo>();
        state->nGoldBlessRemainTm = seconds;
        replyToWindow(34, 0, state);
    }
    pass(2);
    EXPECT_EQ(read("goldLeftTime_lbl"), "");
}

TEST_F(GuildGiving, TheWindowsTabChoosesThePageOfWelfare)
{
    openFunction(1078);
    EXPECT_TRUE(shown("wealObj"));
    EXPECT_FALSE(shown("activyObj"));
    // The first pair is spelled out because the type of the whole list is deduced from it.
    for (const auto& [button, panel] :
         {std::pair("Donate/go_btn", "uniondonate"), {"Pray/go_btn", "unionpray"}}) {
        tap(button);
        pass(0.5);
        EXPECT_TRUE(shown(panel));
        tap(Text(panel) + "/close_btn");
        frames();
    }
}

}
