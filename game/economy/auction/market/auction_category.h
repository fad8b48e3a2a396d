#pragma once

#include "engine/names.h"

struct auction_tag_defDB;

// A kind of goods, as its market page finds it.
struct AuctionCategory {
    static std::vector<AuctionCategory> of(const auction_tag_defDB& row);

    int32_t code = 0;
    Text name, icon;
    int32_t quality = 0;
    Text qualities, phases;  // what its goods can be filtered by; empty for nothing
};
