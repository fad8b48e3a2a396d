#pragma once

#include "engine/names.h"

// What UIMsgReceive::ShowPubMountShowBlueprint, and the box of another player's mount, show.
struct PubMountShowParam : Object {
    Ref<Node> parent;
    int32_t pos = 0;  // above 0 the box keeps the place of its template
};
