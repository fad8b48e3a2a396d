#pragma once

#include "sandbox/items/item_roads.h"

// The player buys up one good of the pavilion. The next good needs a star, which he gets by
// activating a free gift. He pays for the gift after that one.
struct SupportPavilionRoad : CellRoad {
    Routine travel() override;
};
