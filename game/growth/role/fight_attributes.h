#pragma once

#include "ui/kit/any_node.h"

namespace InterMsg {
struct InterGhost;
}
class AttributeRow;

// Lists what a character fights with: the own one, or another player as his record tells.
void showFightAttributes(const AnyNode& grid, const Ref<AttributeRow>& blueprint,
                         const InterMsg::InterGhost& character);
