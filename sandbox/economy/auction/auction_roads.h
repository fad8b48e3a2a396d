#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

// A stack goes from the bag into the auction, in part; then it is taken off, and goes on sale
// again. Without a price nothing is sold.
struct AuctionSellRoad : CellRoad {
    Routine travel() override;

private:
    Routine typeNumber(Text digits);
};

// Kinds and filters narrow thousands of goods; a heart keeps one in sight. Announced goods can't be
// bought yet.
struct AuctionBrowseRoad : CellRoad {
    Routine travel() override;
};

// One player sells a sword. Another finds it among thousands of goods and buys it, once she has the
// diamonds. He can't buy it himself.
class AuctionTwoRoad : public sandbox::SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine search();
};
