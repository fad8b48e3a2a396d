#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterGhost;
}

// The card that UIMsgReceive::ShowPubPlayerShowBlueprint is to show.
struct PubPlayerShowParam : Object {
    Ref<Node> parent;
    Ref<InterMsg::InterGhost> ig;  // another player's record, or none for the player himself
    int32_t pos = 0;               // 0 moves the card to its parent's origin
    bool showModelBg = true, showTop = true, showDown = true, showEquip = true;
    int32_t downType = 0;  // above 0 hides the lower block, like showDown = false
};
