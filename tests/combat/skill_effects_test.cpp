/*
 * Runs skill effects through their life: Init() with a cast, Play(), a stay at caster, target,
 * ground or bone, and the return to the cache or to their own node. The effects are mostly built
 * by hand with two child nodes, so positions can be checked without real assets. A second group
 * exercises the small behaviours that move, scale, delay or swirl a single node; those count in
 * frames, 50 to the second.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/skill_effects/effect_behaviours.h"
#include "actors/skill_effects/effect_functions.h"
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "actors/skill_effects/skill_effect_bone_base.h"
#include "actors/skill_effects/skill_effect_kinds.h"
#include "engine/render/particles.h"
#include "settings/setting3d_static.h"
#include "tables/skilldefDB.h"
#include "tests/combat/fighting.h"
#include "world/math_cast_helper.h"

namespace {

MATCHER_P(IsAbout, place, "")
{
    *result_listener << arg.x << ", " << arg.y << ", " << arg.z;
    // Half a unit of tolerance, strict less-than, measured over all three axes together.
    return distance(arg, place) < 0.5f;
}

struct SkillEffects : Fighting {
    template<class Kind>
    static Ref<Kind> effect(const Text& name = "effect")
    {
        const Ref<Kind> made = Node::create(name)->add<Kind>();
        // Skill id and cache key have to match, as the loader is later asked for 9001 and must
        // find this very node.
        made->skillID = made->cacheKey = 9001;
        made->objEffect = Node::create("atCaster", made->node());
        made->objEffect2 = Node::create("atTarget", made->node());
        return made;
    }
    static void play(const Ref<SkillEffect3D>& effect, uint32_t target = 0)
    {
        const auto cast = make<Eff>();
        cast->ownerID = me().mParam;
        // A target of 0 means nobody, and the effect then goes to the cell in emptyX and emptyY.
        cast->paramID = target;
        cast->emptyX = 27;
        cast->emptyY = 33;
        effect->Init(cast);
        effect->Play();
    }

    const Vec3 aside{24, 0, 0};
};

TEST_F(SkillEffects, StandAtCasterAndTargetAndComeHome)
{
    const Ref<Player3D> foe = dummy(33, 31);
    me().Turn3D(30);
    const auto cast = effect<SkillEffect3DOwnerTargetAngle>();
    cast->baseAngle = 90;
    play(cast, foe->mParam);
    EXPECT_THAT(cast->node()->position(), IsAbout(me().node()->position() + aside));
    EXPECT_THAT(cast->objEffect2->position(), IsAbout(foe->node()->position() + aside));
    // The hero's turn of 30 and the base angle of 90 add up to 120.
    EXPECT_NEAR(cast->objEffect2->euler().y, 120, 0.1);

    // The target leaves the map while the effect is running. Its second part must return to the
    // effect's own node, or it would be missing when the cached effect is played again.
    reply(Id::cNotifyMapBye, foe->mParam);
    pass(3);
    EXPECT_EQ(cast->objEffect2->parent(), cast->node());
    Ref<Node> again;
    SkillEffect3DLoader::Instance()->GetSkill(
        9001, [&](const Value& got) { again = got.to<Ref<Node>>(); });
    ASSERT_EQ(again, cast->node());
    // Without a target the reused effect has to stand at (27, 33), not at the place of the last
    // victim.
    play(cast);
    EXPECT_THAT(cast->objEffect2->position(),
                IsAbout(MathCastHelper::ParsePixelPositionToLogic(27, 33) + aside));
}

TEST_F(SkillEffects, OfOthersAreHiddenByTheirTick)
{
    const auto layersOf = [](uint32_t caster) {
        Ref<SkillEffect3D> effect;
        SkillEffect3DLoader::Instance()->GetSkill(103, [&](const Value& got) {
            effect = got.to<Ref<Node>>()->component<SkillEffect3D>();
        });
        // The loader may answer later than the call, so the test waits for the effect before using
        // it.
        EXPECT_TRUE(until([&] { return bool(effect); }));
        const auto cast = make<Eff>();
        cast->ownerID = caster;
        effect->Init(cast);
        // A set collapses equal layers, so a single element proves that all particle systems share
        // one.
        std::set<int> layers;
        for (const auto& particles : effect->node()->allBelow<ParticleSystem>(true))
            layers.insert(particles->node()->layer());
        return layers;
    };
    // No actor needs to stand behind the other id; it merely has to differ from the hero's.
    const uint32_t own = me().mParam, other = own + 1;
    const int drawn = layerNumber("Effect"), hidden = layerNumber("MASKEFFECT");
    EXPECT_THAT(layersOf(other), testing::ElementsAre(drawn));
    Setting3DStatic::hideOtherSkillEffect = true;
    EXPECT_THAT(layersOf(other), testing::ElementsAre(hidden));
    EXPECT_THAT(layersOf(own), testing::ElementsAre(drawn));
}

TEST_F(SkillEffects, FollowTheCasterOrStayBehindByTheirKind)
{
    const auto following = effect<SkillEffect3DOwner>();
    const auto leaving = effect<SkillEffect3DOwnerOut>();
    // The node's name ties the effect to skill 103, whose row 10301 sets its time to 1500 ms. It
    // is therefore still there after 1.1 s and gone after 1.6 s.
    const auto timed = effect<SkillEffect3DOwnerAngle>("skill3d103(Clone)");
    const auto jump = effect<SkillEffect3DJump>();
    row(JsonDB::skilldefDBDict, 10301)._t_effect_time = 1500;
    for (const auto& one :
         std::initializer_list<Ref<SkillEffect3D>>{following, leaving, timed, jump})
        play(one);
    const Vec3 start = me().node()->position();
    EXPECT_EQ(jump->objEffect2->parent(), me().node());

    pass(1.1);
    // The caster moves away in mid-effect: one kind goes along, the other keeps the place where it
    // began.
    me().SetPositionLogic(34, 30, true);
    EXPECT_THAT(following->node()->position(), IsAbout(me().node()->position()));
    EXPECT_THAT(leaving->node()->position(), IsAbout(start));
    EXPECT_FALSE(jump->objEffect2->active());  // hidden, but kept for the next jump
    EXPECT_TRUE(timed->node()->active());
    pass(0.5);
    EXPECT_FALSE(timed->node()->active());
}

TEST_F(SkillEffects, RideOnABoneUntilTheyOrTheCasterLetGo)
{
    const auto cast = effect<SkillEffect3DOwnerAngleBone>();
    cast->BindBoneType = SkillEffect3DOwnerAngleBone::BoneType::weaponRPoint;
    cast->_skillEffectBoneBase = Node::create("bone", cast->node())->add<SkillEffectBoneBase>();
    const Ref<Node> flame = cast->_skillEffectBoneBase->_Effect =
        Node::create("flame", cast->node());
    play(cast);
    // Play() hangs the flame on the weapon's bone, so it has to be handed back at the end;
    // otherwise it would stay with the hero.
    EXPECT_EQ(flame->parent(), me().playerAnimator->weaponRPoint);
    pass(3.1);
    EXPECT_EQ(flame->parent(), cast->node());
    EXPECT_TRUE(me().SkillBoneCache.empty());

    // The first run has ended, so the node is switched on again before the second.
    cast->node()->setActive(true);
    play(cast);
    // The caster lets go early. The wait that follows lets the effect reach its own end with the
    // flame already back.
    me().ResetSkillBone();
    EXPECT_EQ(flame->parent(), cast->node());
    pass(3.1);
}

struct EffectParts : KitTest {
    const Ref<Node> part = Node::create("part");

    void showAgain() const
    {
        // Off and then on gives the components a new showing, which setActive(true) alone would
        // not do on an active node.
        part->setActive(false);
        part->setActive(true);
    }
};

TEST_F(EffectParts, SwingBackAndForthAfterTheirDelay)
{
    const auto mover = part->add<EffectFunctionPosition>();
    mover->toPosition = {100, 0, 0};
    mover->mPlayMode = EffectFunctionPlayMode::PingPong;
    mover->mDuration = 2;
    mover->mDelayTime = 0.5f;
    // The first 25 frames are the delay. Then 1 s of the 2 s gives 50 and the full time 100; 1.5 s
    // into the way back leaves 25, and 0.5 s into the next way out gives 25 again.
    for (const auto& [wait, x] : {std::pair(25, 0), {50, 50}, {50, 100}, {75, 25}, {50, 25}}) {
        frames(wait);
        EXPECT_NEAR(part->localPosition().x, x, 3);
    }
}

TEST_F(EffectParts, MoveAgainWhenShownAgainButScaleOnlyOnce)
{
    const Ref<Node> route = Node::create("route");
    // The repeated point makes a leg of length 0, which must neither stop the movement nor take
    // time. The whole route is 100 long.
    for (const Vec3 point : {Vec3{0, 0, 0}, Vec3{30, 0, 0}, Vec3{30, 0, 0}, Vec3{30, 0, 70}})
        Node::create("point", route)->setLocalPosition(point);
    // Kept inactive until route and scale are set, so the components start with complete values.
    part->setActive(false);
    part->add<EffectFunctionPath>()->circuit = route->add<EffectRoute>();
    const auto growth = part->add<EffectFunctionScale>();
    growth->toScale = {3, 3, 3};
    growth->mDuration = 0;
    showAgain();
    pass(1.2);
    EXPECT_THAT(part->position(), IsAbout(Vec3{30, 0, 70}));
    EXPECT_EQ(part->localScale().x, 3);

    part->setLocalScale({1, 1, 1});
    showAgain();
    // Half a second covers half of the 100 units: 30 along x, then 20 along z. The scale set back
    // to 1 stays, since growth does not run a second time.
    frames(25);
    EXPECT_THAT(part->position(), IsAbout(Vec3{30, 0, 20}));
    EXPECT_EQ(part->localScale().x, 1);
}

TEST_F(EffectParts, AppearLateEachTime)
{
    part->add<EffectPlayDelay>();
    // The part hides itself, returns between frame 45 and 55, and must wait again on its second
    // showing.
    for (int showing = 0; showing < 2; ++showing) {
        frames(45);
        EXPECT_FALSE(part->active());
        frames(10);
        EXPECT_TRUE(part->active());
        showAgain();
    }
}

TEST_F(EffectParts, CrackPieceByPiece)
{
    const Ref<Node> first = Node::create("first", part), second = Node::create("second", part);
    part->add<Dilie>();
    // The pieces appear one after the other, the second somewhere between frames 21 and 50, and
    // then vanish together.
    frames(21);
    EXPECT_TRUE(first->active() && !second->active());
    frames(29);
    EXPECT_TRUE(first->active() && second->active());
    frames(5);
    EXPECT_FALSE(first->active() || second->active());
}

TEST_F(EffectParts, SwirlAroundTheirAxis)
{
    const auto system = part->add<ParticleSystem>();
    // No particles of its own are emitted, so index 0 is the one added below.
    system->rate = system->speed = 0;
    part->add<Vortex>()->strength = 2;
    frames(1);
    system->particles.add({.position = {10, 0, 0}, .velocity = {5, 6, 7}});
    frames(1);
    // At distance 10 and strength 2 the speed across the axis becomes 20 at a right angle to the
    // radius, replacing x and y; z keeps its 7.
    EXPECT_THAT(system->particles[0].velocity, IsAbout(Vec3{0, -20, 7}));
}

}
