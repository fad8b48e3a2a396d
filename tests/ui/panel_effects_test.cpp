/*
 * Checks effects that are drawn among widgets: how they are loaded and kept, when they are seen,
 * and in which order they are rendered. Loads end only when load() is called, so a test can
 * destroy or reuse things while one is under way. Holders come from a pool and go back to it,
 * which is why many tests count the callbacks and the cached holders after an end. The last tests
 * compare render queues, which are known only after a frame has made the draw calls.
 */
#include "assets/cache/assets_manager.h"
#include "assets/pools/object_pool.h"
#include "core/events/event_ids.h"
#include "engine/render/renderer.h"
#include "engine/widgets/label.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "tests/kit/screen.h"
#include "ui/assets/render_order.h"
#include "ui/assets/ui_effect_manager.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/kit/effect_slot.h"

namespace {

const Text sparkle = "effect_sparkle";

class Effects : public Screen {
protected:
    // The manager is one instance for the whole program, so what an earlier test has loaded is
    // dropped before each test.
    Effects() { manager.UnloadEff(); }

    void ask(const Ref<Sprite>& centre, const Text& name = sparkle)
    {
        Global::LoadEffect(name, centre, [this](const Ref<Node>& copy) { copies.add(copy); });
    }

    UIEffectManager& manager = UIEffectManager::Instance();
    List<Ref<Node>> copies;
};

TEST_F(Effects, AreLoadedOnceAndKeptUntilTheNextMap)
{
    const auto first = add<Sprite>(), gone = add<Sprite>(), hidden = add<Sprite>();
    hidden->node()->setActive(false);
    for (const Ref<Sprite>& centre : {first, gone, hidden})
        ask(centre);
    // Goes before the load has ended, so its request yields no copy. The hidden centre gets one
    // all the same, hence two copies for three requests.
    destroyNow(gone->node());
    load();
    ASSERT_EQ(copies.size(), 2);
    EXPECT_EQ(first->node()->find(sparkle), copies[0]);
    EXPECT_EQ(copies[1]->parent(), hidden->node());

    const auto destroyAll = [&] {
        // The exchange empties the list first, so the sizes checked later count new copies only.
        for (const Ref<Node>& copy : std::exchange(copies, {}))
            destroy(copy);
        frames(1);
    };
    destroyAll();
    EXPECT_FALSE(manager.effCount.has(sparkle));
    ask(first);
    // The copy is there without load(), so it came from the kept asset. After UnloadEff() the same
    // request has to wait for load() again.
    EXPECT_EQ(copies.size(), 1) << "it was kept";

    destroyAll();
    manager.UnloadEff();
    ask(first);
    EXPECT_EQ(copies.size(), 0);
    load();
    EXPECT_EQ(copies.size(), 1);
}

TEST_F(Effects, FailedLoadIsTriedAgain)
{
    const auto files = AssetsManager::_instance()->StreamingAssetsDataDic;
    const Text path = "ab/" + sparkle + ".assetbundle";
    const auto entry = files.at(path);
    files.remove(path);
    ask(add<Sprite>());
    load();
    EXPECT_TRUE(copies.empty());
    EXPECT_EQ(errors().size(), 1);

    // With the entry put back, the same name must load, so a failure may not be remembered.
    files.set(path, entry);
    ask(add<Sprite>());
    load();
    EXPECT_EQ(copies.size(), 1);
}

TEST_F(Effects, AnEndedOneStaysAwayWhenItsPageIsShownAgainAndALightComesBack)
{
    const auto page = panel->add<CustomBehavior>();
    const auto centre = add<Sprite>();
    EffectSlot burst{page.get()}, sweep{page.get()}, light{page.get()};
    burst.play("ui_burst", centre);
    sweep.play("ui_sparkle", centre, 3);
    light.show("ui_ring", centre);
    load();
    ASSERT_TRUE(burst.node()->activeInTree() && sweep.node()->activeInTree());

    // Hiding and showing the page separates the two kinds: what was started by play() has had its
    // time and stays away, with or without a duration, while what show() put there comes back.
    panel->setActive(false);
    panel->setActive(true);
    EXPECT_FALSE(burst.node()->activeInTree());
    EXPECT_FALSE(sweep.node()->activeInTree());
    EXPECT_TRUE(light.node()->activeInTree());
    burst.play("ui_burst", centre);
    EXPECT_TRUE(burst.node()->activeInTree());
}

class TimedEffects : public Effects {
protected:
    TimedEffects()
    {
        pool->PoolName = "UIEffectPool";
        pool->blueprintObjName = "uieffectnode";
        MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
        // The pool gets its blueprint by this load, so it must be done before a test plays
        // anything.
        load();
    }

    Ref<UIEffectNode> play(float duration, float interval, float delay)
    {
        return Global::ShowUIEffectPanel(sparkle, duration, interval, delay, false,
                                         [this] { ++ends; });
    }
    // Returns for each of the next seconds whether the effect is seen in its middle: '*' or '.'.
    Text watch(int seconds)
    {
        Text seen;
        while (seconds-- > 0) {
            // Looks in the middle of a second, 25 frames from either edge, so that an effect which
            // starts or ends on a full second is not met while it changes.
            frames(25);
            const Ref<Node> copy = root->findBelow(sparkle);
            seen += copy && copy->activeInTree() ? '*' : '.';
            frames(25);
        }
        return seen;
    }

    const Ref<ObjectPool> pool = add<ObjectPool>();
    int ends = 0;
};

TEST_F(TimedEffects, ShowAfterTheirDelayForTheirDuration)
{
    const auto holder = play(2, 0, 1);
    load();
    EXPECT_EQ(watch(4), ".**.");
    // The holder has gone back to the pool by itself. Ending it once more must not call back
    // again, so ends stays at 1.
    EXPECT_EQ(pool->CacheCount(), 1);
    holder->DestroyNow();
    EXPECT_EQ(ends, 1);
}

TEST_F(TimedEffects, RepeatUntilTheyAreEnded)
{
    const auto holder = play(1, 2, 0);
    load();
    // One second in sight and two of pause repeat every three seconds, so the effect is seen in
    // the first and the fourth.
    EXPECT_EQ(watch(5), "*..*.");
    // Replaces the callback as well: the sum of 10 at the end shows that the old one, which adds
    // 1, was not called. A duration of 0 keeps the effect until it is ended.
    holder->SetEffect(sparkle, 0, 0, 0, false, [this] { ends += 10; });
    EXPECT_EQ(watch(3), "***");
    holder->DestroyNow();
    EXPECT_EQ(watch(1), ".");
    EXPECT_EQ(ends, 10);
}

TEST_F(TimedEffects, HolderThatIsUsedAgainKnowsNothingOfItsLastEffect)
{
    const auto holder = play(1, 0, 0);
    holder->DestroyNow();  // ends while the effect is still being loaded
    ASSERT_EQ(play(1, 0, 1), holder);
    load();
    // The load asked for by the first use must not add its copy to the second one, so there is one
    // child and not two.
    EXPECT_EQ(holder->node()->childCount(), 1);

    holder->DestroyNow();  // ends during the delay
    ASSERT_EQ(play(1, 0, 3), holder);
    // The new delay of 3 counts from its own start, and nothing is left of the delay before. Each
    // of the three uses has ended once.
    EXPECT_EQ(watch(5), "...*.");
    EXPECT_EQ(ends, 3);
}

TEST_F(TimedEffects, AreDrawnOverAnOpenWindow)
{
    const auto window = add<Sprite>();
    window->setSpriteName("box");
    const auto holder = Global::ShowUIEffectPanel("flower_999_effect", 5);
    load();
    frames(10);
    const auto petals = holder->node()->below<Renderer>();
    ASSERT_TRUE(petals && window->drawCall());
    EXPECT_GT(petals->sharedMaterial()->renderQueue(), window->drawCall()->renderQueue());
}

TEST_F(TimedEffects, HiddenHolderEnds)
{
    const auto holder = play(1, 1, 0);
    load();
    // With an interval this effect would go on repeating; hiding the node above the holder must
    // end it, and only once.
    holder->node()->parent()->setActive(false);
    frames(60);
    EXPECT_EQ(ends, 1);
}

TEST_F(TimedEffects, ThatOfAPanelWhichHasEndedIsNobodys)
{
    constexpr int32_t function = 1038, another = 1034;
    row(JsonDB::system_openDBDict, function)._effect_t_uiid = sparkle + "|1|0";
    SystemOpenUtil::SetUIEffectNode(function);
    load();
    pass(1.5);
    ASSERT_EQ(pool->CacheCount(), 1);
    // Takes the holder which the panel's effect has just given back. When the panel then turns to
    // another function, it must not end what is no longer its own, so ends stays 0.
    play(5, 0, 0);
    SystemOpenUtil::SetUIEffectNode(another);
    EXPECT_EQ(ends, 0);
}

TEST_F(TimedEffects, OneThatCannotBeLoadedEnds)
{
    allowError("effect_unknown");
    const auto end = [this] { ++ends; };
    EXPECT_TRUE(Global::ShowUIEffectPanel("effect_unknown", 2, 0, 0, false, end));
    // The callback may not come within the call, since the caller has not received the holder yet;
    // it follows within two frames.
    EXPECT_EQ(ends, 0);
    frames(2);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(pool->CacheCount(), 1);
}

class RenderOrder : public Screen {
protected:
    RenderOrder()
    {
        centre->setSpriteName("box");
        centre->setDepth(5);
        mesh->setSharedMaterial(shared);
    }

    // Adds a text, so that another draw call comes before that of the sprite.
    void addTextBehind() { add<Label>()->setText("text"); }
    // Needs a frame to have passed with the sprite enabled, as the draw call comes from the
    // drawing.
    int queue() const { return centre->drawCall()->renderQueue(); }

    const Ref<Sprite> centre = add<Sprite>();
    const Ref<Node> model = addNode(panel);
    const Ref<MeshRenderer> mesh = addNode(model)->add<MeshRenderer>();
    const Ref<Material> shared = make<Material>();
};

TEST_F(RenderOrder, EffectFollowsItsSpriteInTheSameFrame)
{
    UIEffectManager::Instance().SetUICenterSprite(model, centre, true);
    frames(1);
    const int before = queue();
    EXPECT_EQ(shared->renderQueue(), before);
    addTextBehind();
    frames(1);
    // The text takes a draw call before the sprite, which moves the sprite's queue up by one, and
    // one frame must be enough for the effect to follow.
    EXPECT_EQ(shared->renderQueue(), before + 1);

    shared->setRenderQueue(7);
    frames(2);
    EXPECT_EQ(shared->renderQueue(), 7) << "materials are touched only when the queue changes";
}

TEST_F(RenderOrder, ModelWaitsForItsSpriteAndLeavesSharedMaterialsAlone)
{
    const auto order = model->add<RenderQueueBySprite>();
    order->centerSprite = centre;
    order->useSharedMaterial = false;
    order->_controlShowByRenderQ = true;
    // A sprite that is not drawn has no queue to follow, so the model is hidden until it has one.
    centre->setEnabled(false);
    frames(2);
    EXPECT_FALSE(mesh->node()->active());
    centre->setEnabled(true);
    frames(2);
    EXPECT_TRUE(mesh->node()->active());
    // The model's own material takes the queue, while the shared one, which other renderers may
    // use, keeps its value.
    EXPECT_EQ(mesh->material()->renderQueue(), queue());
    EXPECT_NE(shared->renderQueue(), queue());
}

TEST_F(RenderOrder, LateRenderersAreFoundAfterTheDelay)
{
    const auto picture = add<TextureWidget>();
    picture->setMainTexture(make<Texture>());
    const auto order = model->add<RenderQueueByTexture>();
    order->centerTexture = picture;
    order->delayUpdate = true;
    order->EditorUpdate();
    // Added after the first search for renderers, so only the delayed one can find it: not yet
    // after 15 frames, but after 25.
    const auto late = addNode(model)->add<MeshRenderer>();
    late->setSharedMaterial(make<Material>());
    frames(15);
    EXPECT_NE(late->sharedMaterial()->renderQueue(), picture->drawCall()->renderQueue());
    frames(10);
    EXPECT_EQ(late->sharedMaterial()->renderQueue(), picture->drawCall()->renderQueue());
}

TEST_F(RenderOrder, FixedPlaceIsTakenAtTheStartAndWhenAskedAgain)
{
    const auto place = mesh->node()->add<SortingLayerController>();
    place->mRenderQueue = 3100;
    frames(1);
    EXPECT_EQ(shared->renderQueue(), 3100);
    // Sets the material but leaves mRenderQueue at 3100, which mUpdate then applies again.
    place->SetRenderQueue(3200);
    frames(1);
    EXPECT_EQ(shared->renderQueue(), 3200);
    place->mUpdate = true;
    frames(1);
    EXPECT_EQ(shared->renderQueue(), 3100);
}

TEST(MaterialQueue, IsCountedFromTheStartOfItsRange)
{
    const auto material = make<Material>(make<Shader>());
    // The start of the range replaces the material's own offset: 2460 lies in the range from 2450
    // and becomes 2455. A queue that is 2455 already stays so, which means that repeated calls do
    // not add up.
    for (const auto& [own, changed] : {std::pair(1999, 1005),
                                       {2000, 2005},
                                       {2460, 2455},
                                       {2455, 2455},
                                       {3999, 3005},
                                       {4000, 4005}}) {
        material->setRenderQueue(own);
        MaterialChanger::OverrideQueue(material, 5);
        EXPECT_EQ(material->renderQueue(), changed);
    }
    // A negative number takes the override away: the shader's own queue returns and the keyword is
    // switched off.
    MaterialChanger::OverrideQueue(material, -1);
    EXPECT_EQ(material->renderQueue(), material->shader()->renderQueue());
    EXPECT_FALSE(material->keyword("BOOL_OVERRIDE_QUEUE"));
}

}
