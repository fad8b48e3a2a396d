#pragma once

#include "sandbox/server/server_part.h"

namespace MarriageRing {
struct C_S_Use_Soul_Item;
struct S_C_Ring_Panel;
}

namespace sandbox {

// Lets a married player raise his ring, feed it with souls, and change it for a finer one.
class MarriageRingServer : public ServerPart {
public:
    // How far a player's own ring has grown. His mate's ring grows by itself.
    struct Growth {
        int32_t progress = 0;              // towards the next level
        std::map<int32_t, int32_t> souls;  // how many souls the ring was fed, by item type
    };

    void onOpen() override;
    // Enters the fight power that the ring gives now, and tells the player if he is online.
    void enterPower(const Role& role);

private:
    static Ref<MarriageRing::S_C_Ring_Panel> ringOf(const Role& role);
    void tell(Session& session);
    void raise(Session& session);
    void feed(Session& session, const MarriageRing::C_S_Use_Soul_Item& food);
    void wear(Session& session, int32_t position, int32_t type, int32_t, int32_t, int32_t);
};

}
