#pragma once

#include "engine/names.h"

// What UIMsgReceive::ShowPubPlayerShowBlueprint shows.
struct PubPlayerShowParam : Object {
    Ref<Node> parent;
    bool isMain = true;  // the own character
    bool showModelBg = true, showTop = true, showDown = true;
};
