#pragma once

#include "engine/names.h"
#include "engine/platform/input.h"

namespace engine {
class Label;
}

// The eye and finger of a player, for roads and tests. They find a widget by its node's name or by
// the text of its label. If that isn't enough, a path helps: "bagpanel/close_btn" is a "close_btn"
// anywhere below a "bagpanel".
namespace sandbox::Finger {

List<Ref<Node>> allShown(std::string_view widget);
Ref<Node> shown(std::string_view widget);  // the first one that is shown; none if all are hidden
// The first one that a tap reaches; none if all are hidden or covered.
Ref<Node> reachable(std::string_view widget);
Text read(std::string_view widget);  // the text of its label without markup, or "(not shown)"

// Whether `node` is `outer` or lies below it.
bool isWithin(Ref<Node> node, const Ref<Node>& outer);

Vec2 middleOf(const Ref<Node>& widget);  // in pixels of the screen
// Returns the place of the first link whose address contains `kind`.
std::optional<Vec2> linkIn(const Ref<Label>& text, std::string_view kind);

// Touches the screen at the widget's middle, even if something else covers it there. A tap is the
// phase Began in one frame and Ended in the next.
void touch(const Ref<Node>& widget, Phase phase);
void replaceTyped(const Text& text);  // replaces the text of the input that has the keyboard

}
