/*
 * Checks the map corner of the main screen: place name, line list, dungeon clock, leave button,
 * help call and first-recharge offer. Input comes from travel, server replies and local messages,
 * or straight from handlers of the logic object. Results are read back from labels, node positions
 * and requests sent. Much of the corner works with delays, so the amount of time passed between
 * two steps is part of what is tested.
 */
#include "actors/events/game_msg_receive.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/line_item_data.h"
#include "main_screen/mini_map/little_map_animation.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "messages/JingYanFuBen.h"
#include "messages/Misc.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tables/DeadHelpSysDB.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/on_the_map.h"
#include "world/map/current_map.h"

namespace {

struct LittleMap : OnTheMap {
    explicit LittleMap(Player player = Veteran) : OnTheMap(player) {}

    // Does what the corner does on a new map, without the journey.
    void reenter() const
    {
        // Hands the handler the map the hero already stands on, so a test can repeat an entry as
        // often as it likes. The frames let work that the handler puts off come through.
        logic->Process_MAP_ENTER(world::map());
        frames();
    }
    // Parts of the corner are put away by moving them far off, which leaves their active flag
    // alone. The distance from the parent's origin therefore decides, whatever the direction.
    static bool isParked(const Ref<Node>& part)
    {
        return length(Vec2(part->localPosition())) > 9999;
    }

    // Must stay declared before logic, whose initialiser reads it.
    const Ref<LittleMapData> corner = Global::uiMsgReceive->littleMap;
    const Ref<LogicLibrary::LittleMapLogic> logic =
        corner->GetLogic<LogicLibrary::LittleMapLogic>();
};

TEST_F(LittleMap, TellsThePlaceAndChangesTheLine)
{
    travel("village", 33, 28);
    EXPECT_EQ(read("Label_MapName"), "新手村");
    EXPECT_EQ(read("Label_Coordinate"), "33,28");

    // Four lines follow with their loads. 29 and 30, and 79 and 80, sit on either side of a change
    // of lamp, so a limit moved by one would show in the sprites below.
    reply(Id::S_C_Scene_Line_Map_Info, 4, 29, 30, 79, 80);
    tap("LineButton");
    pass(0.4);
    Lines lamps;
    for (const auto& line : corner->mLineParent->allBelow<LineItemData>())
        lamps.push_back(line->StateSprite->spriteName());
    EXPECT_EQ(lamps, (Lines{"img_lu", "img_huang", "img_huang", "img_hong"}));
    // Each row takes 33 and the frame 5 more, so four rows give 137.
    EXPECT_EQ(corner->mLineBg->height(), 4 * 33 + 5);

    // Choosing a line has to do three things: the label names it, the list goes back to its
    // resting place at x = 150, and the shield behind the list is switched off.
    tap("mLineParent/3/Row");
    EXPECT_TRUE(until([&] { return read("mCurLineData") == "3线"; }));
    EXPECT_EQ(corner->mLineParent->localPosition().x, 150);
    EXPECT_FALSE(corner->CloseBj->active());
}

// There is no expectation here: the tap on the thirtieth row is the check itself. The list is
// filled through the logic, with a load of 1 for each line.
TEST_F(LittleMap, ThirtyLinesStayOnTheScreen)
{
    travel("village", 33, 28);
    const List<int32_t> people;
    people.resize(30, 1);
    logic->ShowMapLine(people);
    tap("LineButton");
    pass(0.4);
    tap("mLineParent/30/Row");
}

TEST_F(LittleMap, LeavesNoShieldOfAnOpenListOverTheNextMap)
{
    tap("LineButton");
    frames();
    ASSERT_TRUE(corner->CloseBj->active());
    // No frame passes before the next check, so the handler itself must take the shield away.
    logic->Process_MAP_ENTER(world::map());
    EXPECT_FALSE(corner->CloseBj->active());
}

TEST_F(LittleMap, OffersTheWayOutOfADungeonInThePlaceOfTheIcons)
{
    const Ref<Node> icons = corner->iconsManagerData->mObjParent_tf;
    EXPECT_TRUE(isParked(corner->leaveBtn_tf));
    travel("cave", 10, 10);
    EXPECT_TRUE(isParked(icons) && isParked(corner->bigEvents_tf));
    EXPECT_FALSE(logic->GetShowRightTop());

    // The switch swaps the two sides: the icons return and the leave button is parked. Sending
    // false afterwards undoes this, or the button could not be tapped below.
    MsgDispatch::SendMsg(LocalMsgType::SWITCH_RIGHT_DOWN, true, true);
    EXPECT_TRUE(!isParked(icons) && isParked(corner->leaveBtn_tf) && logic->GetShowRightTop());
    MsgDispatch::SendMsg(LocalMsgType::SWITCH_RIGHT_DOWN, false, true);

    silenceServer();
    pass(1);
    tap("mLeaveButton");
    frames();
    // The first tap only asks. The request to fly may leave after the confirmation, and then once.
    EXPECT_TRUE(requests(Id::cReqFly).empty());
    tap("确定");
    frames();
    const auto flights = requests(Id::cReqFly);
    ASSERT_EQ(flights.size(), 1);
    EXPECT_EQ((flights[0].as<Text, int32_t, int32_t, int32_t, Text, int32_t>()),
              std::tuple("any", 0, 0, 1, "", 10));
}

// No switch message is sent here, so the journey out of the cave must unfold the icons by itself.
TEST_F(LittleMap, UnfoldsTheIconsAfterADungeon)
{
    travel("cave", 10, 10);
    travel("village", 33, 28);
    EXPECT_TRUE(logic->GetShowRightTop());
}

TEST_F(LittleMap, CountsADungeonsTimeDown)
{
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Below an hour the hours are dropped, so
    // 3599 gives two groups instead of three.
    for (const auto& [seconds, text] :
         {std::pair(3725, "01:02:05"), {36000, "10:00:00"}, {3599, "59:59"}}) {
        reply(Id::cNotifyFBCountDown, 0, seconds, Text());
        EXPECT_EQ(read("fubenTime"), text);
    }
    // Takes the place of the method and notes its calls, so the end of the clock can be counted.
    const auto ends = replace("LogicLibrary.LittleMapLogic", "CountDownEnd");
    reply(Id::cNotifyFBCountDown, 0, 3, Text());
    EXPECT_EQ(read("fubenTime"), "00:03");
    pass(0.6);
    EXPECT_FALSE(shown("fubenTime")) << "it blinks";
    // 4.6 seconds have now passed on a clock of 3, which leaves time for a second call if the
    // clock did not stop after the first.
    pass(4);
    EXPECT_FALSE(corner->mLeaveButton->active());
    EXPECT_EQ(ends->made.size(), 1);

    // This number of seconds is no time to count: a fixed text stands in place of the clock.
    reply(Id::cNotifyFBCountDown, 0, 999999999, Text());
    EXPECT_EQ(read("fubenTime"), "全天开放");

    DisplayMap::mServerCrossId = "99";  // the hero is on his own server
    reply(Id::cNotifyFBCountDown, 0, 0, Text());
    EXPECT_TRUE(corner->mLeaveButton->active()) << "it needs no clock";

    // A new notice must stop the running clock. If the old one went on, it would overwrite the
    // fixed text within the second that passes here.
    reply(Id::cNotifyFBCountDown, 0, 3600, Text());
    reply(Id::cNotifyFBCountDown, 0, 999999999, Text());
    pass(1);
    EXPECT_EQ(read("fubenTime"), "全天开放");
    reply(Id::cNotifyFBCountDown, 0, 3600, Text());
    reply(Id::cNotifyFBCountDown, 0, 0, Text());
    EXPECT_FALSE(shown("fubenTime"));

    reply(Id::cNotifyFBCountDown, 0, 3600, Text());
    EXPECT_TRUE(shown("fubenTime"));
    travel("field", 20, 30);
    EXPECT_FALSE(shown("fubenTime")) << "it ends with its dungeon";

    // A leave notice followed by an entry into the same map counts as a change of floor, in
    // contrast to the journey to the field above, which ends the clock.
    travel("cave", 10, 10);
    reply(Id::cNotifyFBCountDown, 0, 3600, Text());
    MsgDispatch::SendMsg(Id::cNotifyMapLeave, {}, true);
    reenter();
    EXPECT_TRUE(shown("fubenTime")) << "it goes on on the next floor";
}

// Each waiting code is followed by two entries. The first has to use it up, so the second finds
// nothing to do, and the totals after the loop stay at one panel and one task click.
TEST_F(LittleMap, RunsOnceWhatWaitedForTheNextMap)
{
    int32_t& code = Global::uiMsgReceive->mServerCrossRequestEventID;
    const auto opened = replace("SystemOpenUtil", "OpenPanel");
    silenceServer();
    for (const int32_t waiting : {1104, 10'000'123, 3001, 1009}) {
        code = waiting;
        reenter();
        reenter();
    }
    ASSERT_EQ(opened->made.size(), 1);
    EXPECT_EQ(opened->arguments[0], Value(10001));
    // A code above ten million carries a task: 10,000,123 less 10,000,000 leaves task 123.
    const auto clicks = requests(Id::cReqTaskClick);
    ASSERT_EQ(clicks.size(), 1);
    EXPECT_EQ(clicks[0].as<int32_t>(), std::tuple(123));

    // The list returned by hear goes on filling, so it is set up before the entries. The boss is
    // announced with a delay, hence the 2.2 seconds, and once in spite of two entries.
    const ValueList bosses = hear("SecretBossLeftPanelItemData_Fly");
    Global::mGameMsgReceive->flyBossId = 77;
    reenter();
    reenter();
    pass(2.2);
    EXPECT_EQ(taken<int32_t>(bosses), std::vector{77});
}

TEST_F(LittleMap, OpensThePanelOfAGroupOfMapsFromTheSecondExitOn)
{
    const auto opened = replace("SystemOpenUtil", "OpenPanel");
    // Has to be a reference: the loop changes the prefix in the table's own row between entries.
    mapinfoDB& left = row(JsonDB::mapinfoDBDict, "tower1");
    left._open_panel = 1020;
    left._first_open = 1;
    world::map()->mLastMap_ID = "tower1";
    // The second value is the number of calls so far, not per round. With the prefix "vill"
    // nothing opens, the first entry with "tower" opens nothing either, and the second one opens
    // the panel.
    for (const auto& [prefix, times] : {std::pair("vill", 0), {"tower", 0}, {"tower", 1}}) {
        left._prefix = prefix;
        reenter();
        EXPECT_EQ(opened->made.size(), times) << prefix;
    }
}

TEST_F(LittleMap, SellsBlessingsInTheExperienceDungeon)
{
    // The template shows its bare arguments, which makes their order visible: from the info 0, 2,
    // 10, 30, 500 the tip takes the fifth value, then the third and the fourth.
    tip("TIP_BLESSING_MONEY", "{0},{1},{2}");
    silenceServer();
    // Renames the current map in place of a journey. The row must be ready before the entry that
    // follows.
    world::map()->mMap_ID = "ajytz2";
    row(JsonDB::mapinfoDBDict, "ajytz2")._show_leave = 1;
    reenter();
    // Empties the record of what was sent, so that the later check sees just the two messages of
    // this dialog.
    sent();
    tap("mZhuFuButton");
    const auto state = make<JingYanFuBen::Blessinfo>();
    state->info = {0, 2, 10, 30, 500};
    replyToWindow(29, 2, state);
    pass(0.5);
    EXPECT_TRUE(shown("500,10,30"));
    tap("鼓舞");  // the server refuses the blessing
    frames();
    EXPECT_EQ(sent(), (Lines{"jyfb 200 ", "jyfb 600 "}));
    // The state arriving after a reopening is the same message as the one that confirms a
    // blessing. After a refusal it must not play the effect; after a fresh tap it must.
    tap("mZhuFuButton");
    replyToWindow(29, 2, state);
    pass(0.5);
    EXPECT_FALSE(shown("guwu_effect"));
    tap("鼓舞");
    replyToWindow(29, 2, state);
    EXPECT_TRUE(until([] { return bool(shown("guwu_effect")); }, 1));
}

TEST_F(LittleMap, LocksTheCallForHelpForFifteenSeconds)
{
    // The names between the bars are compared whole: "villages" does not count as "village".
    for (const auto& [maps, isShown] : {std::pair("a|villages", false), {"a|village|c", true}}) {
        row(JsonDB::DeadHelpSysDBDict, 1)._can_help_map = maps;
        corner->RefreshNeedHelpButton();
        EXPECT_EQ(corner->mNeedHelp->active(), isShown);
    }
    silenceServer();
    corner->NeedHelpButtonCountDown();
    pass(5);
    // The second call starts the lock afresh. 12.5 seconds later 2.5 of 15 are left, shown as 3;
    // counted from the first call, the lock would be over already.
    corner->NeedHelpButtonCountDown();
    pass(12.5);
    EXPECT_EQ(read("labelNeedHelpTime"), "3");
    tap("mNeedHelp");
    pass(3);
    EXPECT_TRUE(requests("DeadHelpSys", 100).empty());
    // The tap during the lock sent nothing. Of these two quick taps the first one sends and the
    // second adds no request.
    tap("mNeedHelp");
    tap("mNeedHelp");
    frames();
    EXPECT_EQ(requests("DeadHelpSys", 100).size(), 1);
}

// Starts with a beginner, because the offer depends on reaching a level.
struct FirstRecharge : LittleMap {
    FirstRecharge() : LittleMap(Beginner) {}

    static void prompt(int32_t seconds)
    {
        const auto offer = make<Misc::FirstRechargePrompt>();
        offer->nCountDown = seconds;
        MsgDispatch::SendMsg("FirstChargeTimerPanel_Tips", offer, true);
    }
};

TEST_F(FirstRecharge, IsOfferedFromItsLevelOnUntilItIsOver)
{
    setting("FirstChargePopupLevel", "1|3");
    prompt(600);
    pass(10.2);
    EXPECT_FALSE(shown("shouchong_grid/timer_lbl"));
    // The clock runs while the offer is hidden: after 10 of 600 seconds 590 are left, which is
    // 09:50.
    reachLevel(3);
    EXPECT_EQ(read("shouchong_grid/timer_lbl"), "09:50");

    // Zero seconds end the offer. Neither a changed setting nor another level may bring it back.
    prompt(0);
    setting("FirstChargePopupLevel", "2|3");
    reachLevel(4);
    EXPECT_FALSE(shown("shouchong_grid/timer_lbl"));
}

TEST_F(LittleMap, SlidesOutForAScriptOnlyAfterItHasSlidIn)
{
    const auto slides = Node::create("slides")->add<LittleMapAnimation>();
    slides->shop = Node::create("shop");
    slides->battery = Node::create("battery");
    int32_t ends = 0;
    // The wish to slide out comes 0.2 seconds into the slide in and has to wait. At 0.8 seconds
    // the shop stands at its inner place and the callback has not run; it runs once, after the
    // slide out.
    LittleMapAnimation::SendMsg(LittleMapAnimation::RightTopIdle, {});
    pass(0.2);
    LittleMapAnimation::SendMsg(LittleMapAnimation::RightOutScreen, [&] { ++ends; });
    pass(0.6);
    EXPECT_NEAR(slides->shop->localPosition().x, 6.68, 0.01);
    EXPECT_EQ(ends, 0);
    pass(0.8);
    EXPECT_NEAR(slides->battery->localPosition().x, 174.26, 0.01);
    EXPECT_EQ(ends, 1);
}

}
