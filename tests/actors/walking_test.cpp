/*
 * Checks movement on the grid of cells: angles, walks to a goal, walls and barriers, swimming, and
 * leaps along a chain from the tables. The hero finds his own way and reports his steps to the
 * server, while other figures are moved by calls that stand for the server's word. Blocks, table
 * rows and settings must be in place before the movement that meets them. Then frames run until a
 * cell, a flag or the message GOTOEND shows the end, and position, weapon and requests are
 * compared.
 */
#include "actors/actor/player3d_move_util.h"
#include "actors/skill_effects/skill_cast.h"
#include "engine/animation/animator.h"
#include "engine/platform/input.h"
#include "protocol/records/map.h"
#include "sandbox/world/map_server.h"
#include "settings/setting3d_static.h"
#include "tables/dynamic_blocksDB.h"
#include "tables/jumpmapDB.h"
#include "tables/jumpmapdataDB.h"
#include "tests/actors/actor_stage.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

TEST(ActorAngles, AreWholeDegreesOfOneTurn)
{
    // Fractions are cut off: 725.7 - 720 = 5.7 becomes 5. Whole turns upward stay at 360, while
    // -360 becomes 0.
    for (const auto& [angle, formatted] :
         {std::pair(-90.f, 270.f), {725.7f, 5}, {360, 360}, {720, 360}, {-360, 0}})
        EXPECT_EQ(Player3DMoveUtil::FormatAngle(angle), formatted) << angle;
}

TEST(ActorAngles, TowardANeighbourAreThoseOfItsDirection)
{
    for (const int32_t x : {-1, 0, 1})
        for (const int32_t y : {-1, 0, 1}) {
            const int32_t dir = Player3DMoveUtil::GetDirection(5, 5, 5 + x, 5 + y);
            // Rows grow against the world's axis, so y is negated. The remainder folds the
            // difference into half a turn either way, so that 0 and 360 count as equal.
            const float yaw = Player3DMoveUtil::GetAngle({float(x), float(-y)}, {});
            if (x == 0 && y == 0)
                EXPECT_EQ(dir, -1);
            else
                EXPECT_NEAR(std::remainder(yaw - float(dir * 45 + 180), 360), 0, 0.01) << dir;
        }
}

struct Walking : ActorStage {
    ValueList arrivals = hear(LocalMsgType::GOTOEND);

    bool arrives()
    {
        // Any GOTOEND counts, whatever value it carries.
        return until([&] { return !taken<bool>(arrivals).empty(); }, 15);
    }
};

TEST_F(Walking, TheHeroReportsEachCellOfHisPathAndLooksWhereHeGoes)
{
    me->AutoGotoLogic(34, 30, 0);
    pass(0.5);
    EXPECT_TRUE(me->IsState(Player3DAnimator::STATE_RUN));
    ASSERT_TRUE(arrives()) << "a walk to the very cell";

    // The second field of a step is its column. The cell he starts from, 30, is not reported.
    std::vector<int32_t> columns;
    for (const sandbox::Request& step : requests(Id::cReqSlowWalk))
        columns.push_back(std::get<1>(step.as<int32_t, int32_t>()));
    EXPECT_THAT(columns, testing::ElementsAre(31, 32, 33, 34));
    EXPECT_GT(me->saveClothMode->forward().x, 0.9);
    pass(0.3);
    EXPECT_TRUE(me->IsState(Player3DAnimator::STATE_IDLE));
}

TEST_F(Walking, ARangeIsASquaredDistance)
{
    // From 30,30 the cell 31,31 is 1 + 1 = 2 away, so he is already there. The cell 32,30 is 4
    // away, so he has to walk, though it is only two cells off.
    me->AutoGotoLogic(31, 31, 2);
    EXPECT_FALSE(me->mFinding);
    me->AutoGotoLogic(32, 30, 2);
    EXPECT_TRUE(me->mFinding);
}

TEST_F(Walking, AStepByKeyKeepsHisTargetAndEndsHisWay)
{
    const Ref<Player3D> foe = figure(InterGhost::GHOST_TYPE_MONSTER);
    me->setAttackTarget(foe);
    me->AutoGotoLogic(34, 30, 0);
    // Keys are switched on first. The key is then held down over some frames, so that an update
    // sees it.
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, true, true);
    Input::feed(KeyChange{Key::A, true});
    frames();
    Input::feed(KeyChange{Key::A, false});
    frames();
    EXPECT_EQ(me->AttackTarget(), foe);
    EXPECT_FALSE(me->mFinding);
}

TEST_F(Walking, GoesOnAfterSomethingHasStoppedHim)
{
    me->AutoGotoLogic(34, 30, 0);
    frames(2);
    // The stop ends the current movement but not the search for the goal, so the walk picks itself
    // up again.
    me->StopMove();
    EXPECT_TRUE(arrives());
}

TEST_F(Walking, SetDownElsewhereHeTakesNoStepBack)
{
    me->AutoGotoLogic(38, 30, 0);
    pass(0.4);
    // The server sets him down while he is on his way. A path still holding its old cells would
    // first draw him back to the left, which the check on every poll would catch.
    part<sandbox::MapServer>().place(session(), 34, 33);
    frames();
    const float start = me->GetRealX();
    EXPECT_TRUE(until([&] {
        EXPECT_GE(me->GetRealX(), start);
        // A failure ends the wait, so one step back is not reported again on every frame.
        return me->mLogicPositionX == 38 || HasFailure();
    }));
}

TEST_F(Walking, AWallStopsTheHeroAndADashButNoReportedWalk)
{
    const Ref<Player3D> other = stranger();
    DisplayMap::SetBlockLogic(29, 30);
    me->MoveLogic(27, 30);
    other->QuickMoveToLogic(32, 30, 1000);
    pass(1);
    // The hero stays on his side of the wall at column 29, and the dash stops in front of it at
    // 28. A walk reported by the server is followed straight through.
    EXPECT_EQ(cellOf(me), std::pair(30, 30));
    EXPECT_EQ(cellOf(other), std::pair(28, 30));

    other->Walk(2, 32, 30);
    pass(2);
    EXPECT_EQ(cellOf(other), std::pair(32, 30));
}

TEST_F(Walking, AClosedBarrierSpeaksOnceUntilItsKeyComes)
{
    const auto barrier = make<InterMsg::InterMapBlockFlagPos>();
    barrier->mKey = 7;
    client->mMap->mMapStopBlockPos = {{InterMsg::InterMap::cellKey(31, 30), barrier}};
    row(JsonDB::dynamic_blocksDBDict, 7)._ask_server = 1;
    // The answer is held back so that the key stays missing. Both checks then find the barrier
    // closed, but only the first may ask.
    silenceServer();

    EXPECT_TRUE(me->CheckIfBlockArea(31, 30));
    EXPECT_TRUE(me->CheckIfBlockArea(31, 30));
    frames();
    EXPECT_EQ(requests("misc", 112).size(), 1);
    DisplayGround::mBlockKeyList.add(7);
    EXPECT_FALSE(me->CheckIfBlockArea(31, 30));
}

TEST_F(Walking, AWayThatIsClosedIsGivenUpWhole)
{
    const auto barrier = make<InterMsg::InterMapBlockFlagPos>();
    // Barriers fill column 33 over the whole height, so there is no way round. The long-distance
    // search must clear its flag and its drawn line and not try for ever, but the attack target is
    // to be kept.
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        client->mMap->mMapStopBlockPos.set(InterMsg::InterMap::cellKey(33, y), barrier);
    const Ref<Player3D> foe = figure(InterGhost::GHOST_TYPE_MONSTER);
    me->setAttackTarget(foe);
    DisplayMap::CrossAutoFindRoad("village", 38, 30, "", 1, false);
    EXPECT_TRUE(DisplayMap::mIsCrossAuto);
    pass(3);
    EXPECT_LT(me->mLogicPositionX, 33);
    EXPECT_FALSE(DisplayMap::mIsCrossAuto);
    EXPECT_TRUE(DisplayMap::mNpcMapLinePosList.empty());
    EXPECT_EQ(me->AttackTarget(), foe);
}

TEST_F(Walking, ALaggingMonsterHurries)
{
    const Ref<Player3D> boar = figure(InterGhost::GHOST_TYPE_MONSTER, 30001);
    // Cells are 48 units wide and rows run toward negative z, so this is the middle of cell 28,30.
    // The last report named 29, so with 30 to come the boar is behind and its 500 drops to 420. A
    // repeated cell or a jump from 29 to 26 leaves the 500 as it is.
    boar->SetPositionForce({28.5f * 48, 0, -30.5f * 48});
    boar->SetLastRecMoveInfo(29, 30);
    EXPECT_EQ(boar->ConvertMoveSpeedByLastRec(30, 30, 500), 420);
    EXPECT_EQ(boar->ConvertMoveSpeedByLastRec(29, 30, 500), 500) << "the same cell twice";
    EXPECT_EQ(boar->ConvertMoveSpeedByLastRec(26, 30, 500), 500);
}

TEST_F(Walking, InWaterHeSwimsWithoutWeaponOrHorse)
{
    me->UpMount3D();
    pass(0.5);
    putHeroAt(46, 38);
    pass(0.5);
    EXPECT_TRUE(me->IsState(Player3DAnimator::STATE_SWIM_IDLE));
    // The order matters: UpMount3D is tried only once onMount is known to be false.
    EXPECT_FALSE(me->onMount || me->UpMount3D() || me->playerWeapon->_RHand->activeInTree());

    putHeroAt(30, 30);
    pass(0.5);
    EXPECT_TRUE(me->IsState(Player3DAnimator::STATE_IDLE));
    EXPECT_TRUE(me->playerWeapon->_RHand->activeInTree());
}

struct Leaping : Walking {
    void takeOff()
    {
        frames();  // otherwise the answer to his last step would put him back
        // The leap starts when cell 40,30 is entered on foot, so he is set down one cell before
        // it.
        putHeroAt(39, 30);
        me->MoveLogic(40, 30);
        until([&] { return me->mLogicPositionX == 40; });
    }
};

TEST_F(Leaping, AChainCarriesTheHeroToItsLastCellAndTellsTheServerOnce)
{
    takeOff();
    float top = 0;
    const float ground = me->GetTransformY();
    // The highest point is gathered while waiting. The check for more than 150 also rules out that
    // the wait ended before he ever took off.
    ASSERT_TRUE(until([&] {
        top = std::max(top, me->GetTransformY() - ground);
        return !me->IsLeap;
    }));
    EXPECT_GT(top, 150);
    EXPECT_EQ(cellOf(me), std::pair(52, 36));
    const auto leaps = requests(Id::C_S_TriggerJump);
    ASSERT_EQ(leaps.size(), 1);
    // Start and end of the whole chain go out in one request; the landing between the two leaps is
    // not mentioned.
    EXPECT_EQ((leaps[0].as<int32_t, int32_t, int32_t, int32_t, int32_t>()),
              std::tuple(40, 30, 52, 36, 1));
    // The leap's flag falls before the landing is over, so movement and weapon get some time to
    // come back.
    EXPECT_TRUE(
        until([&] { return me->CanMove() && me->playerWeapon->_RHand->activeInTree(); }, 2));
}

TEST_F(Leaping, OthersCompanionsStayHiddenAfterASwimAndALeap)
{
    const Ref<Player3D> other = figure(InterGhost::GHOST_TYPE_PLAYER, -1, 38, 30),
                        pet = figure(InterGhost::GHOST_TYPE_SLAVE, 30002);
    // Owner and pet name each other, and both records are filled in.
    other->record()->mPetID = pet->mID;
    pet->record()->mOwnerID = int32_t(other->mID);
    other->Dress(Player3D::PLAYER_TYPE_FAZHEN, 40001);
    ASSERT_TRUE(until([&] { return bool(other->objTuTeng); }));
    const auto expectShown = [&](bool areShown) {
        EXPECT_EQ(other->objTuTeng->active(), areShown);
        EXPECT_NE(pet->isHide, areShown);
    };
    for (const bool areHidden : {true, false}) {
        Setting3DStatic::hideOtherAttendants = areHidden;
        MsgDispatch::SendMsg(LocalMsgType::SETTING_PET_ACTIVE, {}, true);
        other->BeginSwim();
        // A change of the setting while he swims must not bring the companions back early.
        MsgDispatch::SendMsg(LocalMsgType::SETTING_PET_ACTIVE, {}, true);
        expectShown(false);
        other->EndSwim();
        // Coming out of the water restores what the setting says and does not simply show them.
        expectShown(!areHidden);
        other->SetLeapTrailEffect(true);
        other->SetLeapTrailEffect(false);
        expectShown(!areHidden);
    }
}

TEST_F(Leaping, APathGoesOnBeyondTheLeap)
{
    putHeroAt(41, 32);  // his way leads over the rock, which is the leap's route
    me->AutoGotoLogic(56, 32, 2);
    ASSERT_TRUE(arrives());
    EXPECT_TRUE(me->isWithin(1, 56, 32));
    EXPECT_EQ(requests(Id::C_S_TriggerJump).size(), 1);
    EXPECT_TRUE(me->CheckCanMount());
}

TEST_F(Leaping, StagesWithoutTimeStillEndOnTheLandingCell)
{
    for (const int32_t id : {1, 2}) {
        jumpmapdataDB& leap = row(JsonDB::jumpmapdataDBDict, id);
        // Stages of zero length must not lead to a division by zero. The finite length further
        // down would show a broken coordinate.
        leap._leapspeed = leap._flyingspeed = leap._landingtime = 0;
    }
    takeOff();
    EXPECT_TRUE(until([&] { return !me->IsLeap && me->CanMove(); }, 3));
    EXPECT_EQ(cellOf(me), std::pair(52, 36));
    EXPECT_TRUE(std::isfinite(length(me->node()->localPosition())));
}

TEST_F(Leaping, OneThatCannotBeFlownLeavesTheHeroFree)
{
    allowError("表没有key");
    // The first three chains can't start, so he stays at 40. In the last, leap 1 carries him to
    // 46, where the missing 77 ends it. Each time he must be free to move.
    const std::pair<List<int32_t>, int32_t> chainsAndEnds[] = {
        {{}, 40}, {{77}, 40}, {{78}, 40}, {{1, 77}, 46}};
    row(JsonDB::jumpmapdataDBDict, 78)._pathtype = 1;  // no leap has this type of path
    for (const auto& [chain, end] : chainsAndEnds) {
        row(JsonDB::jumpmapDBDict, 1)._jumpAniID = chain;
        takeOff();
        EXPECT_TRUE(until([&] { return !me->IsLeap && me->CanMove(); }, 3)) << chain.size();
        EXPECT_EQ(me->mLogicPositionX, end);
    }
}

TEST_F(Leaping, AnotherPlayerStaysWhereHeLandsAndGetsHisNameBack)
{
    allowError("表没有key");
    const Ref<Player3D> other = figure(InterGhost::GHOST_TYPE_PLAYER, -1, 38, 30);
    const ValueList plates = hear(LocalMsgType::SHOW_SCENE_PLAYER_HEAD_INFO);
    // A type without a row in the table is ignored: he stays at 38 and nothing stays locked for
    // the real leap below.
    other->ServerLeap({{"type", 404}});
    frames();
    EXPECT_EQ(cellOf(other), std::pair(38, 30));

    other->Walk(2, 40, 30);
    other->ServerLeap({{"type", 1}});
    pass(5);
    EXPECT_EQ(cellOf(other), std::pair(52, 36));
    // Only the last message counts, since the name may be hidden during the flight. The hero's
    // client sends no leap request for another player.
    EXPECT_EQ(plates.back().to<ValueMap>().get("show"), Value(true));
    EXPECT_TRUE(requests(Id::C_S_TriggerJump).empty());
}

TEST_F(Leaping, TheHandsDrawATrailWhileTheWeaponIsPutAway)
{
    takeOff();
    pass(0.6);
    const Ref<Player3DHandPointBase> trail = me->Player3DHandPointBaseScript;
    EXPECT_FALSE(me->playerWeapon->_RHand->activeInTree());
    EXPECT_TRUE(trail->_LHand->activeInTree() && trail->_RHand->activeInTree());
    // The trail has to start where the weapon would be held, not at the figure's feet.
    EXPECT_LT(distance(trail->_RHand->position(), me->playerAnimator->weaponRPoint->position()), 1);
    ASSERT_TRUE(until([&] { return !me->IsLeap; }));
    EXPECT_FALSE(trail->_RHand->activeInTree());
}

TEST_F(Leaping, OneWhoDiesInTheAirRisesArmedAndStaysWhereHeIs)
{
    // The first stage is made long enough that he is still in the air when he dies after 0.4
    // seconds.
    row(JsonDB::jumpmapdataDBDict, 1)._leapspeed = 2;
    takeOff();
    pass(0.4);
    me->Die();
    pass(3);
    const auto grave = cellOf(me);
    me->Relive();
    pass(0.5);
    // He is forced off any horse first, because riding would hide the weapon too.
    me->DownMount3D(true);
    EXPECT_TRUE(me->playerWeapon->_RHand->activeInTree());
    EXPECT_EQ(me->playerAnimator->animator->speed, 1);
    EXPECT_TRUE(me->CanMove() && !me->IsLeap);
    // Nothing left over from the broken leap may move him later on.
    pass(3);
    EXPECT_EQ(cellOf(me), grave);
}

// The hero sees another player's leap later than it happens. So the server can report the player's
// next jump while his figure is still in the air.
TEST_F(Leaping, AnotherPlayerWhoseJumpIsReportedInTheAirStillLands)
{
    const Ref<Player3D> other = figure(InterGhost::GHOST_TYPE_PLAYER, -1, 40, 30);
    other->ServerLeap({{"type", 1}});
    pass(1.8);
    const auto jump = make<Eff>();
    jump->skill_type = 1900;
    jump->paramX = 54;
    jump->paramY = 36;
    other->ServerMagic(jump);
    pass(3);
    // The leap under way wins: he lands at 52 and not at the 54 of the jump reported meanwhile,
    // and the count of stages must be back at zero.
    EXPECT_EQ(cellOf(other), std::pair(52, 36));
    EXPECT_EQ(other->IsLeapStageCount, 0);
    EXPECT_TRUE(other->playerAnimator->weaponRPoint->active());
}

}
