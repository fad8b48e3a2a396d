#pragma once

#include "engine/names.h"

namespace QuanMinDaTiSpace {
struct AwardInfo;
}

// Shows what a quiz has brought him, at the end of its day or of its week.
class QuizEnd {
public:
    static void show(const QuanMinDaTiSpace::AwardInfo& awards);

private:
    static List<int32_t> HandleDayOver(const QuanMinDaTiSpace::AwardInfo& awards);
    static List<int32_t> HandleWeekOver(const QuanMinDaTiSpace::AwardInfo& awards);
};
