#pragma once

#include "engine/names.h"

// What an absence has brought, as the server tells it in one text:
//
//   seconds away#seconds left to claim;experience#of the level;plain offer#double offer;D
//
// An offer is "experience,price,experience after it,of that level,levels gained".
struct OfflineContent {
    struct Offer {
        Text experience, price;
        std::optional<float> target;  // the share of the level that he will have
        int32_t levels = 0;
    };

    static constexpr const char* empty = "0#0;0#0;0,0,0,0,0#0,0,0,0,0;E";
    static std::optional<OfflineContent> parse(const Text& told);  // none where something lacks

    int32_t OffTime = 0, DeadTime = 0;
    std::optional<float> present;  // his share of the level now
    Offer single, twice;
    Text buttons;  // "D" bright, "E" grey
};
