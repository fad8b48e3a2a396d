#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

struct RealmRoad : CellRoad {
protected:
    Routine openRealm();  // opens the page 仙域 from the main screen
};

// The player goes over to the server that all share, buys something there, and comes home with all
// that he has.
struct CrossServerRoad : RealmRoad {
    Routine travel() override;

private:
    Routine expectPlace(Text map);
    std::map<int32_t, int64_t> everything() const;  // how many he has of each item and money
};

// The player raises a guard until his prestige runs out, and looks at the officials and their
// rewards.
struct RealmOfficesRoad : RealmRoad {
    Routine travel() override;
};

// The player worships the king for nothing until he can't any more, and then for diamonds.
struct KingWorshipRoad : CellRoad {
    Routine travel() override;
};

// Two players go over to the shared server, see each other there, and come home again.
struct MeetAbroadRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine visitTogether(Text other);
};
