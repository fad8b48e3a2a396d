#pragma once

#include "engine/names.h"

#include <span>

namespace sandbox {

// What the goals of a celebration count.
enum class Measure { Logins, Level, Power, Kills, Recharge, Exchanges };

struct CelebrationGoal {
    int32_t needed;  // the most exchanges
    const char* reward;
    const char* cost = "";  // of one exchange
};

// The pages of the window for activities, one at least of each layout.
struct Celebration {
    int32_t id, function, layout;
    const char *name, *picture, *headline, *rules;
    Measure measure;
    const char* words;  // of each goal
    std::vector<CelebrationGoal> goals;
    int32_t leadsTo = 0;        // a function, or the ranking of layout 12
    int32_t days = 6;           // that it lasts; then it begins anew
    bool sharesLimits = false;  // of its exchanges, with all players
};

std::span<const Celebration> celebrations();

}
