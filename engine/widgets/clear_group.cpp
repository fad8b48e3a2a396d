#include "engine/widgets/clear_group.h"

#include "engine/scene/node.h"
#include "engine/widgets/widget.h"

namespace engine {

// The search begins above the node, because a widget that is transparent itself may still serve as
// a touch area.
bool isInClearGroup(const Node& node)
{
    for (Ref<Node> group = node.parent(); group; group = group->parent())
        if (const auto widget = group->component<Widget>(); widget && widget->alpha() <= 0)
            return true;
    return false;
}

}
