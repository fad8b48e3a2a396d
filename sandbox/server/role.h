#pragma once

#include "engine/names.h"

#include <typeindex>
#include <unordered_map>

namespace sandbox {

// A player's character, as the server keeps it from its creation to the end of the world.
struct Role {
    // Returns what a feature keeps for this role: a plain struct of the feature's own, which is
    // made when it is first asked for.
    template<class State>
    State& state() const
    {
        std::shared_ptr<void>& kept = (*states)[typeid(State)];
        if (!kept)
            kept = std::make_shared<State>();
        return *static_cast<State*>(kept.get());
    }
    uint32_t object() const { return uint32_t(id); }  // the id of the character on a map

    int64_t id = 0;
    Text account, name;
    int32_t server = 0, job = 0, gender = 0, level = 1;
    int32_t x = 30, y = 30, dir = 0;  // the position on the map, in cells
    uint32_t created = 0;             // the time of its creation, in seconds since 1970

    using States = std::unordered_map<std::type_index, std::shared_ptr<void>>;
    std::shared_ptr<States> states = std::make_shared<States>();  // all copies of a role share them
};

}
