/*
 * Tests what the hero gains while he rests: the meditation display, standing up on a change of
 * map, and the page with the gains of his absence. Where the server is silenced, the fixtures
 * inject its reports and the tests check labels and requests; Seated keeps it running, because
 * there the server decides. The last test calls the parser of the absence text directly, without a
 * client.
 */
#include "activities/offline/offline_content.h"
#include "activities/offline/offline_data.h"
#include "actors/sitting/sitting.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "messages/OnLineMeditation.h"
#include "sandbox/actors/sitting/meditation_server.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "world/map/display_map.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Meditation : Playing {
    Meditation()
    {
        silenceServer();
        requests();
    }
    // What isn't given is left unset in the message, which the client must tell apart from a given
    // 0.
    void report(int32_t all, std::optional<int32_t> rate = {}, std::optional<int32_t> vip = {})
    {
        const auto gains = make<OnLineMeditation::S_C_ResMeditationExpInfo>();
        gains->nAllExp = all;
        if (rate)
            gains->nBaseExp = *rate;
        if (vip)
            gains->nVipScale = *vip;
        replyToWindow(98, 2, gains);
    }
    void tellStatus(uint32_t player, int32_t status)
    {
        reply(Id::S_C_OnLineMeditationStatusChange, int32_t(player), status);
    }
};

struct Seated : Playing {
    // The server isn't silenced here, so the tap really seats him in its state, which sits()
    // reads.
    Seated() { tap("sit_btn"); }
    bool sits() { return session().role->state<sandbox::MeditationServer::Sitting>().has_value(); }
};

struct Absence : Playing {
    Absence()
    {
        silenceServer();
        SystemOpenUtil::OpenPanel(1118);
        frames();
        // Drops what opening the page sent, so that later only claims are found.
        requests();
    }
    void tell(const Text& content, int32_t talk = 1) const
    {
        reply(Id::cResNPCTalkWindow, 0, 41, talk, content);
    }
};

}

TEST_F(Meditation, TheButtonSeatsTheHeroAndLetsHimStandUpAlsoBeforeAReport)
{
    tap("sit_btn");
    EXPECT_TRUE(DisplayMap::mIsSitting);
    EXPECT_FALSE(shown("sittingMsg_go"));
    EXPECT_EQ(requests("onLineMeditation", 100).size(), 1);
    // No report has come yet, and still the button must let him stand up.
    tap("sit_btn");
    EXPECT_FALSE(DisplayMap::mIsSitting);
    EXPECT_EQ(requests("onLineMeditation", 200).size(), 1);
}

TEST_F(Meditation, AReportChangesOnlyWhatItTells)
{
    // 9999999 is written out in full, while 123456789 is cut to units of ten thousand, 12345万,
    // without rounding. The rate is shortened sooner: 100000 becomes 10万.
    report(9999999, 100000, 15);
    EXPECT_EQ(read("sittingExp_lbl"), "9999999");
    EXPECT_EQ(read("sittingRate_lbl"), "10万/分钟");
    EXPECT_EQ(read("sittingVipAdd_lbl"), "+15%");
    report(123456789);
    EXPECT_EQ(read("sittingExp_lbl"), "12345万");
    EXPECT_EQ(read("sittingVipAdd_lbl"), "+15%");
    // A given 0 replaces the 15, whereas the missing value before it left the 15 in place.
    report(1, 1, 0);
    EXPECT_EQ(read("sittingVipAdd_lbl"), "+0%");
}

TEST_F(Meditation, OnlyTheHerosOwnStatusEndsIt)
{
    // A report alone seats him on the client. Of the three status messages that follow, only the
    // last is both his own and 0.
    report(5);
    tellStatus(session().role->object(), 1);
    tellStatus(777, 0);
    EXPECT_TRUE(DisplayMap::mIsSitting);
    EXPECT_TRUE(shown("sittingMsg_go"));
    tellStatus(session().role->object(), 0);
    EXPECT_FALSE(DisplayMap::mIsSitting);
    EXPECT_FALSE(shown("sittingMsg_go"));
}

TEST_F(Meditation, WhereTheMapForbidsItOnlyAPressIsRefused)
{
    empty(JsonDB::plugin_posDBDict);
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // Called without a press, the refusal stays silent; the button tells him why nothing happens.
    // Neither sends a request.
    SittingData::GoSitting(false);
    EXPECT_THAT(notices, IsEmpty());
    tap("sit_btn");
    EXPECT_EQ(notices.size(), 1);
    EXPECT_FALSE(DisplayMap::mIsSitting);
    EXPECT_THAT(requests("onLineMeditation", 100), IsEmpty());
    replyToWindow(98, 1);
    EXPECT_EQ(requests("onLineMeditation", 100).size(), 1) << "the server may seat him anywhere";
}

TEST_F(Seated, StandsUpAlsoOnTheSameCellOfAnotherMap)
{
    pass(1);
    ASSERT_TRUE(sits());
    const sandbox::Role& role = *session().role;
    // He arrives at the same x and y, so a check of the cell alone would see no movement and leave
    // him seated.
    part<sandbox::MapServer>().travel(session(), "ghcj", role.x, role.y);
    frames();
    EXPECT_FALSE(sits());
}

TEST_F(Absence, IsToldWithItsDeadline)
{
    // The seconds of absence are rounded down: 35999 is one short of ten hours and shows 09 and
    // 59, and 59 seconds show as 00 and 00.
    for (const auto& [seconds, hours, minutes] :
         {std::tuple(35999, "09", "59"), {36000, "10", "00"}, {59, "00", "00"}}) {
        tell(std::to_string(seconds) + "#2;50#200;1200,0,150,200,0#2400,00,20,300,1;D?");
        EXPECT_EQ(read("LabelHour"), hours);
        EXPECT_EQ(read("LabelMinute"), minutes);
    }
    EXPECT_EQ(read("single/LabelExp"), "1200");
    // A bare "0" hides the diamonds, while "00" is shown as it came: the amounts are handled as
    // text.
    EXPECT_FALSE(shown("single/LabelYuanBao"));
    EXPECT_EQ(read("twice/LabelYuanBao"), "00钻石");
    // The 2 after the first '#' is the deadline in seconds. It runs 02, 01 and then disappears; a
    // count-down per content would run three times as fast.
    EXPECT_EQ(read("Label_Second"), "02") << "three contents are one count-down";
    pass(1);
    EXPECT_EQ(read("Label_Second"), "01");
    pass(1);
    EXPECT_FALSE(shown("objDeadLine"));
}

TEST_F(Absence, ItsBarsGrowToWhereTheHeroWillStand)
{
    // The hero stands at 50 of 200, so his bar is 0.25. The single gain ends at 150 of 200 on the
    // same level, 0.75. The double one gains a level: its second bar is full and the third shows
    // 60 of 300, 0.2.
    tell("60#0;50#200;1,0,150,200,0#2,0,60,300,1;D");
    const auto page = shown<OfflineData>();
    EXPECT_LT(page->single->SliderExp2->fillAmount(), 0.5);
    frames(60);
    EXPECT_FLOAT_EQ(page->single->SliderExp->fillAmount(), 0.25);
    EXPECT_FLOAT_EQ(page->single->SliderExp2->fillAmount(), 0.75);
    EXPECT_FLOAT_EQ(page->single->SliderExp3->fillAmount(), 0);
    EXPECT_FLOAT_EQ(page->twice->SliderExp2->fillAmount(), 1);
    EXPECT_FLOAT_EQ(page->twice->SliderExp3->fillAmount(), 0.2);
}

TEST_F(Absence, IsClaimedOnceUntilTheAnswer)
{
    // Other requests share this id; a claim is known by its third text having a single character.
    const auto claims = [this] {
        Lines ways;
        for (const auto& request : requests(Id::cReqIconTalk))
            if (const Text way = std::get<2>(request.as<Text, Text, Text>()); way.size() == 1)
                ways.push_back(way);
        return ways;
    };
    tell("60#0;50#200;1,0,150,200,0#2,0,60,300,1;D");
    tap("twice/button");
    tap("twice/button");
    tap("single/button");
    EXPECT_THAT(claims(), ElementsAre("2"));
    // The answer, with empty content, sets the gains to 0 and ends the wait that blocked the
    // second and third tap.
    tell("", 4);
    EXPECT_EQ(read("twice/LabelExp"), "0");
    tap("single/button");
    EXPECT_THAT(claims(), ElementsAre("1")) << "the server decides also about a grey button";
}

TEST(OfflineContents, KeepTheirPlacesAndAreRefusedWhenTheyAreShort)
{
    // Empty fields keep their place: the single gain has no experience but still 3 levels, and the
    // double one reaches 1 of 4, 0.25. The refused texts lack whole parts, the gain after '#', or
    // one of the five fields in a gain.
    const auto content = OfflineContent::parse("5#6;1#2;,0,1,2,3#7,,1,4,0;E");
    ASSERT_TRUE(content);
    EXPECT_EQ(content->single.experience, "");
    EXPECT_EQ(content->single.levels, 3);
    EXPECT_EQ(content->twice.target, 0.25f);
    for (const char* told : {"", "5", "5#6;1#2;1,0,1,2,3;E", "5#6;1#2;1,0,1,2#7,0,1,4,0;E"})
        EXPECT_FALSE(OfflineContent::parse(told)) << told;
}
