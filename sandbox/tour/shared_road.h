#pragma once

#include "sandbox/tour/companion.h"
#include "sandbox/tour/road.h"

#include <list>

class Player3D;
namespace InterMsg {
struct InterGhost;
}

namespace sandbox {

// A road for two or three players, each in a client program of his own. The program of the first
// player holds the world, so only he can prepare things on its server.
class SharedRoad : public Road {
public:
    virtual int players() const { return 2; }
    virtual Routine lead() = 0;
    virtual Routine accompany() = 0;  // the way of the second player, and of the third

    void begin(World* world, const Text& pathStart, std::list<Companion>& others, int place);

protected:
    // Waits until the other players have reached the same meeting place. All players must meet
    // equally often.
    Routine meet();

    bool isThird() const { return place_ == 3; }

    // Returns another player as this player's client knows him, or none while he isn't in sight.
    Ref<InterMsg::InterGhost> playerInSight(const Text& name) const;
    Ref<InterMsg::InterGhost> otherPlayer() const;  // the other one of the first two players
    Ref<Player3D> otherFigure() const;

    void onFrame() override;

private:
    Routine travel() override;

    std::list<Companion>* others_ = nullptr;
    int place_ = 0;  // 1 for the player who leads
    uint8_t reached_ = 0, told_ = 0, heard_ = 0;
};

}
