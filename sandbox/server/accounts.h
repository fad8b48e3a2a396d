#pragma once

#include "engine/base/clock.h"
#include "sandbox/server/role.h"

#include <atomic>
#include <mutex>
#include <set>

namespace sandbox {

// A payment that a role has made through the channel.
struct Payment {
    Text order;  // The number of the order at the channel.
    int64_t role = 0;
    int32_t rechargeType = 0;
};

// What the web service and the game server both need to know: who has signed in, which roles an
// account has, and who has paid. It lasts as long as the world, and any thread may use it.
class Accounts {
public:
    Accounts();

    // Returns the signature that the web service gives to a player who signs in, and that the game
    // server checks.
    Text signature(const Text& account, int32_t loginTime) const;

    std::optional<Role> add(Role role);  // gives the role its id; none if its name is taken
    void update(const Role& role);
    bool remove(const Text& account, const Text& name);
    std::vector<Role> rolesOf(const Text& account) const;
    std::optional<Role> roleOf(int64_t id) const;

    void pay(const Payment& payment);  // an order counts once, even if it is reported again
    // The payments of the role that haven't been taken yet.
    std::vector<Payment> takePayments(int64_t role);

    std::atomic<int> playing = 0;  // the number of roles in the game, on all servers together
    // The world's time, for threads other than the main one, which can't ask the clock.
    std::atomic<int64_t> unixSeconds = engine::Clock::unixSeconds();

private:
    Text secret_;
    mutable std::mutex mutex_;
    std::vector<Role> roles_;
    int64_t lastId_ = 1000;
    std::vector<Payment> payments_;
    std::set<Text> orders_;
};

}
