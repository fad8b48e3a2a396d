#pragma once

#include "sandbox/tour/companion.h"
#include "sandbox/tour/road.h"

class Player3D;
namespace InterMsg {
struct InterGhost;
}

namespace sandbox {

// A road for two players, each in a client program of his own. The first one's program holds the
// world; only he can set the stage on its server.
class SharedRoad : public Road {
public:
    virtual Routine lead() = 0;
    virtual Routine accompany() = 0;

    void begin(World* world, const Text& pathStart, Companion& other);

protected:
    // Where each waits until the other has come as far. Both must name the same places.
    Routine meet();

    // The other one as this player's client knows him; none while he isn't in sight.
    Ref<InterMsg::InterGhost> otherPlayer() const;
    Ref<Player3D> otherFigure() const;

    void onFrame() override;

private:
    Routine travel() override;

    Companion* other_ = nullptr;
    uint8_t reached_ = 0, told_ = 0, others_ = 0;
};

}
