#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// What the pages of several battles have in common. They show when their battle is open, which its
// activity in bigdealDB knows, and what each rank wins, by rows of common_front_award_showDB.
void showOpeningTime(const Ref<Label>& label, int32_t activity);

struct RankAward {
    Text ranks;
    int32_t award = 0;
};
Text rankBand(int32_t first, int32_t last);  // "第4至10名", or "4" for a single rank
void openRankAwards(const List<RankAward>& awards);
