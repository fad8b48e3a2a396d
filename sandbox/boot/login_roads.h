#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The first start of a new player: the update, the bulletin, the choice of a server, and a new
// character.
struct FirstStartRoad : Road {
    Routine travel() override;
};

struct VeteranRoad : Road {
    Routine travel() override;
};

// Something goes wrong on the way to the main screen. A dialog tells the player, he presses its
// button, and still gets there.
class TroubledRoad : public Road {
protected:
    Routine isTold(Text words);
    Routine despiteGameServer(int32_t request, GameServer::Trouble trouble, Text words);
    Routine despiteWebService(Text words, int times = 1);
};

struct CutConnectionRoad : TroubledRoad {
    Routine travel() override;
};
struct LateAnswerRoad : TroubledRoad {
    Routine travel() override;
};
struct DamagedFrameRoad : TroubledRoad {
    Routine travel() override;
};
struct ServiceDownRoad : TroubledRoad {
    Routine travel() override;
};
struct ServiceStallsRoad : TroubledRoad {
    Routine travel() override;
};
struct WrongFileRoad : TroubledRoad {
    Routine travel() override;
};

}
