/*
 * Tries out small helpers for nodes: showing, placing, attaching, delaying and calling methods by
 * name. Components that act over time are driven by frames(), in steps of a tenth of a second. The
 * attachment tests build a template first and then look at its live copy, since the components do
 * their work there.
 */
#include "core/events/method_list.h"
#include "core/scene/attachments.h"
#include "core/scene/transform_helpers.h"
#include "core/time/delays.h"

#include "engine/scene/scene.h"
#include "engine/widgets/panel.h"
#include "tests/core/sum.h"

#include <gtest/gtest.h>

namespace {

// Counts how often its node is really switched on.
struct Counter : Component {
    int shown = 0;
    void onEnable() override { ++shown; }
};

void frames(int count)
{
    for (int i = 0; i < count; ++i)
        App::step(0.1);
}

TEST(SceneNodes, ShowOnlyWhatIsHidden)
{
    const Ref<Node> node = Node::create("node");
    const Ref<Counter> counter = node->add<Counter>();
    SceneNodeExpand::BQShow(node);
    // The node was active already, so BQShow must not enable it a second time. BQHideShow does so
    // on purpose.
    EXPECT_EQ(counter->shown, 1);
    SceneNodeExpand::BQHideShow(node);
    EXPECT_EQ(counter->shown, 2);
    SceneNodeExpand::BQSwitchActive(node);
    EXPECT_FALSE(node->active());
    // An empty reference is accepted and does nothing.
    SceneNodeExpand::BQShow({});
    SceneNodeExpand::BQHide({});
}

TEST(Transforms, ChangeOnePartAndKeepTheRest)
{
    const Ref<Node> node = Node::create("node");
    TransformExpand::BQSetXYZ(node, 1, 2, 3);
    EXPECT_EQ(TransformExpand::BQSetY(node, 7), node);
    EXPECT_EQ(node->localPosition(), Vec3(1, 7, 3));
    // The setters return their node, so calls can be nested.
    TransformExpand::BQSetScaleZ(TransformExpand::BQSetScaleXY(node, 4, 5), 6);
    EXPECT_EQ(node->localScale(), Vec3(4, 5, 6));
    TransformUtil::SetEulerAnglesZ(node, 90);
    TransformExpand::BQSetEulerAnglesY(node, 30);
    // Angles are compared with a tolerance, as they needn't come back exactly.
    EXPECT_NEAR(node->localEuler().z, 90, 0.01);
    EXPECT_NEAR(node->localEuler().y, 30, 0.01);
    TransformExpand::BQReset(node);
    EXPECT_EQ(node->localPosition(), Vec3());
    EXPECT_EQ(node->localScale(), Vec3(1, 1, 1));
}

TEST(Attachments, FollowAndEndTogether)
{
    const Ref<Node> screen = Node::createTemplate("screen");
    const Ref<Node> follower = Node::create("follower", screen);
    const Ref<Node> panel = Node::create("panel", screen);
    const Ref<Node> leader = Node::create("leader", screen);
    // The references point at nodes of the template and must lead to their copies after
    // instantiate().
    const auto connection = leader->add<TransformConnect>();
    connection->target = follower;
    connection->toPanel = panel->add<Panel>();
    const Ref<Node> live = instantiate(screen);
    const Ref<Node> livePanel = live->find("panel"), liveLeader = live->find("leader");
    // The follower began beside the panel and now hangs below it.
    const Ref<Node> liveFollower = livePanel->find("follower");
    ASSERT_TRUE(liveFollower);

    liveLeader->setPosition({3, 4, 5});
    frames(2);
    EXPECT_EQ(liveFollower->position(), Vec3(3, 4, 5));
    liveLeader->setActive(false);
    // Hiding needs no frame, unlike following.
    EXPECT_FALSE(liveFollower->active());
    destroy(liveLeader);
    frames(2);
    // The reference turns empty once the follower has been destroyed along with its leader.
    EXPECT_FALSE(liveFollower);
}

TEST(Attachments, FastenByName)
{
    const Ref<Node> parent = Node::createTemplate("parent");
    const Ref<Node> sword = Node::create("sword", parent), hand = Node::create("hand", parent);
    sword->setLocalPosition({9, 9, 9});
    const auto attach = Node::create("attach", parent)->add<AttachTransform>();
    attach->selfName = "sword";
    attach->followTargetName = "hand";
    const Ref<Node> live = instantiate(parent);
    frames(2);
    // The sword has become a child of the hand, and its old offset of 9 is gone.
    EXPECT_EQ(live->find("hand/sword")->localPosition(), Vec3());
}

TEST(Delays, ShowTheirNodeLaterAndAgain)
{
    const Ref<Node> node = Node::create("node");
    node->add<Delay>()->delayTime = 0.5;
    for (int round = 0; round < 2; ++round) {
        // Adding the Delay hides the node at once, and in the second round BQHideShow starts the
        // wait anew.
        EXPECT_FALSE(node->active());
        // Three frames make 0.3 seconds, short of the 0.5 set above. Twelve more go well past it.
        frames(3);
        EXPECT_FALSE(node->active());
        frames(12);
        EXPECT_TRUE(node->active());
        SceneNodeExpand::BQHideShow(node);
    }
}

TEST(MethodMaps, CallByNameWhoIsStillThere)
{
    const Ref<Node> first = Node::create("first"), second = Node::create("second");
    const Ref<Sum> sum = first->add<Sum>();
    second->add<Sum>();
    const auto add = make<GameMethod>(first, "Add"), gone = make<GameMethod>(second, "Add");
    MethodMap methods;
    methods.Add(5, add);
    methods.Add(5, make<GameMethod>(first, "Add"));  // adds the same method a second time
    methods.Add(5, gone);
    destroyNow(second);
    methods.Excute(5, 3);
    // The total is 3 and not 6, so the equal method was kept once. The one whose node is destroyed
    // is skipped without a fault.
    EXPECT_EQ(sum->total, 3);

    methods.Remove(5, add);
    EXPECT_TRUE(methods.Contains(5));
    methods.Remove(5, gone);
    // The number goes with its last method, and calling it afterwards is a fault.
    EXPECT_FALSE(methods.Contains(5));
    EXPECT_THROW(methods.Excute(5, {}), KeyFault);
}

}
