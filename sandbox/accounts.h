#pragma once

#include "engine/names.h"

#include <map>
#include <mutex>

namespace sandbox {

struct Role {
    int64_t id = 0;
    Text account, name;
    int32_t server = 0, job = 0, gender = 0, level = 1;
    int32_t x = 30, y = 30, dir = 0;         // on the map, in cells
    uint32_t created = 0;                    // in seconds since 1970
    std::map<int32_t, int32_t> guides = {};  // 0 begun, 1 broken off, 2 finished
};

// What the web service and the game server both know: who has signed in, and who has which roles.
// It lasts as long as the world. Any thread may ask.
class Accounts {
public:
    Accounts();

    // What the web service gives a player, and the game server wants to see.
    Text signature(const Text& account, int32_t loginTime) const;

    std::optional<Role> add(Role role);  // with its id; none if its name is taken
    void update(const Role& role);
    bool remove(const Text& account, const Text& name);
    std::vector<Role> rolesOf(const Text& account) const;

private:
    Text secret_;
    mutable std::mutex mutex_;
    std::vector<Role> roles_;
    int64_t lastId_ = 1000;
};

}
