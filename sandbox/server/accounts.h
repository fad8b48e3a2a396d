#pragma once

#include "sandbox/server/role.h"

#include <atomic>
#include <mutex>
#include <set>

namespace sandbox {

// What a role has paid the channel for.
struct Payment {
    Text order;  // its number there
    int64_t role = 0;
    int32_t rechargeType = 0;
};

// What the web service and the game server both know: who has signed in, who has which roles, and
// who has paid. It lasts as long as the world. Any thread may ask.
class Accounts {
public:
    Accounts();

    // What the web service gives a player, and the game server wants to see.
    Text signature(const Text& account, int32_t loginTime) const;

    std::optional<Role> add(Role role);  // with its id; none if its name is taken
    void update(const Role& role);
    bool remove(const Text& account, const Text& name);
    std::vector<Role> rolesOf(const Text& account) const;
    std::optional<Role> roleOf(int64_t id) const;

    void pay(const Payment& payment);  // each order counts once, however often it is told
    std::vector<Payment> takePayments(int64_t role);  // those that nobody has taken yet

    std::atomic<int> playing = 0;  // roles in the game, on whichever server

private:
    Text secret_;
    mutable std::mutex mutex_;
    std::vector<Role> roles_;
    int64_t lastId_ = 1000;
    std::vector<Payment> payments_;
    std::set<Text> orders_;
};

}
