#pragma once

#include "engine/names.h"

namespace QuanMinDaTiSpace {
struct AwardInfo;
}

// Shows what a quiz has brought the player, at the end of its day or of its week. After the quiz on
// the map, the shown panel also leads him out.
class QuizEnd {
public:
    static void show(const QuanMinDaTiSpace::AwardInfo& awards, bool isOnMap);

private:
    static List<int32_t> HandleDayOver(const QuanMinDaTiSpace::AwardInfo& awards);
    static List<int32_t> HandleWeekOver(const QuanMinDaTiSpace::AwardInfo& awards);
};
