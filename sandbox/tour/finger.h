#pragma once

#include "engine/names.h"
#include "engine/platform/input.h"

namespace engine {
class Label;
}

// A player's eye and finger, for roads and tests. A widget is told by its node's name or by the
// text of its label, and where that isn't enough by a path: "bagpanel/close_btn" is a "close_btn"
// anywhere below a "bagpanel".
namespace sandbox::Finger {

List<Ref<Node>> allShown(std::string_view widget);
Ref<Node> shown(std::string_view widget);      // the first one; none while all are hidden
Ref<Node> reachable(std::string_view widget);  // none while all are hidden or covered
Text read(std::string_view widget);            // its label without markup, or "(not shown)"

Vec2 middleOf(const Ref<Node>& widget);  // on the screen
// Where a tap meets the first link that holds `kind`.
std::optional<Vec2> linkIn(const Ref<Label>& text, std::string_view kind);

// In the widget's middle, whatever lies there. A tap is Began in one frame and Ended in the next.
void touch(const Ref<Node>& widget, Phase phase);
void replaceTyped(const Text& text);  // in the input that has the keyboard

}
