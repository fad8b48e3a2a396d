#pragma once

#include "sandbox/items/item_roads.h"

// Something of the pavilion is sold out, and the next thing wants a star: a free gift brings it,
// and the gift after that is paid.
struct SupportPavilionRoad : CellRoad {
    Routine travel() override;
};
