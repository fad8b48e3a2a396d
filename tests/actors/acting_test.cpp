/*
 * Checks what figures show when skills, hits, deaths and revivals are played on them. Strangers
 * and monsters exist in the client alone, so a test calls the methods that a server message would
 * lead to and then lets frames or seconds pass. For the hero the tests also record calls of
 * UseSkill, which tell whether he asked the server for anything.
 */
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/use_skill_param.h"
#include "engine/render/renderer.h"
#include "tables/jobskilldefDB.h"
#include "tests/actors/actor_stage.h"

using InterMsg::InterGhost;

namespace {

struct Acting : ActorStage {
    // Builds the report of a skill aimed at cell (28, 33). A stranger stands at (28, 30) unless
    // placed elsewhere, so he has to turn toward greater y, which shows as a forward z near -1.
    static Ref<Eff> cast(const Ref<Player3D>& caster, int32_t skill)
    {
        const auto eff = make<Eff>();
        eff->ownerID = caster->mParam;
        eff->skill_type = skill;
        eff->paramX = 28;
        eff->paramY = 33;
        return eff;
    }
};

TEST_F(Acting, AReportedSkillPlaysItsStateTowardItsTargetAndAsksForNothing)
{
    const Ref<Player3D> mage = stranger();
    const Ref<jobskilldefDB> skills = InterClient::jobSkillDefDic.at(mage->mGhostJob)->DB;
    const auto usedSkills = replace("SkillUtil", "UseSkill");
    // Both report methods have the same signature, so a member pointer lets one loop run attacks
    // and magic alike.
    const struct {
        void (Player3D::*report)(const Ref<Eff>&);
        int32_t skill, state;
    } casts[] = {
        {&Player3D::ServerAttack, skills->_attack1, Player3DAnimator::STATE_ATTACK},
        {&Player3D::ServerAttack, skills->_attack3, Player3DAnimator::STATE_ATTACK3},
        {&Player3D::ServerMagic, skills->_skill2, Player3DAnimator::STATE_SKILL2},
        {&Player3D::ServerMagic, skills->_skill4, Player3DAnimator::STATE_SKILL4},
    };
    // The stranger must play the reported skill, while the same report must leave the hero idle.
    // The two seconds at the end let a state run out before the next cast.
    for (const auto& one : casts) {
        ((*mage).*one.report)(cast(mage, one.skill));
        ((*me).*one.report)(cast(me, one.skill));
        frames(3);
        EXPECT_TRUE(mage->IsState(one.state)) << one.skill;
        EXPECT_LT(mage->saveClothMode->forward().z, -0.9);
        EXPECT_TRUE(me->IsState(Player3DAnimator::STATE_IDLE));
        pass(2);
    }
    EXPECT_TRUE(usedSkills->made.empty());
}

TEST_F(Acting, TheHerosRequestLeavesWhenItsStateBeginsAndHoldsHimUntilItEnds)
{
    const auto usedSkills = replace("SkillUtil", "UseSkill");
    const ValueList calm = hear(LocalMsgType::HIDE_SKILL_BUTTON);
    const auto usp = make<UseSkillParam>();
    // The values all differ, so a swapped argument would show in the recorded call.
    usp->skillType = 103;
    usp->targetX = 5;
    usp->targetY = 6;
    usp->targetParam = 7;
    usp->angle = 8;
    me->playerAnimator->Skill1(usp);
    // Nothing has left yet, but the hero is already held. The request follows within three frames,
    // when the state has begun.
    EXPECT_TRUE(usedSkills->made.empty());
    EXPECT_FALSE(me->CanMove());
    frames(3);
    EXPECT_EQ(usedSkills->made, Lines{"103 5 6 7 8"});
    EXPECT_FALSE(me->CanMove() || me->CanUseSkill());

    pass(3);
    // He is free to move after three seconds, but the message that hides the skill button comes
    // later, within the next 1.1 seconds, and just once.
    EXPECT_TRUE(me->CanMove() && calm.empty());
    pass(1.1);
    EXPECT_EQ(calm.size(), 1);
}

TEST_F(Acting, AnEffectThatIsReplacedBeforeItPlaysGoesBack)
{
    const Ref<Player3D> mage = stranger();
    const int32_t skill = InterClient::jobSkillDefDic.at(mage->mGhostJob)->DB->_skill2;
    // The three casts follow without a frame between them, so the first two are replaced before
    // they can play. At most one effect may be left in the scene's count.
    for (int i = 0; i < 3; ++i)
        mage->ServerMagic(cast(mage, skill));
    pass(6);
    EXPECT_LE(SkillEffect3D::sceneSkillEffectCount, 1);
}

TEST_F(Acting, AnEffectThatCameTooLateForItsBlowGoesWithTheCaster)
{
    // The first caster leaves while his effect is loading, the second while it waits for its blow.
    for (const auto& [skill, stay] : {std::pair(304, 0.0), {306, 0.5}}) {
        const Ref<Player3D> mage = stranger();
        mage->ServerMagic(cast(mage, skill));
        // The action is cleared before the blow, so the effect has to go with its caster: after
        // his node is destroyed, the count must return to 0.
        mage->playerAnimator->ClearAction();
        pass(stay);
        destroy(mage->node());
        pass(6);
        EXPECT_EQ(SkillEffect3D::sceneSkillEffectCount, 0) << stay;
    }
}

TEST_F(Acting, AHitMonsterFlashes)
{
    const Ref<Player3D> boar = figure(InterGhost::GHOST_TYPE_MONSTER, 30001);
    // Has the same body as the boar. If the flash were written to a material that both share, this
    // one would light up too.
    const Ref<Player3D> another = figure(InterGhost::GHOST_TYPE_MONSTER, 30001);
    const auto brightness = [](const Ref<Player3D>& actor) {
        return actor->playerAnimator->renders[0]->sharedMaterial()->number("_Bright");
    };
    boar->Injury();
    frames(11);
    EXPECT_NEAR(brightness(boar), 2, 0.01);
    EXPECT_EQ(brightness(another), 0);
    frames(20);
    EXPECT_LT(brightness(boar), 0.25);
}

TEST_F(Acting, OneWhoCameIntoSightDeadRisesForGood)
{
    const Ref<Player3D> other = stranger();
    other->Dress(Player3D::PLAYER_TYPE_WING, 37043);
    other->QuickDie();
    // A dead figure must not follow the order to walk, so he stays at (28, 30), with his wings
    // hidden until he rises.
    other->Walk(2, 29, 31);
    pass(1);
    EXPECT_TRUE(other->IsState(Player3DAnimator::STATE_DIE));
    EXPECT_EQ(cellOf(other), std::pair(28, 30));
    EXPECT_EQ(modelOf(other->objWing), "");

    other->Relive();
    pass(2);
    EXPECT_TRUE(other->IsState(Player3DAnimator::STATE_IDLE));
    EXPECT_EQ(modelOf(other->objWing), "37043");
}

TEST_F(Acting, ABossThatWillComeBackLeavesAGravestone)
{
    const Ref<Player3D> boss = figure(InterGhost::GHOST_TYPE_MONSTER, 30010);
    boss->setMTeXiao(1);
    boss->mBossDieCountDown = 30;
    boss->QuickDie();
    pass(0.5);
    EXPECT_EQ(modelOf(boss->objGravestone), "boss_gravestone");
    // The joined names are empty just when neither the body nor the boss effect is shown.
    EXPECT_EQ(modelOf(boss->saveClothMode) + modelOf(boss->bossEffect), "");
}

}
