#pragma once

#include "sandbox/items/item_roads.h"

// A road that sees what the forge has made of a piece: in its tip and in the hero's fight power.
struct ForgeRoad : CellRoad {
protected:
    void wear(int32_t type, int32_t strength = 0);  // as if he had always worn it
    static int64_t fightPower();                    // as the client knows it
    // The banner has rolled to a power above that one.
    Routine seeMorePower(int64_t before);
    // Of what lies in that box; closes it after the picture.
    Routine seeTip(Text box, Text words, Text pictureName);
    Routine closeTip();
};
