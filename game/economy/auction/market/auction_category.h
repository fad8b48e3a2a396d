#pragma once

#include "engine/names.h"

struct auction_tag_defDB;

// A kind of goods. Each button of the market's tree unfolds several of them.
struct AuctionCategory {
    static std::vector<AuctionCategory> of(const auction_tag_defDB& row);

    int32_t code = 0;
    Text name, icon;
    int32_t quality = 0;
    Text qualities, phases;  // the filters for the goods of this kind; empty if there are none
};
