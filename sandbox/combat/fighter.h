#pragma once

#include "sandbox/server/session.h"
#include "sandbox/world/land.h"

namespace sandbox {

// A player or a monster, as a blow sees either. It holds only for the moment.
struct Fighter {
    explicit Fighter(Session& player);
    explicit Fighter(Thing& monster);

    int32_t cellsTo(const Fighter& other) const;

    Session* player = nullptr;  // one of these two
    Thing* monster = nullptr;
    uint32_t id;
    int32_t type;  // a GHOST_TYPE_ of InterGhost
    Text name;
    int32_t x, y;
    int64_t health, attack, defence;
};

}
