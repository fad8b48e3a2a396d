#pragma once

#include "sandbox/server/server_part.h"

namespace DragonGod {
struct C_S_DressDragonGodBall;
struct C_S_UnDressDragonBall;
struct S_C_DecomposeBall;
}

namespace sandbox {

// The balls of dragon gods, which lie in a bag of their own.
class DragonBallServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool canWearBetter(const Role& role);

private:
    void wear(Session& session, const DragonGod::C_S_DressDragonGodBall& wish);
    void takeOff(Session& session, const DragonGod::C_S_UnDressDragonBall& wish);
    void decompose(Session& session, const DragonGod::S_C_DecomposeBall& wish);
    void tellPower(Session& session);
};

}
