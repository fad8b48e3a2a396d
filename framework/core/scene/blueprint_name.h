#pragma once

#include "engine/scene/node.h"

// "fubenwin" for its copies, which are named "fubenwin(Clone)".
inline Text blueprintName(const Node& copy)
{
    return copy.name().substr(0, copy.name().find("(Clone)"));
}
