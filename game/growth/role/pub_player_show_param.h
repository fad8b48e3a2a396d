#pragma once

#include "engine/names.h"

// What UIMsgReceive::ShowPubPlayerShowBlueprint shows.
struct PubPlayerShowParam : Object {
    Ref<Node> parent;
};
