#pragma once

#include "sandbox/server/server_part.h"

namespace funcsystem {
struct SoulData;
struct funcsystem;
}
struct SoulSystem;

namespace sandbox {

// The souls of a role's growth systems, by the system.
struct Souls {
    std::map<int32_t, int32_t> levels;       // only of souls that are awake
    std::map<int32_t, int64_t> discountEnd;  // when each discount ends, in seconds since 1970
};

// Awakens and raises the souls of growth systems.
class SoulServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;

    // Adds the soul to what the page of a growth system is told. When a player first meets a soul,
    // he has an hour to awaken it at a discount.
    void describe(Session& session, int32_t system, funcsystem::funcsystem& state);

private:
    void show(Session& session, const Request& request);
    void awaken(Session& session, const Request& request);
    void raise(Session& session, const Request& request);

    void tell(Session& session, const SoulSystem& system);
    void tellDiscounts(Session& session);
    void awake(Session& session, const SoulSystem& system);
    static void tellAwakening(Session& session, const SoulSystem& system, int32_t style = 0);
    void tellPower(Session& session);
};

}
