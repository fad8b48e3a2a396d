#pragma once

#include "engine/names.h"

// Where the box of a mount is put, be it the player's own or another player's.
struct PubMountShowParam : Object {
    Ref<Node> parent;
    int32_t pos = 0;  // above 0 the box keeps the place of its template
};
