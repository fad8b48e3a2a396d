/*
 * Plays automatic combat against the sandbox server and watches what the hero does: whom he
 * targets, where he walks, what he drinks and buys, and when the fight ends. A test prepares the
 * map, the foes and the settings, switches the hook on and lets game time pass. HookController is
 * shared with the game, and the mode, the place to return to and the range live in DisplayMap's
 * static fields, which the tests also set directly. The last tests run for minutes of game time,
 * longer if AUTO_COMBAT_MINUTES asks for it.
 */
#include "combat/auto_combat/hook_controller.h"
#include "core/time/answer_slot.h"
#include "engine/platform/device.h"
#include "messages/shopsystem.h"
#include "sandbox/combat/drop_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tasks/task_server.h"
#include "settings/setting3d_static.h"
#include "tables/mapinfoDB.h"
#include "tests/combat/fighting.h"
#include "tests/kit/holdings.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"

namespace {

using testing::ElementsAre;

// The inherited constructors let derived fixtures choose the hero's level. Unless a test travels,
// he starts at cell 30, 30, and the distances in the tests are reckoned from there.
struct AutoCombat : Fighting {
    using Fighting::Fighting;

    // The fight begins a moment after the tap, so the wait must outlast that delay.
    static void switchOn()
    {
        tap("objHookButton");
        pass(0.6);
    }
    // Takes the health away on the server's side and then has the client refresh its display of
    // it.
    void wound(int64_t health) const
    {
        part<sandbox::HealthServer>().hurt(session(), health, "");
        client->freshHPMP();
    }
    // Removes the whole stock of each item, however much the hero has.
    void takeAway(std::initializer_list<int32_t> items) const
    {
        for (const int32_t item : items)
            part<sandbox::BelongingsServer>().subtract(
                session(), item, session().role->state<sandbox::Belongings>().count(item));
    }
    // Steps one second as 20 frames of 0.05. Dropping the recorded requests after each second
    // keeps the record from growing, which the test of memory depends on.
    void fightOn(int seconds)
    {
        for (int second = 0; second < seconds; ++second) {
            for (int frame = 0; frame < 20; ++frame)
                App::step(0.05);
            requests();
        }
    }
    // Blocks one cell. Called for a whole column, it cuts the map in two.
    static void wall(int32_t x, int32_t y)
    {
        DisplayMap::SetBlockLogic(x, y);
        DisplayMap::mWeightData(x, y) = 1;  // without weight it would be water
    }
    // Gives 0 if the variable is unset or holds no number. The callers raise that to their own
    // minimum.
    static int minutesWished()
    {
        const char* const wish = std::getenv("AUTO_COMBAT_MINUTES");
        return wish ? std::atoi(wish) : 0;
    }
    // Takes the use requests recorded since the last call and returns the item type, the second
    // number in each.
    std::vector<int32_t> itemsUsed()
    {
        std::vector<int32_t> types;
        for (const sandbox::Request& request : requests(Id::cReqBagUseItem))
            types.push_back(std::get<1>(request.as<int32_t, int32_t>()));
        return types;
    }

    // Bound after the constructor of Fighting has run, so the controller must exist by then.
    HookController& hook = *HookController::instance;
};

TEST_F(AutoCombat, IsSwitchedByButtonEventAndServerButNotWhileHeFollows)
{
    const ValueList button = hear(LocalMsgType::CHANGE_PLAYER_HOOK_STATUS);
    switchOn();
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::hooking);
    // The hook is already on. The button hears one true and one false in all, so this repetition
    // isn't announced.
    MsgDispatch::SendMsg("hook", true, true);
    reply(Id::cNotifyAutoFight, 0);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting);
    EXPECT_THAT(taken<bool>(button), ElementsAre(true, false));

    DisplayMap::mAutoFightState = DisplayMap::fightingTarget;  // the state of a fight for a task
    DisplayMap::mHookPoint = {30, 30};
    frames();
    // Stopping the walk ends a fight for a task too, and the button hears of its start and its
    // end.
    me().StopAutoMove();
    frames();
    EXPECT_THAT(taken<bool>(button), ElementsAre(true, false));

    // While the hero follows somebody, Hook() is refused.
    DisplayMap::mFollowTargetID = 77;
    hook.Hook();
    EXPECT_FALSE(hook.mIsHooking);
}

TEST_F(AutoCombat, AStartStillToComeEndsWithItsButtonAndItsMap)
{
    hook.Hook(true);
    // Shorter than the delay of the start, so the hook is switched off while the start is still
    // pending. The second that follows would be long enough for it to show.
    pass(0.2);
    hook.Hook(false);
    pass(1);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting);

    hook.Hook(true);
    pass(0.1);
    // Leaving the map must cancel the pending start as well, with nobody touching the button.
    travel("field", 50, 30);
    pass(2);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting);
    EXPECT_FALSE(hook.mIsHooking);
}

TEST_F(AutoCombat, KillsPicksUpAndWalksBack)
{
    const int32_t gold = hero().mGold;
    const Ref<Player3D> bandit = spawn(2007, 36, 32);
    switchOn();
    ASSERT_TRUE(until([&] { return bandit->isDie; }));
    // Both must hold at the same moment: the 40 from the drop are in his purse and he is back at
    // his place.
    EXPECT_TRUE(until([&] { return hero().mGold == gold + 40 && me().isWithin(1, 30, 30); }, 7));
    EXPECT_TRUE(hook.mIsHooking);
}

TEST_F(AutoCombat, PrefersWhatTheTaskAsksForAndSparesBossesIfToldTo)
{
    constexpr int32_t bounty = 2001, bandit = 2007;
    // The boss stands 1 cell away, the wolf 5 and the bandit 9, so distance alone would never
    // choose the bandit.
    const Ref<Player3D> king = spawn(wolfKing, 31, 30), near = spawn(wolf, 35, 30),
                        sought = spawn(bandit, 39, 30);
    part<sandbox::TaskServer>().set(session(), bounty, {});
    frames();
    DisplayMap::mIsDoingTaskID = bounty;
    DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
    EXPECT_EQ(me().FindNearestTarget(), sought);
    // The task is still set, but in this mode it no longer counts and the nearest foe wins, even a
    // boss.
    DisplayMap::mAutoFightState = DisplayMap::hooking;
    EXPECT_EQ(me().FindNearestTarget(), king);
    Setting3DStatic::avoidBoss = true;
    EXPECT_EQ(me().FindNearestTarget(), near);
}

TEST_F(AutoCombat, LeavesPlayersInPeaceWhereTheyAreSafe)
{
    hero().mAttackMode = AttackMode::everybody;
    travel("village", 19, 25);
    const Ref<Player3D> other = dummy(17, 25, Ghost::GHOST_TYPE_PLAYER);
    switchOn();
    ASSERT_TRUE(until([&] { return me().AttackTarget() == other; }, 2));
    // At 17, 25 the other player was a target, but 30, 30 lies where players are safe. The hero
    // must let go of him and not choose him again.
    other->SetPositionLogic(30, 30, true);
    EXPECT_TRUE(until([] { return !me().AttackTarget(); }, 2));
    EXPECT_NE(me().FindNearestTarget(), other);

    hook.Hook(false);
    me().setAttackTarget(other);  // the player has chosen this target himself
    pass(1);
    EXPECT_EQ(me().AttackTarget(), other);
}

TEST_F(AutoCombat, StaysWhereItIsOnAMapThatSaysSoAndWaitsForACountDown)
{
    mapinfoDB& village = row(JsonDB::mapinfoDBDict, "village");
    // With this setting the hero stays where the fight led him, and the 2 below makes the fight
    // wait for a count-down.
    village._map_if_ruturn = 1;
    village._automatic_fighting = 2;
    const Ref<Player3D> target = dummy(37, 30);
    switchOn();
    me().StopAutoMove();
    hook.SetWait();
    hook.StartAutoFight();
    // Drops the skills sent before the wait, so that the check counts the next two seconds alone.
    requests();
    pass(2);
    EXPECT_THAT(skillsSent(), ElementsAre());

    hook.Hook(true);
    ASSERT_TRUE(until([&] { return me().isWithin(1, 37, 30); }, 5));
    // The foe disappears. On other maps the hero would now walk back to 30, 30, but here he must
    // still be at 37, 30 after four seconds.
    reply(Id::cNotifyMapBye, target->mParam);
    pass(4);
    EXPECT_TRUE(me().isWithin(1, 37, 30));
}

TEST_F(AutoCombat, FollowsTheRouteOfADungeon)
{
    travel("cave", 10, 10);
    ASSERT_TRUE(hook.fubenNavigate->isInFuben);
    hero().mAttackMode = 0;  // nobody is a target
    switchOn();
    // Sets the tour back to its beginning, whatever point it had already reached. The two places
    // must then be visited in this order.
    hook.fubenNavigate->navigateIndex = 0;
    hook.fubenNavigate->movingToDes = false;
    EXPECT_TRUE(until([] { return me().isWithin(3, 34, 18); }));
    EXPECT_TRUE(until([] { return me().isWithin(3, 14, 36); }));
}

TEST_F(AutoCombat, GoesOnWhereABarrierOrAWallKeepsHimFromHisFoe)
{
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    const auto barrier = make<InterMsg::InterMapBlockFlagPos>();
    // Closes column 32 from top to bottom, so there is no way around it between the hero and the
    // foe at x 40.
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        client->mMap->mMapStopBlockPos.set(InterMsg::InterMap::cellKey(32, y), barrier);
    dummy(40, 33);
    switchOn();
    pass(4);
    EXPECT_LT(me().mLogicPositionX, 32);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::hooking);

    client->mMap->mMapStopBlockPos.clear();
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        wall(32, y);
    pass(2);
    // Throws away the notices so far. In the next four seconds there must be one to three: the
    // player is told, but not flooded.
    taken<Text>(notices);
    pass(4);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::hooking);
    EXPECT_THAT(notices.size(), testing::AllOf(testing::Ge(1), testing::Le(3)));
    // Opens a single cell of the wall. The hook has stayed on, so the hero must find the gap by
    // himself.
    DisplayMap::mBlockData(32, 30) = false;
    EXPECT_TRUE(until([] { return me().isWithin(4, 40, 33); }, 10));
}

TEST_F(AutoCombat, StrikesWhoIsBesideHimWhereAWallKeepsHimFromAFoeOrADrop)
{
    constexpr int32_t potion = 10045;
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        wall(32, y);
    // Forgets the skills sent so far, waits for a new one and checks whom it is aimed at. Then it
    // removes the foe, so that the next case starts without him.
    const auto expectStruck = [&](const Ref<Player3D>& foe) {
        skillsSent();
        EXPECT_TRUE(until([&] { return !skillsSent().empty(); }, 5));
        EXPECT_EQ(me().AttackTarget(), foe);
        reply(Id::cNotifyMapBye, foe->mParam);
    };
    const Ref<Player3D> beyond = dummy(40, 33);
    switchOn();
    pass(1);
    // The premise of the first case: his target is out of reach when the second foe appears beside
    // him.
    ASSERT_EQ(me().AttackTarget(), beyond);
    expectStruck(dummy(29, 30));

    reply(Id::cNotifyMapBye, beyond->mParam);
    part<sandbox::DropServer>().drop(session(), {.x = 36, .y = 30}, potion, 1);
    pass(1);
    // The same for the drop behind the wall: he must be busy picking it up before the foe appears.
    ASSERT_TRUE(DisplayMap::mIsPickUpItem);
    expectStruck(dummy(29, 30));
}

TEST_F(AutoCombat, GoesToTheNearestFoeWhomAWayLeadsTo)
{
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        wall(32, y);
    // The two nearer foes, 7 and 8 cells away, are behind the wall. The one 10 cells away on his
    // own side is the right choice.
    dummy(37, 30);
    dummy(38, 30);
    const Ref<Player3D> other = dummy(20, 30);
    switchOn();
    EXPECT_TRUE(until([] { return me().isWithin(2, 20, 30); }, 9));
    EXPECT_EQ(me().AttackTarget(), other);
}

TEST_F(AutoCombat, AwaitsTheCountDownOfItsMapOnly)
{
    row(JsonDB::mapinfoDBDict, "field")._automatic_fighting = 2;
    // Puts a foe one cell away, starts the state by hand and tells whether a skill was sent within
    // three seconds. The skills from before are dropped first.
    const auto fightsAt = [&](const Text& map, int32_t x, int32_t y) {
        travel(map, x, y);
        dummy(x + 1, y);
        skillsSent();
        // This is the state of a fight for a task.
        DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
        DisplayMap::mStartFindTarget = true;
        pass(3);
        return !skillsSent().empty();
    };
    EXPECT_FALSE(fightsAt("field", 50, 30));
    // The village comes second, so a wait carried over from the field would fail here.
    EXPECT_TRUE(fightsAt("village", 30, 30));
}

TEST_F(AutoCombat, EndsWhereNoWayLeadsBackToItsPlace)
{
    switchOn();
    // The place to return to lies beyond the wall and the range is 1, so the hero is outside it
    // and can't get back. The hook must switch itself off instead of trying on.
    DisplayMap::mHookPoint = {37, 33};
    DisplayMap::mHookRange = 1;
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        wall(32, y);
    pass(1);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting);
    EXPECT_FALSE(hook.mIsHooking);
}

TEST_F(AutoCombat, ToursADungeonWithoutTheCornerThatNoWayLeadsTo)
{
    constexpr int32_t around = 18;  // a wall cuts off the first corner
    // Builds column 18 and row 18 up to the cell where they meet. Together with the edges of the
    // map they enclose the corner.
    for (int32_t cell = 0; cell <= around; ++cell) {
        wall(around, cell);
        wall(cell, around);
    }
    hero().mAttackMode = 0;  // nobody is a target
    FubenNavigate& tour = *hook.fubenNavigate;
    // The tour is switched on by hand here, on a map that isn't entered as a dungeon.
    tour.isInFuben = true;
    switchOn();
    tour.navigateIndex = 0;
    tour.movingToDes = false;
    pass(4);
    // The tour has moved on past the closed corner, and the hero is walking to the next point with
    // the hook still on.
    EXPECT_EQ(tour.navigateIndex, 2);
    EXPECT_TRUE(me().mFinding);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::hooking);
}

TEST_F(AutoCombat, DrinksWhatLevelAndMapAllowAndNotTooOften)
{
    pass(5);
    // The column _di lists the potions that the map forbids, so 10045 can't be drunk although he
    // is wounded.
    row(JsonDB::mapinfoDBDict, "village")._di = "10051|10045";
    wound(2000);
    pass(5);
    EXPECT_THAT(itemsUsed(), ElementsAre());  // the other potion needs level 50

    row(JsonDB::mapinfoDBDict, "village")._di = "null";
    ASSERT_TRUE(until([&] { return hero().mHp > 900; }, 3));
    // itemsUsed() empties the record, so the two checks count separately: one potion up to the end
    // of this wait, and one more within the following 2.6 seconds.
    pass(4.8);
    EXPECT_THAT(itemsUsed(), ElementsAre(10045));
    pass(2.6);
    EXPECT_THAT(itemsUsed(), ElementsAre(10045));
}

// At level 60 the potion 10046 is open to him, which the hero of the test above can't use yet.
struct StrongAutoCombat : AutoCombat {
    StrongAutoCombat() : AutoCombat(60) {}
};

TEST_F(StrongAutoCombat, BuysTheBestPotionThatHeCanPay)
{
    takeAway({10045, 10046});
    Setting3DStatic::autoBuy = false;
    wound(6000);
    pass(6);
    EXPECT_EQ(hook.UseHPItemID, 0);
    EXPECT_TRUE(requests("shop", 101).empty());

    // From here on the orders stay unanswered, so the test decides when the next one may go out.
    silenceServer();
    Setting3DStatic::autoBuy = true;
    // With 30 gold he can pay for 10046, with 29 he can't and must settle for 10045.
    for (const auto& [gold, offer, item] : {std::tuple(30, 302, 10046), {29, 301, 10045}}) {
        hero().mGold = gold;
        pass(6);  // no second order goes out while the first is awaited
        const auto orders = requests("shop", 101);
        ASSERT_EQ(orders.size(), 1);
        const auto order = orders[0].message<shopsystem::C2S_ReqBuyItem>();
        EXPECT_EQ(std::tuple(+order->nid, +order->nshopid, +order->nitemid, +order->nbuynum),
                  std::tuple(offer, 12, item, 1));
        AnswerSlot::releaseAll();  // allows the next order, as when the shop refuses one
    }
}

TEST_F(AutoCombat, ReadsItsStoredSettings)
{
    EXPECT_EQ(Settings::getInt("Setting3DHookLogicother"), 1);
    // Four settings are switched off and the rest keep their default of 1. CloseHookUI() then has
    // to carry them into the list and into the flags of DisplayMap.
    for (const char* name : {"stone", "purple", "Soul2", "autoGodsSkill"})
        Settings::set(Text("Setting3DHookLogic") + name, 0);
    hook.CloseHookUI();
    EXPECT_THAT(hook.mHookSelectedList.view(), ElementsAre(1, 0, 1, 1, 0, 1, 1, 1, 1));
    EXPECT_TRUE(DisplayMap::mPickUpBlue && !DisplayMap::mPickUpPurple && DisplayMap::mPickUpOrange);
    EXPECT_TRUE(DisplayMap::mSoulSkill1 && !DisplayMap::mSoulSkill2 && !DisplayMap::mAutoGodsSkill);

    switchOn();
    // A setting changed during the fight must take effect without switching the hook off and on.
    Setting3DStatic::rangePoint = true;
    hook.GetSettingData();
    EXPECT_EQ(DisplayMap::mHookRange, 1) << "while it goes on";
}

// With AUTO_COMBAT_MINUTES=60 in the environment this plays for an hour. Pools fill in the first
// minutes. After that, the least number of objects and bytes in each minute must not grow.
TEST_F(AutoCombat, GoesOnAndOnWithoutGrowing)
{
    // The lowest values of a minute. They start at the maximum, so the first reading replaces
    // them.
    struct Minute {
        int32_t kills = 0, objects = INT32_MAX;
        size_t bytes = SIZE_MAX;
    };
    std::vector<Minute> minutes(std::max(minutesWished(), 4));
    travel("field", 50, 30);
    const ValueList kills = hear(LocalMsgType::ADD_CONTINUOUS_KILL);
    switchOn();
    for (Minute& minute : minutes) {
        for (int second = 0; second < 60; ++second) {
            fightOn(1);
            const LiveObjects live = countLiveObjects();
            // Monsters and effects come and go, so a single reading says little. The lowest of 60
            // readings shows what remains.
            minute.objects = std::min(minute.objects, live.nodes + live.components + live.routines);
            minute.bytes = std::min(minute.bytes, Holdings::allocatedBytes());
        }
        minute.kills = kills.size();
        kills.clear();
        if (minutesWished() > 0)
            fmt::print("{} kills, {} objects, {} kB\n", minute.kills, minute.objects,
                       minute.bytes / 1000);
        // A hero who is stuck holds few objects too and would pass the checks below, so each
        // minute needs at least six kills.
        ASSERT_GT(minute.kills, 5);
    }
    // Of 4 minutes this takes the second, and of 60 the tenth, because min(30, 10) - 1 = 9 is the
    // index.
    const Minute &early = minutes[std::min<size_t>(minutes.size() / 2, 10) - 1],
                 &last = minutes.back();
    EXPECT_LE(last.objects, early.objects + 200);
    EXPECT_LE(last.bytes, early.bytes + 2'000'000);  // a monster's model may come late
}

struct AutoCombatAtLevel : AutoCombat, testing::WithParamInterface<int32_t> {
    AutoCombatAtLevel() : AutoCombat(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Levels, AutoCombatAtLevel, testing::Values(50, 80, 110));

// Boars have the least silver on them, but even they must bring more than the potions cost.
TEST_P(AutoCombatAtLevel, EarnsMoreThanItsPotionsCost)
{
    // Without a stock he must buy his potions, so their cost shows in his purse.
    takeAway({10045, 10046, 10051, 10052});
    give(sandbox::ItemType::gold, 10'000);
    travel("field", 24, 20);
    switchOn();
    // Read after the gift, so the 10,000 don't count as earnings.
    const int32_t before = hero().mGold;
    for (int minute = 0; minute < std::max(minutesWished(), 2); ++minute) {
        const int32_t purse = hero().mGold;
        fightOn(60);
        if (minutesWished() > 0)
            fmt::print("level {}: {:+} silver\n", hero().mLevel, hero().mGold - purse);
    }
    EXPECT_GT(hero().mGold, before);
}

}
