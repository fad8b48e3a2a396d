#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

struct RealmRoad : CellRoad {
protected:
    Routine openRealm();  // from the main screen
};

// Over to the server that all share, a purchase there, and home again with everything.
struct CrossServerRoad : RealmRoad {
    Routine travel() override;

private:
    Routine expectPlace(Text map);
    std::map<int32_t, int64_t> everything() const;  // so many of each type
};

// A guard is raised until the prestige runs out; the officials and their rewards.
struct RealmOfficesRoad : RealmRoad {
    Routine travel() override;
};

// Both kings are worshipped, for nothing and for money, until no worship is left.
struct KingWorshipRoad : CellRoad {
    Routine travel() override;
};

// Two players go over, see each other there, and part again.
struct MeetAbroadRoad : sandbox::SharedRoad {
    Routine lead() override;
    Routine accompany() override;

private:
    Routine visitTogether(Text other);
};
