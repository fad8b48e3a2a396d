/*
 * Tests how the hero finds his way to a place by himself, and how switching targets chooses whom
 * to attack. AutoPath starts a walk through DisplayMap and waits in arrives() for the message that
 * ends it, then looks at the hero's position and at the requests sent to the server. TabTarget
 * places ghosts with known ids and cells around the hero and compares the ids that repeated
 * switching chooses. Much of DisplayMap's state is static, so tests set the fields that they
 * depend on before they act.
 */
#include "actors/events/game_msg_receive.h"
#include "tests/kit/on_the_map.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/attack_mode.h"
#include "world/scene/display_ground.h"

namespace {

struct AutoPath : OnTheMap {
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);

    // Listens only from the call on, so an end that was sent earlier doesn't count. The further
    // frames let the client act on the end, for example by talking to an NPC, before the test
    // looks.
    bool arrives()
    {
        const ValueList ends = hear(LocalMsgType::GOTOEND);
        const bool hasEnded = until([&] { return !ends.empty(); });
        frames();
        return hasEnded;
    }
};

TEST_F(AutoPath, LeadsToAnNpcAndTalksToHimOnce)
{
    DisplayMap::DoGotoCommand({"local", "goto", "village", "22", "28", "2"});
    EXPECT_TRUE(DisplayMap::mIsCrossAuto);
    // Known as soon as the command is given, long before he arrives.
    const uint32_t smith = DisplayMap::mLastFindTargetID;
    ASSERT_TRUE(arrives());
    EXPECT_TRUE(body().isWithin(2, 22, 28));
    EXPECT_FALSE(DisplayMap::mIsCrossAuto);
    const auto talks = requests(Id::cReqNPCTalk);
    ASSERT_EQ(talks.size(), 1);
    EXPECT_EQ((talks[0].as<uint32_t, Text>()), std::tuple(smith, "100"));
    EXPECT_EQ(world::record(smith)->mName, "铁匠");
    EXPECT_EQ(body().AttackTarget(), world::object(smith));

    // The attack target hangs on this id: once it is 0, the next frames drop the target.
    DisplayMap::mLastFindTargetID = 0;
    frames();
    EXPECT_FALSE(body().AttackTarget());
}

TEST_F(AutoPath, GoesOnFromWhereTheServerSetsHimDown)
{
    DisplayMap::DoGotoCommand({"local", "goto", "village", "22", "28", "2"});
    pass(0.5);
    // The server moves him in the middle of his walk. He must neither take this for his arrival
    // nor give up, so the talk comes once, and only at the end.
    part<sandbox::MapServer>().place(session(), 36, 31);
    pass(0.2);
    EXPECT_TRUE(requests(Id::cReqNPCTalk).empty()) << "from afar";
    ASSERT_TRUE(arrives());
    EXPECT_EQ(requests(Id::cReqNPCTalk).size(), 1u);
}

TEST_F(AutoPath, TalksToNobodyWithoutATarget)
{
    // Has a type but neither a name nor a place, like an NPC of whom little has been received. A
    // walk without a target must not end in talking to him.
    const auto halfKnown = make<Ghost>();
    halfKnown->mType = Ghost::GHOST_TYPE_NPC;
    client->mMap->mGhosts.set(5, halfKnown);
    DisplayMap::CrossAutoFindRoad("village#7", 34, 30, "", 1, false);
    EXPECT_FALSE(DisplayMap::mIsCrossAuto);
    ASSERT_TRUE(arrives());
    EXPECT_TRUE(requests(Id::cReqNPCTalk).empty());
}

TEST_F(AutoPath, OffersFlyShoesForAFarTaskAndFliesToOtherMaps)
{
    const ValueList button = hear(LocalMsgType::FLYSHOESTATE);
    // These three are replaced so that the test sees the calls without a real flight or its
    // effects.
    const Ref<Calls> flights = replace("DisplayMap", "LuaTargetFly");
    replace("UIMsgReceive", "processFlyShoeButton");
    replace("Player3DMain", "AutoGotoLogic");
    DisplayMap::CouldUseFeiXie = true;
    DisplayMap::setMIsDoingTask(true);
    DisplayMap::CrossAutoFindRoad("village", 35, 25, "", 1, false);
    DisplayMap::CrossAutoFindRoad("village", 36, 30, "", 1, false);
    DisplayMap::DoGotoCommand({"local", "goto", "field", "24", "20", "1", "2005"});
    frames();
    // Holds a single offer, a 1, although two walks were started within the village. The journey
    // to the field is flown instead.
    EXPECT_EQ(taken<int32_t>(button), (std::vector{0, 0, 1, 0}));
    EXPECT_EQ(flights->made, Lines{"field 24 20 2005"});
    EXPECT_TRUE(DisplayMap::mFlyToFight);
}

TEST_F(AutoPath, WaitsForTheMapBeforeItFollowsTheServer)
{
    part<sandbox::MapServer>().travel(session(), "field", 10, 30);
    // Both orders come right after the change of map. The later one wins: he ends near (18, 31)
    // and not near (10, 34).
    session().reply(Id::cNotifyFindRoadGotoNotify, "field", 10, 34, "", 1);
    session().reply(Id::cNotifyFindRoadGotoNotify, "field", 18, 31, "", 1);
    ASSERT_TRUE(arrives());
    EXPECT_TRUE(body().isWithin(1, 18, 31));
}

TEST_F(AutoPath, EndsAtAPortal)
{
    travel("village", 58, 44);
    DisplayMap::mLastFindMap = "village";
    DisplayMap::CrossAutoFindRoad("village", 66, 44, "", 1, false);
    EXPECT_TRUE(DisplayMap::mIsCrossAuto);
    // The walk ends on another map, so the test waits for the map's id and not for arrives().
    ASSERT_TRUE(until([] { return world::mapId() == "field"; }));
    frames();
    EXPECT_FALSE(DisplayMap::mIsCrossAuto);
}

TEST_F(AutoPath, PicksCellsInsideTheGrid)
{
    // Makes the grid 72 cells wide. A neighbour to the left of (0, 10) would be in column -1, so
    // the cell above, (0, 9), is expected.
    DisplayMap::mBlockData = {72, 60};
    EXPECT_EQ(DisplayMap::FindPointToGo(0, 10), Vec2(0, 9));
    EXPECT_EQ(DisplayMap::FindNpcPointHandle(32, 31), Vec2(31, 31));
    EXPECT_EQ(DisplayMap::FindNpcPointHandle(30, 20), Vec2(30, 21));
    EXPECT_EQ(DisplayMap::AutoCrossFindPoint(40, 5), Vec2(39, 5));
    // Blocks row 5 over the whole width, so the search that gave (39, 5) before now finds nothing
    // and falls back to (30, 30).
    for (int32_t x = 0; x < 72; ++x)
        DisplayMap::SetBlockLogic(x, 5);
    EXPECT_EQ(DisplayMap::AutoCrossFindPoint(10, 5), Vec2(30, 30));
    EXPECT_EQ(DisplayMap::FindPointToGo(INT32_MAX, 3), Vec2(30, 30));
    frames();
    // One alert for each of the two searches that fell back.
    EXPECT_EQ(texts(alerts), Lines(2, Global::FindRoadTips3));
}

TEST_F(AutoPath, SeesWhoIsInTheWay)
{
    DisplayMap::mRunMonster = false;
    meet(1, Ghost::GHOST_TYPE_MONSTER, 33, 33);  // this monster stands in the safe area
    meet(2, Ghost::GHOST_TYPE_MONSTER, 34, 41);
    meet(3, Ghost::GHOST_TYPE_PLAYER, 35, 41);
    // Of the three, only the monster outside the safe area blocks its cell. Passing false leaves
    // monsters out, players don't block, and a cell outside the grid counts as free.
    EXPECT_EQ(DisplayMap::GetBlockLogic(33, 33), 0);
    EXPECT_EQ(DisplayMap::GetBlockLogic(34, 41), 1);
    EXPECT_EQ(DisplayMap::GetBlockLogic(34, 41, false), 0);
    EXPECT_EQ(DisplayMap::GetBlockLogic(35, 41), 0);
    EXPECT_EQ(DisplayMap::GetBlockLogic(-1, 0), 0);

    // The goal is the blocked cell itself, so the walk is led to its neighbour (33, 40).
    DisplayMap::CrossAutoFindRoad("village", 34, 41, "", 1, false);
    EXPECT_EQ(std::pair(DisplayMap::mLastFindMapX, DisplayMap::mLastFindMapY), std::pair(33, 40));
}

TEST_F(AutoPath, DigsOnlyWithinTwoCellsOfTheTreasure)
{
    const Ref<Calls> opened = replace("UIManager", "Open");
    for (const int32_t x : {33, 32}) {
        // Checked at the start of each round: in the second round it proves that the treasure at
        // column 33 opened nothing.
        EXPECT_THAT(opened->made, testing::IsEmpty());
        DisplayMap::DigDic = {{"map", "village"}, {"x", x}, {"y", 28}};
        MsgDispatch::SendMsg(LocalMsgType::GOTOEND, {}, true);
    }
    EXPECT_THAT(opened->made, testing::ElementsAre(testing::StartsWith("treasuremappanel")));
}

struct TabTarget : OnTheMap {
    static std::vector<uint32_t> press(int times)
    {
        std::vector<uint32_t> chosen;
        while (times-- > 0) {
            DisplayMap::mGround->ChangeRangeTarget(0);
            // Stands for "no target" as 0, so no ghost in these tests may have that id.
            chosen.push_back(body().AttackTarget() ? body().AttackTarget()->mParam : 0);
        }
        return chosen;
    }
};

TEST_F(TabTarget, GoesRoundPlayersThenTheBossThenMonstersNearestFirst)
{
    meet(1, Ghost::GHOST_TYPE_MONSTER, 33, 33);
    meet(2, Ghost::GHOST_TYPE_PLAYER, 36, 30);
    meet(3, Ghost::GHOST_TYPE_MONSTER, 31, 31);
    meet(4, Ghost::GHOST_TYPE_MONSTER, 37, 33, 1);
    meet(5, Ghost::GHOST_TYPE_PLAYER, 32, 30);
    meet(6, Ghost::GHOST_TYPE_MONSTER, 42, 30);  // this monster is too far away
    meet(7, Ghost::GHOST_TYPE_MONSTER, 30, 31);
    // Ghost 7 is among the nearest, but shares the hero's team and is therefore left out.
    world::record(7)->mTeamID = hero().mTeamID = 3;
    // Players 5 and 2 come first by distance, then the boss 4, then monsters 3 and 1. The sixth
    // press begins again with 5.
    EXPECT_EQ(press(6), (std::vector<uint32_t>{5, 2, 4, 3, 1, 5}));
}

TEST_F(TabTarget, SparesAPetTogetherWithItsOwner)
{
    constexpr int32_t own = 1, other = 2;
    constexpr uint32_t ally = 1, petOfAlly = 2, foe = 3, petOfFoe = 4;
    hero().mAttackMode = AttackMode::camp;
    hero().mTeamID = own;
    for (const auto& [owner, pet, side] :
         {std::tuple(ally, petOfAlly, own), {foe, petOfFoe, other}}) {
        meet(owner, Ghost::GHOST_TYPE_PLAYER, 33, 30);
        meet(pet, Ghost::GHOST_TYPE_SLAVE, 32, 30);
        // The pet gets no team of its own, so only its owner can tell whose side it is on.
        world::record(pet)->mOwnerID = int32_t(owner);
        world::record(owner)->mTeamID = side;
        world::record(owner)->mTeamName = "仙";
    }
    // The foe comes before his pet although the pet stands nearer, and the third press returns to
    // him.
    EXPECT_EQ(press(3), (std::vector{foe, petOfFoe, foe}));
}

TEST_F(TabTarget, SparesWhomTheAttackModeSpares)
{
    const Ref<Player3D> other = meet(1, Ghost::GHOST_TYPE_PLAYER, 32, 30);
    Ghost& record = *world::record(1);
    const auto mayAttack = [&] { return DisplayMap::mGround->CheckAttackModle(other); };
    // Each entry pairs an attack mode with the one change that makes this mode spare the other
    // player.
    const std::pair<int32_t, std::function<void()>> sparings[] = {
        {102, [&] { record.mGroupID = hero().mGroupID = 4; }},
        {103, [&] { record.mGuildTitle = 102; }},
        {104, [&] { record.mPKValue = 199; }},
        {105, [&] { record.mTeamName = "红方"; }},
    };
    // Prepares each mode up to its last condition, so that a single change decides. A PK value of
    // 200 may be attacked, for instance, and 199 is spared.
    record.mGuildName = hero().mGuildName = "青云";
    hero().mGuildTitle = 103;
    record.mPKValue = 200;
    record.mTeamID = hero().mTeamID = 2;
    // The changes add up from round to round, so the first check also shows that a mode ignores
    // what spared him in the modes before.
    for (const auto& [mode, spare] : sparings) {
        hero().mAttackMode = mode;
        EXPECT_TRUE(mayAttack()) << mode;
        spare();
        EXPECT_FALSE(mayAttack()) << mode;
    }
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    // The last mode still spares the only player near, so nobody is chosen and the alert says so.
    EXPECT_EQ(press(1), std::vector<uint32_t>{0});
    frames();
    EXPECT_EQ(texts(alerts), Lines{"附近没有可选的目标"});
}

}
