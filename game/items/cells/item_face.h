#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}
namespace InterMsg {
struct InterItem;
}

// What all kinds of item cells have in common.
namespace itemFace {

Ref<InterMsg::InterItem> heldAt(int32_t position);  // the hero's item; none before there is a hero

void showStars(const Ref<Node>& holder, int32_t count);  // shows the first `count` children
// The label is hidden unless the item belongs to a fashion suit.
void showSuitKind(const Ref<Label>& label, int32_t typeId);

// Compares a piece of equipment with what the hero wears at `wornPosition`. A piece of a growth
// system is compared with that in its own slot. `item` is the piece, if the hero holds it.
enum class Verdict { None, Better, Worse, Forbidden };
Verdict judge(int32_t typeId, int32_t wornPosition, const Ref<InterMsg::InterItem>& item);

}
