#pragma once

#include "messages/GameActivity.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The six golden eggs of a player. He may break one more for every 100 diamonds that he recharges.
// When all are broken, six new ones take their place.
class EggServer : public ServerPart {
public:
    struct Basket {
        int32_t smashes = 1, recharged = 0;  // `recharged` is in diamonds
        List<Ref<GameActivity::GoldEggInfo>> eggs;
        double untilNew = 0;  // seconds until new eggs come, once all are broken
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
