#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "items/cells/item_cells.h"

namespace engine {
class Grid;
class ScrollView;
}

void leaveDungeon();  // the server chooses where he goes

// Item types and their counts in turn, as results list them. What has no count is left out.
Rewards rewardsOf(const List<int32_t>& typesAndCounts);

// What ends a dungeon or an event: it stands in front of all else, auto-combat rests, and when its
// time is up it acts by itself. Whoever leaves the map before has nothing more to decide.
class ResultPanel : public CustomBehavior {
protected:
    void onCreate() override;
    void appear(const char* sound);
    // The text of that key says how many seconds are left. Some results stay for a second at 0.
    void countDown(int32_t seconds, const Ref<Label>& label, const char* words,
                   const Callback<>& end, bool staysAtZero = false);
    static void showItems(const Ref<Grid>& grid, const Ref<ScrollView>& list,
                          const Rewards& rewards);

private:
    void closeWithTheMap();

    CountdownSlot timeLeft{this};
    RoutineSlot stepForward{this};
};
