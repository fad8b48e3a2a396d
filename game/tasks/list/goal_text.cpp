/*
 * Writes a goal's value as a level with rebirths where that applies, otherwise as a number.
 */
#include "tasks/list/goal_text.h"

#include "core/global.h"
#include "tables/achievementDB.h"

Text goalText(const achievementDB& goal, int64_t value)
{
    const bool isRebornLevel = goal._isLevelTarget == 1 && Global::GetRebornLevel(value) >= 1;
    return isRebornLevel ? Global::GetTotalLevelString(value, true) : std::to_string(value);
}
