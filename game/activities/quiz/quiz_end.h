#pragma once

#include "engine/names.h"

namespace QuanMinDaTiSpace {
struct AwardInfo;
}

// Shows what a quiz has brought him, at the end of its day or of its week. That on a map leads him
// out.
class QuizEnd {
public:
    static void show(const QuanMinDaTiSpace::AwardInfo& awards, bool isOnMap);

private:
    static List<int32_t> HandleDayOver(const QuanMinDaTiSpace::AwardInfo& awards);
    static List<int32_t> HandleWeekOver(const QuanMinDaTiSpace::AwardInfo& awards);
};
