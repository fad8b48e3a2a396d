#pragma once

#include "messages/StarPulse.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Lights the stars of a role's veins, and lets full pages break through.
class StarVeinServer : public ServerPart {
public:
    struct Veins {
        int32_t chapter = 1, page = 1;  // the page that the role has reached
        List<Ref<StarPulse::rPageInfo>> pages;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool hasWork(const Role& role);  // whether the page needs a red point

private:
    void tellState(Session& session);
    void click(Session& session, const StarPulse::C_S_ClickButton& press);
    void light(Session& session, StarPulse::rPageInfo& page, int32_t material);
    void breakThrough(Session& session, StarPulse::rPageInfo& page);
    void tellOutcome(Session& session, bool isSuccess, bool mayGoOn);
};

}
