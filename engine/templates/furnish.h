#pragma once

#include "engine/scene/node.h"

namespace engine {

class Label;
struct Class;

// Puts the widget of that class on a node, with all that it needs to be seen and used: a slider its
// bar, an input its line of text, a button its face. Without a class the node's name decides.
Ref<Component> furnish(const Ref<Node>& node, const Class* widget);

// The text of a label, or the one that stands on any other node.
Ref<Label> captionOf(const Ref<Node>& node);
Ref<Node> setCaption(const Ref<Node>& node, const Text& text);

// What covers the whole node keeps doing so; a scroll view shows that much.
void resize(const Ref<Node>& node, Vec2 size);

// Changes the depth of the node's widget; what lies on it goes along.
void raise(const Ref<Node>& node, int depth);

// Gives the node a collider that covers what is seen of it.
void makeTouchable(const Ref<Node>& node);

// What the node's widget covers, and what is below it, around the node.
Rect extentOf(const Ref<Node>& node);

// Puts nodes below each other, column by column, where none of the others stands. Returns the area
// that all of them cover, with the given one, which is empty when it is free.
Rect stack(const List<Ref<Node>>& nodes, const List<Ref<Node>>& others, Vec2 area);

}
