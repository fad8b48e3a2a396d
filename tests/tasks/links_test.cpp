/*
 * Feeds link texts to the task parser and checks what comes of them: the function opened, the talk
 * or request sent, the place walked to. Most tests run a link through ParseLinkText directly.
 * Others enter through GotoTheTarget, which holds a link back while the hero is busy with its
 * target, or through runPlayersLink, which sifts links and hands the accepted ones to
 * GotoTheTarget. A method swapped by replace() records its calls in made instead of acting, so a
 * test sees how far a link got. Effects that take time need frames() or pass() before they are
 * read.
 */
#include "actors/hero/player3d_main.h"
#include "engine/script/lua.h"
#include "messages/ServerOperBackClientSpace.h"
#include "tests/tasks/tasked.h"

namespace {

struct Links : Tasked {};

TEST_F(Links, OpenTheirFunctions)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    for (const auto& [link, function] :
         std::initializer_list<std::pair<Text, Text>>{{"event:local_mount_panel", "1038"},
                                                      {"event:local_openui_wing_5", "1037"},
                                                      {"event:local_1042_panel_3", "1042 3"},
                                                      {"event:local_congzi", "1108 2"},
                                                      {"event:local_depotin", "1042"},
                                                      {"event:join_grabflag", "1019"},
                                                      {"event:liveauto_open_SJBOSS", "1103"},
                                                      {"event:shenqi_x", "1097"}}) {
        // Emptied for each link, so that a size of 1 below means that this link opened one
        // function.
        opened->made.clear();
        tasks().ParseLinkText(link);
        // Must be an ASSERT, since made[0] is read next.
        ASSERT_EQ(opened->made.size(), 1u) << link;
        // A call is recorded as its arguments in one text, and only its beginning is compared:
        // "1038" leaves later arguments open, while "1042 3" fixes the second one too.
        EXPECT_TRUE(opened->made[0].starts_with(function)) << link << ": " << opened->made[0];
    }
}

TEST_F(Links, ThatAreMalformedDoNothing)
{
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    for (const char* link :
         {"", "0", "event:", "event:talk", "event:lua_bag", "event:fly_town_1", "event:shenqi",
          "event:local_mount_window", "event:local_GPS_village_1", "event:req_taskRunBusiness_7",
          "event:redpacket_x", "event:local_goodsTips_x", "event:local_taskp2pos_m_1_2_t"})
        tasks().ParseLinkText(link);
    // Longer than the half second that a flight waits, so that a flight begun by
    // "event:fly_town_1" would show up in the requests below.
    pass(0.6);
    EXPECT_TRUE(opened->made.empty());
    EXPECT_EQ(sent(), Lines());
    EXPECT_EQ(talks(), Lines());
    EXPECT_TRUE(requests(Id::cReqFly).empty());
}

TEST_F(Links, TalkToThePresentNpc)
{
    // The links name no npc. The number set here must come back as the first word of each talk.
    tasks().mCurNpcID = 41;
    const ValueList closed = hear(LocalMsgType::QUITDIALOGPANEL);
    for (const char* link : {"event:talk_buy_3001", "event:answer_yes", "event:talk_gmtm"})
        tasks().ParseLinkText(link);
    frames();
    // Parts that a link lacks are sent as 0: "talk_buy_3001" gives "buy 3001 0", "answer_yes"
    // gives "yes 0 0". Three links make four talks; the 100 in the last one stands in none of
    // them.
    EXPECT_EQ(talks(), (Lines{"41 buy 3001 0", "41 yes 0 0", "41 gmtm 0 0", "41 100 0 0"}));
    EXPECT_EQ(closed.size(), 2);
}

// A script that replaces a kind of link gets the link's parts as a list. It may pass on this list,
// or a table of its own.
TEST_F(Links, AreListsOfTheirPartsForScripts)
{
    const auto lua = make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    // Receives the globals of the script, which is how the test can read `seen` afterwards.
    const auto names = lua->newTable();
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    // Each local is declared before its patch, so that the new function can call the old one
    // through it. The old Link_join runs twice: with the received list, whose second part is now
    // 'grabflag', and with a table made in Lua. The named key `label` must not disturb the reading
    // of the list.
    lua->run(R"(
        local Tasks = client.XmlDataParse
        local join, talk, name
        join = patch(Tasks, 'Link_join', function(tasks, parts)
            seen = #parts .. table.concat({parts[1], parts[2], parts[3]}, '/')
            parts[2], parts.label = 'grabflag', 'the flags'
            join(tasks, parts)
            join(tasks, {'join', 'peakedness'})
            tasks:LocalActionParse(parts, false)
        end)
        talk = patch(Tasks, 'Link_playertalk', function(tasks, parts) talk(tasks, parts) end)
        name = patch(Tasks, 'Link_local_name', function(tasks)
            name(tasks, {'local', 'name', 'Ann'})
        end)
    )",
             "test", names);
    tasks().ParseLinkText("event:join_group_5");
    // Taken before the script changes the list: three parts, without the "event:" in front.
    EXPECT_EQ(names->get("seen").to<Text>(), "3join/group/5");
    // 1019 comes from the changed list and 1020 from the script's own table. There is no third
    // entry, so passing the list to LocalActionParse opens nothing.
    EXPECT_THAT(opened->made,
                testing::ElementsAre(testing::StartsWith("1019"), testing::StartsWith("1020")));

    // The 7 isn't among the parts that the script passes on, yet it must arrive as the first field
    // of the request.
    tasks().ParseLinkText("event:playertalk_yes", "", false, 7);
    const ValueList shown = hear(LocalMsgType::CHAT_SHOW_NAME);
    tasks().ParseLinkText("event:local_name_Bob");
    frames();
    const auto told = requests(Id::cReqPlayerTalk);
    ASSERT_EQ(told.size(), 1);
    EXPECT_EQ((told[0].as<int32_t, Text>()), std::tuple(7, Text("yes")));
    EXPECT_EQ(texts(shown), Lines{"Ann"});
    // The patches sit on the class, so they are taken off while the functions they call still
    // exist.
    lua->run(R"(
        for _, link in ipairs {'Link_join', 'Link_playertalk', 'Link_local_name'} do
            unpatch(client.XmlDataParse, link)
        end
    )",
             "test", names);
}

TEST_F(Links, FlyAfterHalfASecond)
{
    tasks().ParseLinkText("event:fly_field_11_22_x_guard_7");
    // Checked on both sides of the half second: nothing is sent after 0.3 s, one flight after 0.7
    // s.
    pass(0.3);
    EXPECT_TRUE(requests(Id::cReqFly).empty());
    pass(0.4);
    const auto flights = requests(Id::cReqFly);
    ASSERT_EQ(flights.size(), 1u);
    EXPECT_EQ((flights[0].as<Text, int32_t, int32_t, int32_t, Text, int32_t>()),
              std::tuple(Text("field"), 11, 22, 1, Text("guard"), 7));
    // The flight must leave no type behind for the next one.
    EXPECT_EQ(tasks().mFlyType, 0);
}

TEST_F(Links, OfOtherPlayersNeverActInTheReadersName)
{
    // Recording GotoTheTarget shows which links pass the sifting without running them.
    const Ref<Calls> run = replace("XmlDataParse", "GotoTheTarget");
    // The first word alone doesn't decide: join_slavemine is refused here but join_group_5 passes
    // below, and local_goto is refused but local_GPS passes. A kind that nobody knows is refused
    // as well.
    for (const char* link :
         {"event:lua_shop_101_9", "event:click_a", "event:clienttalk_a", "event:talk_a",
          "event:answer_a", "event:playertalk_a", "event:itemtalk_a", "event:fly_field_1_2",
          "event:urllink_http//a.b", "event:req_goto_1", "event:local_shop",
          "event:local_useitem_4001", "event:local_zysx_panel", "event:local_goto_field_1_2_3",
          "event:autovip_goto_field_1_2_3", "event:join_slavemine", "event:nokind_1"})
        tasks().runPlayersLink(link);
    EXPECT_EQ(run->made, Lines());

    const Lines harmless{"event:local_goodsTips_4001", "event:local_GPS_field_1_2",
                         "event:local_name_阿青",      "event:redpacket_3",
                         "event:join_group_5",         "event:req_taskRunBusiness_7_500102"};
    for (const Text& link : harmless)
        tasks().runPlayersLink(link);
    // Accepted links arrive unchanged and in order.
    EXPECT_EQ(run->made, harmless);
}

TEST_F(Links, OfOtherPlayersCarryNoSecondLinkAndNoPlaceBeyondTheMap)
{
    const ValueList offers = hear(LocalMsgType::BUYVIPPANEL);
    // The name itself contains a link. If that one were run, the offer would be heard.
    tasks().runPlayersLink("event:local_name_event:autovippop_goto");
    frames();
    EXPECT_EQ(offers.size(), 0);

    // Numbers at the limits of int32_t, an unknown map, and a cell outside a known one.
    // GotoTheTarget is real here, so the links do run.
    for (const char* place : {"village_2147483647_-2147483648", "nowhere_1_1", "field_-1_99999"}) {
        tasks().runPlayersLink(Text("event:local_GPS_") + place);
        // This is the answer on which he sets out for a place. It is given by hand each time, so
        // that a bad place has its chance to move him.
        replyToWindow(998, 4, make<ServerOperBackClientSpace::ServerOperBack>());
        pass(0.5);
        EXPECT_EQ(world::mapId(), "village");
    }
}

TEST_F(Links, ToAnItemOpenAlsoWhileHeFightsAMonsterOfItsNumber)
{
    const Ref<Calls> runs = replace("XmlDataParse", "ParseLinkText");
    const auto foe = DisplayMap::mTarget->node()->add<DisplayPixesObject>();
    // The same number as the last part of the first link and as the item in the second.
    foe->mUniqueID = "4001";
    DisplayMap::mTarget->setAttackTarget(foe);
    DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
    // Ends in 4001, the number of the monster he is fighting, so the link isn't run.
    tasks().GotoTheTarget("event:local_goto_village_31_30_4001");
    EXPECT_EQ(runs->made, Lines()) << "he is busy with it";
    // Here 4001 is an item, so the fight must not hold the link back.
    tasks().GotoTheTarget("event:local_goodsTips_4001_7");
    EXPECT_EQ(runs->made.size(), 1);
}

TEST_F(Links, OfATaskPickTheirPlaceByItsSecondParameter)
{
    // The 2 given as outcome picks the second pair of the link below: of 1_2, 33_34 and 5_6 he
    // goes to 33, 34.
    tell(150, 1, {.outcome = 2});
    tasks().StartToGetTask(
        "[url=event:talk_x]a[/url][url=event:local_taskp2pos_village_1_2_33_34_5_6_t]b[/url]", 150);
    EXPECT_EQ(std::pair(DisplayMap::mLastFindMapX, DisplayMap::mLastFindMapY), std::pair(33, 34));
    EXPECT_EQ(DisplayMap::mIsDoingTaskID, 150);
    frames();
    EXPECT_EQ(talks(), Lines()) << "only the last link runs";
}

TEST_F(Links, ToAPlaceAskTheServerUnlessItsMapIsClosed)
{
    tasks().ParseLinkText("event:local_GPS_sc2_10_20");
    tasks().ParseLinkText("event:local_GPS_village_35_31");
    frames();
    // One request for two links: the one to sc2 sends nothing.
    EXPECT_EQ(sent(), Lines{"ClientOperThroughServer 400 village#35#31"});
    replyToWindow(998, 4, make<ServerOperBackClientSpace::ServerOperBack>());
    EXPECT_EQ(std::pair(DisplayMap::mLastFindMapX, DisplayMap::mLastFindMapY), std::pair(35, 31));
}

}
