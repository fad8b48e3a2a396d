#pragma once

#include "engine/names.h"

#include <typeindex>
#include <unordered_map>

namespace sandbox {

// A character as the server keeps it, from its creation to the end of the world.
struct Role {
    // What a feature keeps of this role: a plain struct of its own, made at the first look.
    template<class State>
    State& state() const
    {
        std::shared_ptr<void>& kept = (*states)[typeid(State)];
        if (!kept)
            kept = std::make_shared<State>();
        return *static_cast<State*>(kept.get());
    }
    uint32_t object() const { return uint32_t(id); }  // what stands for it on a map

    int64_t id = 0;
    Text account, name;
    int32_t server = 0, job = 0, gender = 0, level = 1;
    int32_t x = 30, y = 30, dir = 0;  // on the map, in cells
    uint32_t created = 0;             // in seconds since 1970

    using States = std::unordered_map<std::type_index, std::shared_ptr<void>>;
    std::shared_ptr<States> states = std::make_shared<States>();  // shared by its copies
};

}
