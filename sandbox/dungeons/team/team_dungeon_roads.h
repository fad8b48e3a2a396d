#pragma once

#include "sandbox/tour/shared_road.h"

namespace sandbox {

// A leader proposes a dungeon, his companion agrees, and they clear it side by side. She can't
// propose one herself.
class TeamDungeonsRoad : public SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine openPage(Text kind);
    Routine fight();
};

}
