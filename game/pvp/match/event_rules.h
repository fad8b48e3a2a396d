#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// What the pages of battles tell alike: when theirs is open, by its activity in bigdealDB, and what
// its ranks win, by rows of common_front_award_showDB.
void showOpeningTime(const Ref<Label>& label, int32_t activity);

struct RankAward {
    Text ranks;
    int32_t award = 0;
};
Text rankBand(int32_t first, int32_t last);  // "第4至10名", or alone "4"
void openRankAwards(const List<RankAward>& awards);
