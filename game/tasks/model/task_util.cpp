/*
 * Picks the parts of packed reward texts that fit the player's job and level. Both are read from
 * the player's own record, which must exist by then.
 */
#include "tasks/model/task_util.h"

#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

bool TaskUtil::IsMyJobReward(const Text& reward)
{
    const List<Text> parts = StringHelper::SplitString(reward, ';');
    // "7;2;0" is for everyone. A text with fewer than three parts is for nobody.
    return parts.size() >= 3 && IsMyJobReward(BQUtil::ParseInt(parts[2]));
}

bool TaskUtil::IsMyJobReward(int32_t job)
{
    return job == 0 || job == world::self()->mJob;
}

void TaskUtil::GetRynamicReward(const Text& content, int32_t& exp, int32_t& gold)
{
    // The first entry that fits wins. At level 60, "1;50#100;20|51;100#300;60" fails on its first
    // range and gives 300 and 60 from the second. An entry with an incomplete reward is passed
    // over, and the search goes on.
    for (const Text& entry : StringHelper::SplitString(content, '|')) {
        const List<Text> halves = StringHelper::SplitString(entry, '#');
        if (halves.size() < 2 || !IsMatchLevel(halves[0], world::self()->mLevel))
            continue;
        if (const List<Text> reward = StringHelper::SplitString(halves[1], ';');
            reward.size() >= 2) {
            exp = BQUtil::ParseInt(reward[0]);
            gold = BQUtil::ParseInt(reward[1]);
            return;
        }
    }
}

bool TaskUtil::IsMatchLevel(const Text& content, int32_t level)
{
    const List<Text> range = StringHelper::SplitString(content, ';');
    // A range without both ends fits no level.
    return range.size() >= 2 &&
           isWithin(level, BQUtil::ParseInt(range[0]), BQUtil::ParseInt(range[1]));
}

}
