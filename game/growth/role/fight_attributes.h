#pragma once

#include "ui/kit/any_node.h"

namespace InterMsg {
struct InterGhost;
}
class AttributeRow;

// Lists the fight attributes of a character: the player's own, or another player's as his record
// tells them.
void showFightAttributes(const AnyNode& grid, const Ref<AttributeRow>& blueprint,
                         const InterMsg::InterGhost& character);
