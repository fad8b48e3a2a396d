#pragma once

#include "engine/scene/node.h"

namespace engine {

class Label;
struct Class;

// Adds a widget of that class to a node, with all that it needs to be seen and used: a slider gets
// its bar, an input its line of text, a button its face. Without a class, a node becomes a button
// if its name contains that word.
Ref<Component> furnish(const Ref<Node>& node, const Class* widget);

// captionOf() returns the node's own label, or the one that stands on it and is made if it is
// missing. setCaption() also sets its text, and returns the label's node.
Ref<Label> captionOf(const Ref<Node>& node);
Ref<Node> setCaption(const Ref<Node>& node, const Text& text);

// Changes the size of the node's widget. Parts that cover the whole widget go on doing so, and a
// scroll view shows an area of that size.
void resize(const Ref<Node>& node, Vec2 size);

// Changes the depth of the node's widget, and of the parts on it by as much.
void raise(const Ref<Node>& node, int depth);

// Gives the node a collider that covers what is seen of it.
void makeTouchable(const Ref<Node>& node);

// Returns the area that the node covers, seen from the node: that of its clipping panel or its
// widget, or else that of its children.
Rect extentOf(const Ref<Node>& node);

// Places `nodes` below each other, column by column, where none of `others` stands. Returns `area`,
// or if that is empty, the area that all of them cover.
Rect stack(const List<Ref<Node>>& nodes, const List<Ref<Node>>& others, Vec2 area);

}
