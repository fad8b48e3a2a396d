#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "items/cells/item_cells.h"

namespace engine {
class Grid;
class ScrollView;
}

void leaveDungeon();  // the server chooses where the player goes

// Reads a list in which item types and their counts take turns. A type without a count is left out.
Rewards rewardsOf(const List<int32_t>& typesAndCounts);

// The base of all panels that show the result of a dungeon or an event. Such a panel stands in
// front of all others, stops auto-combat, and acts by itself when its time is up. It closes when
// the player leaves the map.
class ResultPanel : public CustomBehavior {
protected:
    void onCreate() override;
    void appear(const char* sound);
    // `words` is the key of the text that tells the seconds. Some results stay for a second at 0.
    void countDown(int32_t seconds, const Ref<Label>& label, const Text& words,
                   const Callback<>& end, bool staysAtZero = false);
    static void showItems(const Ref<Grid>& grid, const Ref<ScrollView>& list,
                          const Rewards& rewards);

private:
    void closeWithTheMap();

    CountdownSlot timeLeft{this};
    RoutineSlot stepForward{this};
};
