#pragma once

#include "engine/names.h"

// What UIMsgReceive::ShowPubMountShowBlueprint, and the box of another player's mount, show.
struct PubMountShowParam : Object {
    Ref<Node> parent;
};
