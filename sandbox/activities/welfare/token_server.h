#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace DaiBiFuLi {
struct AwardsData;
struct C_S_GetAwards;
}

namespace sandbox {

// The ladder of rewards for levels. Each level has a free reward, and a better one for players who
// have bought the privilege.
class TokenServer : public ServerPart {
public:
    struct Ladder {
        bool isPrivileged = false;
        std::set<int32_t> free, privileged;  // levels whose reward was claimed
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void tell(Session& session);
    void claim(Session& session, const DaiBiFuLi::C_S_GetAwards& request);
    void tellRedPoint(Session& session);
};

}
