/*
 * Drives the hero through buttons, targets and auto-combat, mostly against dummies that neither
 * move nor die, and compares the skills he sends with those expected. Some tests look at his
 * position as well, on the client and on the server, because dashes and jumps move him on both.
 * Auto-combat is let loose for a single decision at a time, so that a test can tell which decision
 * had which result.
 */
#include "actors/animation/player3d_animator.h"
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "combat/targets/select_target_ring.h"
#include "tables/skilldefDB.h"
#include "tasks/control/world_taps.h"
#include "tests/combat/fighting.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"

namespace {

using testing::ElementsAre;

struct HeroFight : Fighting {
    // Taps the attack button and waits up to two seconds for the given blow's animation, so a
    // wrong blow in the chain fails here.
    static void strike(int32_t blow)
    {
        tap("NeedHide/Attack");
        EXPECT_TRUE(until([&] { return me().IsState(blow); }, 2));
    }
    // Lets auto-combat decide once, while all skills cool down but the chain of blows.
    static void decide(const Ref<Player3D>& target)
    {
        // The cool-down of 60 seconds outlasts each test that uses this, which leaves the chain as
        // the choice.
        for (int32_t skill = 103; skill <= 106; ++skill)
            SkillCDManager::Instance->BeginCD(skill, 60);
        me().setAttackTarget(target);
        // The state is set just for this call. Left on, it would let auto-combat decide again in
        // later frames.
        DisplayMap::mAutoFightState = DisplayMap::fightingTarget;
        me().autoSkill();
        DisplayMap::mAutoFightState = DisplayMap::notFighting;
    }
};

TEST_F(HeroFight, ChainsThreeBlowsUnlessHeWaitsTooLong)
{
    dummy(31, 30);
    const ValueList sounds = hear(LocalMsgType::PLAY_SOUND);
    for (const int32_t blow : {Player3DAnimator::STATE_ATTACK, Player3DAnimator::STATE_ATTACK2,
                               Player3DAnimator::STATE_ATTACK3})
        strike(blow);
    // One second after the third blow the chain starts over with 100. The next pause of 1.6
    // seconds is too long for a chain, so 100 follows again instead of 101.
    pass(1);
    strike(Player3DAnimator::STATE_ATTACK);
    pass(1.6);
    strike(Player3DAnimator::STATE_ATTACK);
    frames();
    EXPECT_THAT(skillsSent(), ElementsAre(100, 101, 102, 100, 100));
    EXPECT_THAT(texts(sounds), testing::IsSupersetOf({"skill_100", "skill_101", "skill_102"}));
}

TEST_F(HeroFight, DashesToHisTargetWithTheThirdSkillAndJumpsAhead)
{
    dummy(35, 30);
    tap("Skill3");
    pass(1.5);
    EXPECT_TRUE(me().isWithin(1, 35, 30));
    // Turns him back the way he came, so the jump takes him from about 35 to about 30.
    me().Turn8(6);
    tap("NeedHide/Jump");
    pass(1.5);
    EXPECT_THAT(skillsSent(), ElementsAre(105, 1900));
    EXPECT_TRUE(me().isWithin(1, 30, 30));
    // The server must have followed both moves, or its next answers would come from another place.
    EXPECT_TRUE(me().isWithin(1, session().role->x, session().role->y));
}

TEST_F(HeroFight, GoesOnWhenHisTargetLeavesInMidBlow)
{
    const uint32_t target = dummy(31, 30)->mParam;
    strike(Player3DAnimator::STATE_ATTACK);
    // Takes the target off the map while the blow is still running. Afterwards he must have no
    // target, and must still be able to mark a new one and walk.
    reply(Id::cNotifyMapBye, target);
    pass(2);
    EXPECT_FALSE(me().AttackTarget());
    me().setAttackTarget(dummy(28, 30));
    EXPECT_TRUE(me().TargetRingObj->activeInTree());
    me().AutoGotoLogic(30, 33, 0);
    EXPECT_TRUE(until([] { return me().isWithin(0, 30, 33); }, 3));
}

TEST_F(HeroFight, MarksAFoeRedAndAVillagerBlue)
{
    const auto ring = me().TargetRingObj->component<SelectTargetRing>();
    me().setAttackTarget(dummy(31, 30));
    EXPECT_TRUE(ring->objRed->activeInTree() && !ring->objBlue->activeInTree());
    me().setAttackTarget(dummy(29, 30, Ghost::GHOST_TYPE_NPC));
    EXPECT_TRUE(ring->objBlue->activeInTree() && !ring->objRed->activeInTree());

    // With a villager as target nothing is attacked, and the ring goes away.
    EXPECT_FALSE(me().autoAttack(false));
    EXPECT_FALSE(ring->node()->activeInTree());
}

TEST_F(HeroFight, FindsTheNearestWhomHisModeAllows)
{
    hero().mGroupID = 7;
    hero().mTeamID = 8;
    hero().mGuildName = "青云";
    // The dummies stand in one row, so that each one ruled out by a mode passes the turn to the
    // next. The first shares group, team and guild with the hero, the second team and guild, the
    // third the guild. The fourth and fifth differ by one point, 199 and 200. The last two are
    // monsters, the nearer one of the hero's group.
    std::vector<Ref<Player3D>> others;  // the nearest first, all outside the safe area
    for (int32_t x = 18; x >= 14; --x)
        others.push_back(dummy(x, 25, Ghost::GHOST_TYPE_PLAYER));
    others.push_back(dummy(13, 25));
    others.push_back(dummy(12, 25));
    for (const int i : {0, 1, 2})
        others[i]->record()->mGuildName = "青云";
    for (const int i : {0, 1})
        others[i]->record()->mTeamID = 8;
    for (const int i : {0, 5})
        others[i]->record()->mGroupID = 7;
    others[3]->record()->mPKValue = 199;
    others[4]->record()->mPKValue = 200;

    hero().mAttackMode = 100;
    EXPECT_EQ(me().FindNearestTarget(), others[5]);  // no players, as he stands in the safe area
    me().SetPositionLogic(19, 25, true);
    // Each mode is paired with the index it must find. Mode 102 passes over the group, 105 the
    // team and 103 the guild; 104 wants 200 points, and 101 takes the monster outside his group.
    for (const auto& [mode, nearest] :
         {std::pair(100, 0), {102, 1}, {105, 2}, {103, 3}, {104, 4}, {101, 6}}) {
        hero().mAttackMode = mode;
        EXPECT_EQ(me().FindNearestTarget(), others[nearest]) << mode;
    }
    // The mode is still 101, so with this monster dead no one is left.
    others[6]->isDie = true;
    EXPECT_FALSE(me().FindNearestTarget());
    hero().mAttackMode = 99;
    EXPECT_FALSE(me().FindNearestTarget());
}

TEST_F(HeroFight, WalksIntoRangeBeforeHeCastsByHimself)
{
    const Ref<Player3D> target = dummy(35, 32);
    // The first decision only brings him nearer; nothing is sent yet. The second, made in range,
    // casts.
    decide(target);
    pass(2);
    EXPECT_TRUE(me().isWithin(2, 35, 32));
    EXPECT_THAT(skillsSent(), ElementsAre());

    decide(target);
    frames();
    const auto [skill, angle, x, y, id] =
        requests(Id::cReqUseSkill).at(0).as<int32_t, int32_t, int32_t, int32_t, uint32_t>();
    EXPECT_EQ(std::tuple(skill, x, y, id), std::tuple(100, 35, 32, target->mParam));
    // The request carries the angle in thousandths.
    EXPECT_EQ(angle, me().GetAngleForServer() * 1000);
}

TEST_F(HeroFight, SparesHisGuildsStatueAndHoldsStillWhileStunned)
{
    const Ref<Player3D> target = dummy(31, 30);
    // The setting names kind 2001, which is also the kind of a dummy monster. He spares it and
    // looks for another target.
    setting("Guild_statue", "77|2001");
    decide(target);
    pass(1);
    EXPECT_THAT(skillsSent(), ElementsAre());
    EXPECT_TRUE(DisplayMap::mStartFindTarget);

    // A different team makes it a stranger, so the stun alone holds him back now.
    target->record()->mTeamID = 5;
    me().buffCanNotAttack = true;
    decide(target);
    pass(1);
    EXPECT_THAT(skillsSent(), ElementsAre());

    // The same decision casts as soon as the stun is gone, which shows that nothing else stood in
    // the way.
    me().buffCanNotAttack = false;
    decide(target);
    pass(1);
    EXPECT_THAT(skillsSent(), ElementsAre(100));
}

TEST_F(HeroFight, LeavesTheVillagerAndThePlantForTheNearestFoe)
{
    // All three stand one cell from him, so distance cannot decide among them.
    const Ref<Player3D> villager = dummy(29, 30, Ghost::GHOST_TYPE_NPC),
                        herb = dummy(30, 31, Ghost::GHOST_TYPE_PLANT), foe = dummy(31, 30);
    taps::expectTalk("2005", villager->mParam);
    frames();
    ASSERT_EQ(me().AttackTarget(), villager);
    strike(Player3DAnimator::STATE_ATTACK);
    EXPECT_EQ(me().AttackTarget(), foe);

    pass(2);
    // Builds the state of collecting by hand: the bar is shown, and the server's reply sets the
    // hero to collecting.
    herb->mMaxHp = 5;
    DisplayMap::setMIsDoingTask(true);
    DisplayMap::mIsCollecting = true;
    DisplayMap::mPlantLoading->CollectPlant(world::record(herb->mParam));
    reply(Id::cResPlayerStatusCollecting, hero().mID, herb->mParam);
    ASSERT_TRUE(DisplayMap::mPlantLoading->mShowLoading && me().mIsCollect);
    strike(Player3DAnimator::STATE_ATTACK);
    frames();
    EXPECT_EQ(me().AttackTarget(), foe);
    EXPECT_FALSE(DisplayMap::mPlantLoading->mShowLoading || me().mIsCollect);
    // The blow must stop the collecting with exactly one request, besides hiding the bar.
    EXPECT_EQ(requests(Id::cReqCancelCollect).size(), 1);
    EXPECT_THAT(skillsSent(), ElementsAre(100, 100));
}

TEST_F(HeroFight, LandsWhereHeHasJumpedThoughTheLineIsSlow)
{
    server->latency = 0.5;
    me().AutoGotoLogic(33, 30, 0);
    // Waits for the end of the path too, so the jump does not start in mid-walk.
    ASSERT_TRUE(until([] { return me().isWithin(0, 33, 30) && !me().mFinding; }, 3));
    tap("NeedHide/Jump");
    pass(2);
    EXPECT_THAT(skillsSent(), ElementsAre(1900));
    EXPECT_GE(me().mLogicPositionX, 36);
    // Despite half a second of delay the server's late position must not pull him back.
    EXPECT_TRUE(me().isWithin(1, session().role->x, session().role->y));
}

TEST_F(HeroFight, CastsFromWhereNobodyStands)
{
    // The foe is eight cells away and the limit is 3, so he has to walk before he can cast.
    SkillUtil::GetDefByIDAndLevel(103, -1)->_t_range_limit = 3;
    const Ref<Player3D> foe = dummy(38, 30);
    dummy(36, 30, Ghost::GHOST_TYPE_NPC);  // stands on the nearest cell in range
    me().setAttackTarget(foe);
    tap("Skill1");
    EXPECT_TRUE(until([&] { return skillsSent() == std::vector{103}; }, 4));
    // He may not stop in the villager's cell, but must still find another from which to cast.
    EXPECT_FALSE(me().isWithin(0, 36, 30));
}

}
