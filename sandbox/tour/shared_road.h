#pragma once

#include "sandbox/tour/companion.h"
#include "sandbox/tour/road.h"

#include <list>

class Player3D;
namespace InterMsg {
struct InterGhost;
}

namespace sandbox {

// A road for two or three players, each in a client program of his own. The first one's program
// holds the world; only he can set the stage on its server.
class SharedRoad : public Road {
public:
    virtual int players() const { return 2; }
    virtual Routine lead() = 0;
    virtual Routine accompany() = 0;  // of the third as well

    void begin(World* world, const Text& pathStart, std::list<Companion>& others, int place);

protected:
    // Where each waits until the others have come as far. All must name the same places.
    Routine meet();

    bool isThird() const { return place_ == 3; }

    // Another one as this player's client knows him; none while he isn't in sight.
    Ref<InterMsg::InterGhost> playerInSight(const Text& name) const;
    Ref<InterMsg::InterGhost> otherPlayer() const;  // of the first two
    Ref<Player3D> otherFigure() const;

    void onFrame() override;

private:
    Routine travel() override;

    std::list<Companion>* others_ = nullptr;
    int place_ = 0;  // 1 leads
    uint8_t reached_ = 0, told_ = 0, heard_ = 0;
};

}
