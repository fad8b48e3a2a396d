#pragma once

#include "messages/GameActivity.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Six golden eggs. Each recharge of some size lets the player break one more; once all are broken,
// six others take their place.
class EggServer : public ServerPart {
public:
    struct Basket {
        int32_t smashes = 1, recharged = 0;  // diamonds
        List<Ref<GameActivity::GoldEggInfo>> eggs;
        double untilNew = 0;  // seconds, once all are broken
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onPayment(Session& session, int32_t grade) override;
    void onTick(double seconds) override;

private:
    void tellState(Session& session);
    void smash(Session& session, const GameActivity::C_S_SmashGoldEgg_Action& request);
};

}
