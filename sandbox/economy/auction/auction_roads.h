#pragma once

#include "sandbox/items/item_roads.h"
#include "sandbox/tour/shared_road.h"

// The player puts a part of a stack up for sale, which he can't do without a price. He takes it off
// the shelf and puts it up again. Then he hands an old sword back for silver.
struct AuctionSellRoad : CellRoad {
    Routine travel() override;

private:
    Routine typeNumber(Text digits);
};

// The player narrows thousands of goods by kinds and filters, and marks one with a heart to find it
// again under 关注. He also looks at announced goods (公示), which can't be bought yet.
struct AuctionBrowseRoad : CellRoad {
    Routine travel() override;
};

// The first player puts a sword up for sale, and can't buy it himself. The second finds it among
// thousands of goods, and buys it as soon as he has enough diamonds.
class AuctionTwoRoad : public sandbox::SharedRoad {
public:
    Routine lead() override;
    Routine accompany() override;

private:
    Routine search();
};
