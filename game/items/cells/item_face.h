#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}
namespace InterMsg {
struct InterItem;
}

// What all kinds of item cells show alike.
namespace itemFace {

Ref<InterMsg::InterItem> heldAt(int32_t position);  // by the hero; none before he is there

void showStars(const Ref<Node>& holder, int32_t count);  // so many of its children
void showSuitKind(const Ref<Label>& label,
                  int32_t typeId);  // hidden but for a fashion suit's piece

// How a piece of equipment compares with what the hero wears: at that position, or for a growth
// system in its own slot. `item` is the piece itself, where he holds it.
enum class Verdict { None, Better, Worse, Forbidden };
Verdict judge(int32_t typeId, int32_t wornPosition, const Ref<InterMsg::InterItem>& item);

}
