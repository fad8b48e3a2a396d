#pragma once

#include "sandbox/items/item_roads.h"

// The base of roads through the forge. They see the result in a piece's tip and in the player's
// fight power.
struct ForgeRoad : CellRoad {
protected:
    void wear(int32_t type, int32_t strength = 0);  // The server puts the piece on the player.
    static int64_t fightPower();                    // as the client knows it
    // Waits until the fight power has risen and the banner shows the new one.
    Routine seeMorePower(int64_t before);
    // Opens the tip of the item in a box, and closes it after the picture.
    Routine seeTip(Text box, Text words, Text pictureName);
    Routine closeTip();
};
