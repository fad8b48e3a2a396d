#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

// What UIMsgReceive::ShowPubPlayerShowBlueprint shows.
struct PubPlayerShowParam : Object {
    Ref<Node> parent;
    Ref<InterMsg::InterGhost> ig;  // a record of somebody else; none: the own character
    int32_t pos = 0;               // above 0 the card keeps the place of its template
    bool showModelBg = true, showTop = true, showDown = true, showEquip = true;
    int32_t downType = 0;  // above 0 hides the lower block too
};
