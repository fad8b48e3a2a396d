#pragma once

#include "sandbox/server/server_part.h"

namespace MarriageRing {
struct C_S_Use_Soul_Item;
struct S_C_Ring_Panel;
}

namespace sandbox {

// Raises the marriage rings, feeds their souls, and changes one for another.
class MarriageRingServer : public ServerPart {
public:
    // What the two don't share of their rings.
    struct Growth {
        int32_t progress = 0;              // towards the next level
        std::map<int32_t, int32_t> souls;  // that it was fed, by item type
    };

    void onOpen() override;
    void enterPower(const Role& role);  // of the ring as it is now, and tells him if he is online

private:
    static Ref<MarriageRing::S_C_Ring_Panel> ringOf(const Role& role);
    void tell(Session& session);
    void raise(Session& session);
    void feed(Session& session, const MarriageRing::C_S_Use_Soul_Item& food);
    void wear(Session& session, int32_t position, int32_t type, int32_t, int32_t, int32_t);
};

}
