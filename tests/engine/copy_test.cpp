/*
 * Fills a template with one value of many kinds, instantiates it and compares the copy field by
 * field. References to nodes and components within the template must lead to their counterparts in
 * the copy, while references to things outside stay as they are. Holder's two methods for its
 * hidden field are defined here as well.
 */
#include "tests/engine/holder.h"

#include "engine/scene/scene.h"

#include <gtest/gtest.h>

namespace engine {

// The test reaches the hidden field through this pair, to see that a field without public access
// is copied too.
void Holder::setSecret(int secret)
{
    secret_ = secret;
}

int Holder::secret() const
{
    return secret_;
}

TEST(Copy, TakesOverWhatBelongsToTheTemplate)
{
    const Ref<Node> outside = Node::createTemplate("outside");
    const Ref<Node> source = Node::createTemplate("source");
    const Ref<Node> child = Node::create("child", source);
    const auto holder = source->add<Holder>(), other = child->add<Holder>();
    holder->number = 7;
    holder->text = "text";
    holder->place = {1, 2, 3};
    holder->color = Color{0, 1, 0, 1};
    holder->setSecret(9);
    holder->inner = child;
    holder->outer = outside;
    holder->other = other;
    // The two holders refer to each other, so the copying has to cope with a circle.
    other->other = holder;
    // Mixes a node from within, one from outside and none, since the list's items are to be
    // treated one by one.
    holder->nodes = {child, outside, nullptr};
    holder->link = {"one", child};
    holder->links = {{"one", child}, {"two", outside}};
    holder->asset = make<Asset>();
    holder->note->number = 1;
    holder->notes = {make<Note>()};
    holder->counts.set("a", 1);
    holder->callback = [] {};
    *holder->state = 5;
    child->setTag("tag");
    child->setLayer(9);
    child->setLocalPosition({0, 5, 0});

    // The copy gets a parent that is itself a template.
    const Ref<Node> copy = instantiate(source, Node::createTemplate("shelf"));
    const Ref<Node> newChild = copy->find("child");
    const auto made = copy->component<Holder>();

    EXPECT_EQ(made->number, 7);
    EXPECT_EQ(made->text, "text");
    EXPECT_EQ(made->place, Vec3(1, 2, 3));
    EXPECT_EQ(made->color, holder->color);
    EXPECT_EQ(made->secret(), 9);
    // An asset is shared: the copy refers to the same object.
    EXPECT_EQ(made->asset, holder->asset);
    EXPECT_EQ(newChild->tag(), "tag");
    EXPECT_EQ(newChild->layer(), 9);
    EXPECT_EQ(newChild->position(), Vec3(0, 5, 0));

    EXPECT_EQ(made->inner, newChild);
    EXPECT_EQ(made->outer, outside);
    EXPECT_EQ(made->other, newChild->component<Holder>());
    // Going there and back must end at the copy's own holder, not at the template's.
    EXPECT_EQ(made->other->other, made);
    ASSERT_EQ(made->nodes.size(), 3);
    EXPECT_EQ(made->nodes[0], newChild);
    EXPECT_EQ(made->nodes[1], outside);
    EXPECT_FALSE(made->nodes[2]);
    EXPECT_EQ(made->link.node, newChild);
    ASSERT_EQ(made->links.size(), 2);
    EXPECT_EQ(made->links[0].node, newChild);
    EXPECT_EQ(made->links[1].name, "two");
    // Lists are shared handles, so this would empty the template's list if the copy had merely
    // taken over the handle.
    made->nodes.clear();
    EXPECT_EQ(holder->nodes.size(), 3);

    // Records, maps, callbacks and `Fresh` fields aren't copied, but begin as constructed.
    EXPECT_EQ(made->note->number, 0);
    EXPECT_TRUE(made->notes.empty());
    EXPECT_TRUE(made->counts.empty());
    EXPECT_FALSE(made->callback);
    EXPECT_EQ(*made->state, 0);
}

}
