#include "core/developer_tools.h"
#include "core/event_bus.h"
#include "core/event_ids.h"
#include "core/mouse_event_dispatch.h"
#include "core/sorting_object.h"

#include "engine/input.h"
#include "engine/renderer.h"
#include "engine/scene.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(MouseButtons, AreTold)
{
    std::vector<int32_t> codes;
    const EventHandler listener =
        Callback<Value>([&](const Value& code) { codes.push_back(code.exact<int32_t>()); });
    MsgDispatch::AddListener(LocalMsgType::Mouse_Click, listener);
    const Ref<Node> node = Node::create("mouse");
    node->add<MouseEventDispatch>();
    const auto inFrame = [&](std::initializer_list<KeyChange> changes) {
        codes.clear();
        for (const KeyChange& change : changes)
            Input::feed(change);
        App::step(0.02);  // posts them
        Ref<MsgModule>(MsgDispatch::instance())->onFrame();
        return codes;
    };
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
    EXPECT_THAT(std::vector(ids.view().begin(), ids.view().end()),
                ElementsAre(root->instanceId(), child->instanceId(), inner->instanceId(),
                            other->instanceId()));

    const auto none = make<SceneGraphExtractor>(make<Asset>());
    EXPECT_TRUE(none->SceneNodeIDs.empty());
    EXPECT_EQ(none->MemObjectIDs.size(), 6);
}

}
