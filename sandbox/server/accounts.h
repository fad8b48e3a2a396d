#pragma once

#include "sandbox/server/role.h"

#include <mutex>

namespace sandbox {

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
