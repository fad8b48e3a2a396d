#pragma once

#include "sandbox/server/server_part.h"

namespace GodPowerEquip {
struct S_C_EnterGameSendData;
}

namespace sandbox {

struct Lair;

// The energy that it costs to kill the bosses of god powers (神力幻境), where other bosses cost
// strength. Without energy, or after the last reward of the day, a player gets nothing from them.
// Each day brings some energy, and he can buy more.
class GodEnergyServer : public ServerPart {
public:
    struct Energy {
        void renew();  // adds what each day gives

        // `purchases` and `rewards` count what is left for today.
        int32_t energy = 0, purchases = 0, rewards = 0;
    };

    // This part hears of a kill after DropServer, so that the last energy still brings drops.
    Turn turn() const override { return Turn::Map; }
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void onKill(Session& session, const Thing& monster) override;

    // The energy for a kill in this lair, or 0 if it costs strength.
    static int32_t costOf(const Lair& lair);
    static bool hasReward(const Session& session);  // whether the next kill brings anything
    // His energy and the most that he can have, as "60;100".
    static Text energyOf(const Session& session);
    static void describe(const Session& session, GodPowerEquip::S_C_EnterGameSendData& state);

private:
    void buy(Session& session);
    void tellEnergy(Session& session);
};

}
