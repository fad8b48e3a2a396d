#pragma once

#include "sandbox/server/session.h"
#include "sandbox/world/land.h"

namespace sandbox {

// A player or a monster in a fight. The values are those of the moment when this object was made.
struct Fighter {
    explicit Fighter(Session& player);
    explicit Fighter(Thing& monster);

    int32_t cellsTo(const Fighter& other) const;

    Session* player = nullptr;  // either the player or the monster is set
    Thing* monster = nullptr;
    uint32_t id;
    int32_t type;  // a GHOST_TYPE_ of InterGhost
    Text name;
    int32_t x, y;
    int64_t health, attack, defence;
};

}
