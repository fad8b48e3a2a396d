#pragma once

#include "engine/scene/node.h"

// Returns the name of the template that a node was copied from: "fubenwin" for "fubenwin(Clone)".
inline Text blueprintName(const Node& copy)
{
    return copy.name().substr(0, copy.name().find("(Clone)"));
}
