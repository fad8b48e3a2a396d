#pragma once

#include "engine/names.h"

#include <span>

namespace sandbox {

// What the goals of a celebration count.
enum class Measure { Logins, Level, Power, Kills, Recharge, Exchanges };

struct CelebrationGoal {
    int32_t needed;  // what the goal asks for; for an exchange, how often it may be made
    const char* reward;
    const char* cost = "";  // the price of one exchange
};

// A page of the window for activities. There is at least one of each layout.
struct Celebration {
    int32_t id, function, layout;
    const char *name, *picture, *headline, *rules;
    Measure measure;
    const char* words;  // the text of each goal, with a place for `needed`
    std::vector<CelebrationGoal> goals;
    int32_t leadsTo = 0;        // the function to which the page leads, or the ranking of layout 12
    int32_t days = 6;           // how long it lasts before it begins anew
    bool sharesLimits = false;  // whether all players share the limits of its exchanges
};

std::span<const Celebration> celebrations();

}
