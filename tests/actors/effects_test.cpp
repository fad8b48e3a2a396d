/*
 * Checks the components that steer visual effects: which particle groups are shown, how large they
 * are, when an effect goes back to its pool, which part of a texture sheet it shows and how a
 * cutscene clip drives an animator. Each test puts its component on a bare node, drives it by
 * calls, messages or passing time, and reads the result from the engine objects it acts on.
 */
#include "actors/animation/animator_control_track.h"
#include "actors/effects/auto_recycle_pool.h"
#include "actors/effects/particle_effect_control.h"
#include "actors/materials/uv_translator.h"
#include "engine/animation/animator.h"
#include "engine/render/particles.h"
#include "settings/setting3d_static.h"
#include "tests/kit/client_test.h"

namespace {

struct ActorEffects : ClientTest {
    Ref<Node> effect = Node::create("effect");
};

TEST_F(ActorEffects, OfOthersAreShownAsFarAsTheSettingsAllow)
{
    const auto control = effect->add<ParticleEffectControl>();
    // Each group gets one child, created in the order of the groups, so child(i) below belongs to
    // group i.
    for (const auto& group : {control->EffectsLayer0, control->EffectsLayer1,
                              control->EffectsLayer2, control->EffectsLayer3})
        group.add(Node::create("sparks", effect));
    control->_EffectType = ParticleEffectControl::ParticleEffectType::SelfEffect;
    Setting3DStatic::mQualityLevel = 1;
    // At quality level 1 another player's effect keeps its first two groups, and it loses them too
    // when it is not shown or when others' body effects are hidden. The main player's keeps all
    // four even then. A hidden group is moved to the MASKEFFECT layer.
    const struct {
        bool isMain, isShown, hidesBodies;
        int groups;
    } cases[] = {{false, true, false, 2},
                 {false, false, false, 0},
                 {false, true, true, 0},
                 {true, true, true, 4}};
    for (const auto& one : cases) {
        control->SetRelateEffect(one.isShown);
        control->InitSet(one.isMain, layerNumber("Game"), false);
        Setting3DStatic::hideOtherBodyEffect = one.hidesBodies;
        MsgDispatch::SendMsg(LocalMsgType::SETTING_EFFECTS_ACTIVE, {}, true);
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(effect->child(i)->layer(),
                      layerNumber(i < one.groups ? "Game" : "MASKEFFECT"))
                << &one - cases;
    }
}

TEST_F(ActorEffects, GrowAndShrinkBack)
{
    const auto control = effect->add<ParticleEffectControl>();
    const auto sparks = effect->add<ParticleSystem>();
    sparks->startSize = 10;
    control->MyParticleEffects.add({._particleSystem = sparks, ._controlScale = true});
    // Scales count from the original size of 10, so asking for 2 twice gives 20 and not 40. A
    // scale of 0 is ignored and leaves 20, and 1 restores 10.
    for (const auto& [scale, size] : {std::pair(2.f, 20.f), {2, 20}, {0, 20}, {1, 10}}) {
        control->SetScale(scale);
        EXPECT_EQ(sparks->startSize, size) << scale;
    }
}

TEST_F(ActorEffects, GoBackOnceAfterTheLastDelay)
{
    int returns = 0;
    const auto recycler = effect->add<AutoRecyclePool>();
    // The second request comes at 0.7 seconds and moves the return from 1.0 to 1.7. At 1.4 nothing
    // may have happened yet, and later there must be one return, not two.
    for (int i = 0; i < 2; ++i) {
        recycler->SetAutoRecycle("", 1, [&] { ++returns; });
        pass(0.7);
    }
    EXPECT_EQ(returns, 0);
    pass(2);
    EXPECT_EQ(returns, 1);
}

TEST_F(ActorEffects, ShowOneTileOfTheirSheetAndScrollTogether)
{
    const Ref<Node> blueprint = Node::createTemplate("sheet");
    blueprint->add<MeshRenderer>()->mesh = Mesh::shape("quad");
    const auto tile = blueprint->add<UVTranslater>();
    tile->_tileX = 4;
    tile->_tileY = 2;
    // Tile 5 of a sheet four wide is column 1 in row 1. That makes u run from 0.25 to 0.5 and,
    // with rows counted from the top, v from 0 to 0.5.
    tile->_skipFrame = 5;
    tile->_uvOffsetSpeed = {0.1f, 0};
    const auto window = [](const Ref<Node>& copy) {
        Bounds uv;
        for (const Vec2 point : copy->component<MeshRenderer>()->mesh->uv())
            uv.include(Vec3(point));
        return uv;
    };
    const Ref<Node> first = instantiate(blueprint), second = instantiate(blueprint);
    EXPECT_EQ(window(first).least, Vec3(0.25f, 0));
    EXPECT_EQ(window(first).most, Vec3(0.5f, 0.5f));
    frames(50);
    EXPECT_NEAR(window(first).least.x, 0.35, 0.003);
    // Both copies scroll in step, and the blueprint's mesh must keep its full range, so the tile
    // may not be written into the shared mesh.
    EXPECT_EQ(window(second).least, window(first).least);
    EXPECT_EQ(window(blueprint).most, Vec3(1, 1));
}

TEST_F(ActorEffects, OfACutsceneSetAParameterForTheLengthOfTheirClip)
{
    using namespace BrindleEngine::Timeline;
    const auto controller = make<AnimatorController>();
    controller->states.add({.name = "idle"});
    controller->parameters.add({.name = "pace", .value = 0.1f});
    const auto animator = effect->add<Animator>();
    animator->setController(controller);

    const auto clip = make<AnimationClipPlayableAsset>();
    clip->type = AnimationControllerType::Float;
    clip->variableName = "pace";
    clip->value = "2.5";
    const auto track = make<AnimatorControlTrack>();
    track->clips.add({.start = 0, .duration = 1, .asset = clip});
    const auto player = effect->add<TimelinePlayer>();
    player->timeline = make<engine::Timeline>();
    player->timeline->outputs.add({"hero", track});
    // The track itself names no animator; binding it to the node tells it whose parameter to set.
    player->bind(track, effect);
    player->play();
    pass(0.5);
    EXPECT_EQ(animator->getFloat("pace"), 2.5f);
    // At 1.5 seconds the clip of one second is over, and the parameter must be back at the value
    // it had before.
    pass(1);
    EXPECT_EQ(animator->getFloat("pace"), 0.1f);
}

}
