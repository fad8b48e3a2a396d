/*
 * Checks how a guild deals with people who want to join, and how its log reads. The fixture lets
 * the hero found a guild and has four people apply on the server; tests then tap through the list
 * of applicants and compare what it shows with who has become a member. The last two tests silence
 * the server, to look at the request that the joining rules send and to feed the log with entries
 * of their own. frames() or pass() has to run before results are read, since news takes time to
 * arrive.
 */
#include "guild/hall/union_event.h"
#include "protocol/records/social.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/people_server.h"
#include "tests/guild/from_the_top.h"
#include "tests/kit/playing.h"
#include "world/map/own_guild.h"

namespace {

using sandbox::Guild;
using sandbox::GuildServer;
using sandbox::Membership;
using sandbox::PeopleServer;

// The veteran leads a guild, and four people ask to join it.
struct GuildOffice : Playing {
    GuildOffice()
    {
        Guild& own = guilds().found(hero().roleID, "【1服】白鹿书院");
        for (const int64_t role : {PeopleServer::Dancer, PeopleServer::Novice, PeopleServer::Mage,
                                   PeopleServer::Archer}) {
            // Applicants must be without a guild, so those who have one are dismissed from it
            // first.
            if (Guild* other = guilds().guildOf(role))
                guilds().dismiss(*other, role);
            guilds().apply(own, role);
        }
        frames();
    }

    GuildServer& guilds() { return part<GuildServer>(); }
    Guild& ownGuild() { return *guilds().guildOf(hero().roleID); }
    // Compares the guild objects themselves. The hero has to be in a guild, or ownGuild() would
    // follow a null pointer.
    bool isMember(int64_t role) { return guilds().guildOf(role) == &ownGuild(); }

    void openApplicants()
    {
        openPanel("unionreqlistpanel");
        pass(0.5);
    }
    static Lines names() { return readFromTheTop("unionreqlistpanel/1_Name"); }
};

TEST_F(GuildOffice, ListsApplicantsByJobThenByPowerUntilAColumnIsTapped)
{
    openApplicants();
    EXPECT_EQ(names(), (Lines{"苏晚晴", "燕北归", "小荷", "柳如烟"}));
    // The first tap puts the weakest on top, so 柳如烟, who is the strongest, comes last.
    tap("unionreqlistpanel/Power");
    EXPECT_EQ(names(), (Lines{"小荷", "燕北归", "苏晚晴", "柳如烟"}));
}

TEST_F(GuildOffice, OneKeyAcceptsTheStrongestThatThereArePlacesFor)
{
    openApplicants();
    // Two places for four applicants. Going down the list would accept 苏晚晴 and 燕北归; by power it
    // has to be the Dancer and the Mage, who stands on top anyway.
    OwnGuild::record()->Member_Max = OwnGuild::record()->mMemberNumber + 2;
    tap("一键同意");
    frames();
    EXPECT_TRUE(isMember(PeopleServer::Dancer));
    EXPECT_TRUE(isMember(PeopleServer::Mage));
    EXPECT_FALSE(isMember(PeopleServer::Archer));
    EXPECT_EQ(names(), (Lines{"燕北归", "小荷"}));

    tap("全部拒绝");
    frames();
    EXPECT_EQ(names(), Lines{});
    EXPECT_TRUE(ownGuild().applicants.empty());
}

TEST_F(GuildOffice, TheHallLeadsToApplicantsAndTheirPageSaysWhenThereAreNone)
{
    openPanel("unionhallpanel");
    pass(0.5);
    // The red point in the hall is there as long as somebody waits, and must go out once all are
    // accepted.
    EXPECT_TRUE(shown("datingRP_go"));
    openApplicants();
    tap("一键同意");
    pass(0.5);
    EXPECT_TRUE(shown("还没有人申请"));
    EXPECT_FALSE(shown("datingRP_go"));
}

// The request that refuses an applicant expels him once he is a member, so nobody may be accepted
// and refused.
TEST_F(GuildOffice, DecidesOnEachApplicantOnceHoweverSlowTheLineIs)
{
    openApplicants();
    server->latency = 3;
    tap(std::to_string(PeopleServer::Archer) + "/Pass");
    pass(1);
    // The Archer's acceptance is still on its way when the Dancer is refused. At 3.5 seconds both
    // must be missing from the list, whatever the server's list says.
    tap(std::to_string(PeopleServer::Dancer) + "/Refuse");
    pass(2.5);  // a list arrives that still has the dancer
    EXPECT_EQ(names(), (Lines{"苏晚晴", "小荷"}));
    // Refusing all must leave out the Archer, though the page may not yet have heard that he is a
    // member. The 7 seconds cover the latency of 3 there and back.
    tap("全部拒绝");
    pass(7);
    EXPECT_TRUE(isMember(PeopleServer::Archer));
    EXPECT_TRUE(ownGuild().applicants.empty());
}

TEST_F(GuildOffice, LetsOthersLookButNotDecide)
{
    guilds().setTitle(ownGuild(), hero().roleID, Membership::Elder);
    openApplicants();
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    requests();
    for (const char* button :
         {"unionreqlistpanel/Pass", "unionreqlistpanel/Refuse", "一键同意", "全部拒绝", "申请设置"})
        tap(button);
    frames();
    // Each of the five buttons must give its own notice, and none may send a request or open the
    // settings.
    EXPECT_EQ(texts(notices), Lines(5, "你没有这个权限"));
    EXPECT_EQ(requests(Id::cReqChangeGuildMemberTitle).size(), 0);
    EXPECT_FALSE(shown("unionreqsetting"));

    guilds().dismiss(ownGuild(), hero().roleID);
    frames();
    EXPECT_FALSE(shown("unionreqlistpanel"));
}

TEST_F(GuildOffice, RulesForJoiningStayWhereNothingIsTyped)
{
    struct {
        uint32_t isTicked;
        int32_t level;
        int64_t power;
        const char *typedLevel, *typedPower;
        std::tuple<Text, uint32_t, int32_t, int32_t> sent;
    } const cases[] = {
        {1, 120, 50000, "", "", {ownGuild().name, 1, 120, 50000}},
        {0, 120, 50000, "12345", "1234567890", {ownGuild().name, 0, 1234, 123456789}},
        {1, 0, 5'000'000'000, "x", "", {ownGuild().name, 1, 0, 2147483647}},
    };
    for (const auto& one : cases) {
        hero().mGuildSet = one.isTicked;
        hero().mGuildLimitLevel = one.level;
        hero().mGuildLimitPower = one.power;
        openPanel("unionreqsetting");
        pass(0.5);
        EXPECT_EQ(read("mLevel"), std::to_string(one.level));
        if (*one.typedLevel)
            type("mLevel", one.typedLevel);
        if (*one.typedPower)
            type("mPower", one.typedPower);
        silenceServer();
        tap("unionreqsetting/Sure");
        frames();
        const auto sent = requests(Id::cReqChangeGuildSet);
        ASSERT_EQ(sent.size(), 1);
        EXPECT_EQ((sent[0].as<Text, uint32_t, int32_t, int32_t>()), one.sent);
        EXPECT_FALSE(shown("unionreqsetting"));
    }
}

TEST_F(GuildOffice, TheLogTellsWhatHappenedAndItsThingsHaveTips)
{
    constexpr int32_t deposited = 18, appointed = 4, founded = 1, unknown = 12, pill = 4001;
    // Noon UTC on 2023-11-14, so the expected date is the same in time zones from UTC-12 to
    // UTC+11.
    constexpr int32_t aDay = 1'699'963'200;
    silenceServer();
    openPanel("unionevent", int32_t(UnionEventData::UnionInfoLogClick));
    const Text none;
    // After the number of entries each one takes six values: kind, time, two names and two
    // numbers. The kind decides how the numbers are read: for a deposit they are count and item,
    // for an appointment the first is the title.
    reply(Id::cNotifyGuildEventLog, 5,                                                 //
          deposited, aDay, Text("【1服】云游"), none, 5, pill,                         //
          appointed, aDay, Text("云游"), Text("小荷"), int32_t(Membership::Elder), 0,  //
          deposited, aDay, Text("云游"), none, 5, 999'999,                             //
          unknown, aDay, Text("云游"), none, 5, 0,                                     //
          founded, aDay, Text("云游"), none, 0, 0);

    const auto lines = [] { return readFromTheTop("unionevent/2_Event"); };
    const Text pills = "云游存入仓库[" + JsonDB::Get_itemdefDB(pill)->_name + "x5]";
    // The unknown item and the unknown kind give empty lines but keep their places, so the
    // founding stays fifth. The mark 【1服】 is dropped from the name.
    Lines all{pills, "云游将小荷任命为长老", "", "", "云游创建了帮会"};
    all.resize(10);
    EXPECT_EQ(lines(), all);
    EXPECT_EQ(read("unionevent/1_Time"), "2023-11-14");

    // With the box ticked the log is down to deposits; the one with the unknown item adds no text.
    tap("unionevent/Box");
    frames();
    Lines ofDepot{pills};
    ofDepot.resize(10);
    EXPECT_EQ(lines(), ofDepot);

    const ValueList tips = hear("MatItemTip_Show_Tip");
    for (const char* link : {"云游", "4001"}) {
        const auto label = shown("unionevent/2_Event")->component<Label>();
        // A tap must hit the link itself and not just the label, so the touch is fed at the link's
        // own place. Both links are touched, but the name must not bring up an item's tip.
        const auto at = sandbox::Finger::linkIn(label, link);
        ASSERT_TRUE(at);
        Input::feed(Touch{0, Phase::Began, *at});
        frames(1);
        Input::feed(Touch{0, Phase::Ended, *at});
        frames(1);
    }
    ASSERT_EQ(tips.size(), 1);
    EXPECT_EQ(tips[0].to<ValueMap>().at("typeid").to<int32_t>(), pill);
}

}
