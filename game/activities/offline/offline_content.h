#pragma once

#include "engine/names.h"

// What the player's absence has brought. The server tells it in one text:
//
//   seconds away#seconds left to claim;experience now#of the level;plain offer#double offer;D
//
// An offer is "experience,price,experience after it,of that level,levels gained".
struct OfflineContent {
    struct Offer {
        Text experience, price;
        std::optional<float> target;  // how full the player's level will be, 0 to 1
        int32_t levels = 0;
    };

    static constexpr const char* empty = "0#0;0#0;0,0,0,0,0#0,0,0,0,0;E";
    static std::optional<OfflineContent> parse(const Text& told);  // none if a part is missing

    int32_t OffTime = 0, DeadTime = 0;
    std::optional<float> present;  // how full the player's level is now, 0 to 1
    Offer single, twice;
    Text buttons;  // "D" bright, "E" grey
};
