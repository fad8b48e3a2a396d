/*
 * Checks how pools register under a name, make objects ahead, lend them and take them back. A test
 * first creates its pools, then calls finishUpdateCheck, which opens them; until then Spawn yields
 * null. The PoolManager is shared by all tests, so each test must remove its pools at the end.
 */
#include "assets/pools/object_pool.h"
#include "assets/pools/pool_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "tests/boot/test_package.h"

#include <gtest/gtest.h>

namespace {

struct Pools : testing::Test {
    TestPackage package;
    Ref<PoolManager> pools = PoolManager::Instance();
    Ref<Node> node = Node::create("pools");

    Pools() { package.addTemplate("label", "{text: }"); }
    // Destroying the parent takes the pools along and frees their names for the next test.
    ~Pools() override { destroyNow(node); }

    // The node's name becomes the pool's name. The limits must be set before finishUpdateCheck,
    // since objects are made ahead there.
    Ref<ObjectPool> pool(const Text& name, int preload, int limit, const Text& blueprint = "label")
    {
        const Ref<ObjectPool> pool = Node::create(name, node)->add<ObjectPool>();
        pool->blueprintObjName = blueprint;
        pool->mPreLoadCount = preload;
        pool->mLimitCacheCount = limit;
        return pool;
    }
    void finishUpdateCheck()
    {
        MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
        package.load();
    }
};

TEST_F(Pools, OpenWithTheirTemplateAndTheObjectsMadeAhead)
{
    // Making ahead ends once the limit is passed, so 5 wanted with a limit of 2 gives 3.
    struct {
        int preload, limit, made;
    } const cases[] = {{5, 2, 3}, {2, 10, 2}, {0, 1, 0}};
    std::vector<Ref<ObjectPool>> opened;
    for (const auto& [preload, limit, made] : cases)
        opened.push_back(pool("p" + std::to_string(preload), preload, limit));
    pool("broken", 1, 1, "missing");
    EXPECT_FALSE(pools->Spawn("p5"));

    finishUpdateCheck();
    for (size_t i = 0; i < opened.size(); ++i)
        EXPECT_EQ(opened[i]->CacheCount(), cases[i].made) << opened[i]->PoolName;
    // The pool without a template is not registered.
    EXPECT_EQ(pools->Count(), 3);
    EXPECT_FALSE(pools->Spawn("broken"));
}

TEST_F(Pools, LendObjectsAndTakeThemBack)
{
    const Ref<ObjectPool> labels = pool("labels", 1, 1);
    finishUpdateCheck();
    const Ref<Node> head = Node::create("head", node);
    const Ref<Node> first = pools->Spawn("labels", head), second = pools->Spawn("labels");
    EXPECT_EQ(first->parent(), head);
    EXPECT_EQ(second->parent(), labels->node());
    EXPECT_TRUE(first->active());

    // The second return of the same object must not count twice. With room for one idle object,
    // the other is destroyed.
    for (const Ref<Node>& label : {first, second, first})
        pools->Recycle("labels", label);
    EXPECT_EQ(labels->CacheCount(), 1);
    EXPECT_EQ(labels->UsingCount(), 0);
    EXPECT_FALSE(first->active());
    EXPECT_TRUE(second->dying());

    destroyNow(first);  // somebody who still holds the object destroys it
    // The idle object is gone, so Spawn has to skip it and make a new one.
    const Ref<Node> fresh = pools->Spawn("labels"), lost = pools->Spawn("labels");
    ASSERT_TRUE(fresh);
    destroy(lost);
    pools->RecycleAll("labels");
    EXPECT_EQ(labels->CacheCount(), 1);
    EXPECT_EQ(labels->UsingCount(), 0);
}

TEST_F(Pools, HideIdleObjectsByTheirScaleWhereToldSo)
{
    const Ref<ObjectPool> labels = pool("labels", 1, 1);
    labels->UseScaleMode = true;
    finishUpdateCheck();
    const Ref<Node> label = labels->node()->child(0);
    // Idle objects stay active here and are hidden by a scale of zero.
    EXPECT_TRUE(label->active());
    EXPECT_EQ(label->localScale(), Vec3());
    EXPECT_EQ(pools->Spawn("labels"), label);
    EXPECT_EQ(label->localScale(), Vec3(1, 1, 1));
}

TEST_F(Pools, KeepTheirNameFromOthers)
{
    const Ref<ObjectPool> first = pool("labels", 0, 1), second = pool("labels", 0, 1);
    finishUpdateCheck();
    EXPECT_EQ(pools->ObjectPools.at("labels"), first);
    // The name belongs to the pool that came first, so the end of the second must not remove it.
    destroyNow(second->node());
    EXPECT_TRUE(pools->ContainsKey("labels"));
    // Hung outside the pool's node, so only the pool itself can take it down when it ends.
    const Ref<Node> label = pools->Spawn("labels", node);
    destroyNow(first->node());
    EXPECT_FALSE(pools->ContainsKey("labels"));
    EXPECT_TRUE(!label || label->dying());

    const Ref<Node> stray = Node::create("stray", node);
    // No pool has this name any more, and an object returned to it is destroyed.
    pools->Recycle("labels", stray);
    EXPECT_TRUE(stray->dying());
}

}
