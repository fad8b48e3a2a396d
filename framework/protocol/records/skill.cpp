/*
 * Picks out the skill types that the server triggers, and works out how long a status still lasts.
 */
#include "protocol/records/skill.h"

#include "engine/base/clock.h"

namespace InterMsg {

bool InterSkill::IsServerTrigger(int32_t skill_type)
{
    switch (skill_type) {
    case 1901:
    case 1902:
    case 1903:
    case 1906:
    case 1908: return true;
    default: return skill_type >= 6000 && skill_type <= 6004;
    }
}

}

int32_t InterMsg::InterStatus::secondsLeft() const
{
    // Rounds up, so a status told as 10 seconds shows 7 after 3.5 seconds; once it has run out the
    // result stays 0.
    return toInt(std::max(std::ceil(dura - (Clock::realTime() - toldAt) - Clock::tolerance), 0.0));
}
