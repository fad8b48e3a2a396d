#pragma once

#include "sandbox/server/server_part.h"

namespace amulet {
struct C_S_BuyAchievePoint;
}

namespace sandbox {

// The level of a role's talisman.
struct Amulet {
    int32_t level = 0;
};

// Raises the talisman for achievement points, and sells such points.
class AmuletServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    static bool hasWork(const Role& role);  // whether the page needs a red point

private:
    void show(Session& session);
    void raise(Session& session);
    void sell(Session& session, const amulet::C_S_BuyAchievePoint& wish);
    static void tellLevel(Session& session);
};

}
