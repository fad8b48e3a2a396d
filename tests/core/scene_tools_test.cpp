/*
 * Tests scene components and developer tools: mouse events, drawing order, listing of nodes,
 * planting and replay. Most of them act during a frame, so a test sets them up, runs App::step()
 * and then looks at the result. Input, clock and message bus are shared by the whole program, and
 * the tests put back what they change there.
 */
#include "core/diagnostics/developer_tools.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/events/mouse_event_dispatch.h"
#include "core/scene/sorting_object.h"

#include "engine/assets/bundle.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(MouseButtons, AreTold)
{
    std::vector<int32_t> codes;
    // Kept in a variable because the same handler is needed to remove it again.
    const EventHandler listener =
        Callback<Value>([&](const Value& code) { codes.push_back(code.exact<int32_t>()); });
    MsgDispatch::AddListener(LocalMsgType::Mouse_Click, listener);
    const Ref<Node> node = Node::create("mouse");
    node->add<MouseEventDispatch>();
    // Feeds the key changes, runs one frame and returns only the codes of that frame.
    const auto inFrame = [&](std::initializer_list<KeyChange> changes) {
        codes.clear();
        for (const KeyChange& change : changes)
            Input::feed(change);
        App::step(0.02);  // sends the events of the buttons to the bus
        // The bus hands out its messages in its own frame, which is run by hand here.
        Ref<MsgModule>(MsgDispatch::instance())->onFrame();
        return codes;
    };
    // Codes come in the order of the buttons, not of the input: tens for the left, twenties for
    // the right. A press gives 10 and also 12, which is repeated while the button is held, and a
    // release gives 11 alone.
    EXPECT_THAT(inFrame({{Key::Mouse1, true}, {Key::Mouse0, true}}), ElementsAre(10, 12, 20, 22));
    EXPECT_THAT(inFrame({}), ElementsAre(12, 22));
    EXPECT_THAT(inFrame({{Key::Mouse0, false}, {Key::Mouse1, false}}), ElementsAre(11, 21));
    EXPECT_THAT(inFrame({}), IsEmpty());
    MsgDispatch::RemoveListener(LocalMsgType::Mouse_Click, listener);
    destroyNow(node);
}

TEST(SortingObject, OrdersTheRendererOfItsNode)
{
    const Ref<Node> node = Node::create("model");
    const Ref<Renderer> renderer = node->add<MeshRenderer>();
    node->add<PirrowSortingObject>()->sortIndex = 7;
    // A node without a renderer must get through the frame without a fault.
    const Ref<Node> bare = Node::create("bare");
    bare->add<PirrowSortingObject>();
    App::step(0.02);
    EXPECT_EQ(renderer->sortingOrder, 7);
    destroyNow(node);
    destroyNow(bare);
}

TEST(SceneGraphExtractor, ListsANodeAndAllBelow)
{
    const Ref<Node> root = Node::createTemplate("root");
    const Ref<Node> child = Node::create("child", root), other = Node::create("other", root);
    const Ref<Node> inner = Node::create("inner", child);
    const auto ids = make<SceneGraphExtractor>(root)->SceneNodeIDs;
    // Each child is followed by its own children before the next one: `inner` comes before
    // `other`.
    EXPECT_THAT(std::vector(ids.view().begin(), ids.view().end()),
                ElementsAre(root->instanceId(), child->instanceId(), inner->instanceId(),
                            other->instanceId()));

    // An asset that isn't a node gives no node ids, but its other list is still filled.
    const auto none = make<SceneGraphExtractor>(make<Asset>());
    EXPECT_TRUE(none->SceneNodeIDs.empty());
    EXPECT_EQ(none->MemObjectIDs.size(), 6);
}

TEST(Planter, PutsATreeAtEachMarkedPlace)
{
    const TemporaryFolder package;
    // The layout sets the scale to 5, so that the planter's own scale can be told from it below.
    const Text name = "baum ld1(enhanced)", layout = name + ": {scale: 5}";
    const Bytes bundle = Bundle::write(std::vector<ResourceFile>{
        {name + ".template", {}}, {"tree.yaml", {layout.begin(), layout.end()}}});
    package.write("and/ab/" + name + ".assetbundle",
                  {reinterpret_cast<const char*>(bundle.data()), bundle.size()});
    const Ref<Node> garden = Node::create("garden");
    const auto plant = [&](const char* place) {
        const Ref<Planter> planter = Node::create("planter", garden)->add<Planter>();
        // Gives the new planter a frame to start before it is asked to plant.
        App::step(0.02);
        planter->PlantAt(place);
    };
    const Ref<Node> first = Node::create("PlantPos_00", garden),
                    second = Node::create("PlantPos_01", garden);
    plant("PlantPos_01");
    // With only two of the places 00 to 02 present, nothing is planted, not even at a place that
    // exists.
    EXPECT_EQ(second->childCount(), 0) << "a place is missing";

    Node::create("PlantPos_02", garden);
    plant("PlantPos_00");
    EXPECT_EQ(first->childCount(), 0) << "there is no such tree";
    plant("PlantPos_01");
    ASSERT_EQ(second->childCount(), 1);
    // The planter's scale of 0.3 replaces the 5 of the layout.
    EXPECT_EQ(second->child(0)->localScale(), Vec3(0.3f, 0.3f, 0.3f));
    destroyNow(garden);
}

TEST(QuarnReplay, SetsThePaceAndBeginsTheSceneAnew)
{
    const Ref<Node> node = Node::create("replay");
    node->add<QuarnReplay>()->播放速度 = 2;
    App::step(0.1);
    EXPECT_EQ(Clock::timeScale(), 2);
    // Space begins the scene anew, which destroys the node within the next two frames.
    Input::feed(KeyChange{Key::Space, true});
    App::step(0.1);
    App::step(0.1);
    EXPECT_FALSE(node);
    Input::feed(KeyChange{Key::Space, false});
    // Key and time scale outlive the scene, so later tests would feel them.
    Clock::setTimeScale(1);
}

}
