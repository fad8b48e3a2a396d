#pragma once

#include "sandbox/server/server_part.h"

namespace GodPowerEquip {
struct S_C_EnterGameSendData;
}

namespace sandbox {

struct Lair;

// The energy that the bosses of god powers cost, in the place of strength. Who has none, or has had
// the day's rewards, gets nothing from them. Each day brings some, and he can buy more.
class GodEnergyServer : public ServerPart {
public:
    struct Energy {
        void renew();  // by what each day gives

        int32_t energy = 0, purchases = 0, rewards = 0;  // the last two are left today
    };

    Turn turn() const override { return Turn::Map; }  // so that the last energy still pays
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void onKill(Session& session, const Thing& monster) override;

    static int32_t costOf(const Lair& lair);        // of a kill there; 0 where strength counts
    static bool hasReward(const Session& session);  // for the next kill
    static Text energyOf(const Session& session);   // "60;100"
    static void describe(const Session& session, GodPowerEquip::S_C_EnterGameSendData& state);

private:
    void buy(Session& session);
    void tellEnergy(Session& session);
};

}
