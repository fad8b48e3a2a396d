/*
 * Picks the rewards for the hero's job from a table's list, reading the entries in order.
 */
#include "activities/welfare/gifts/hero_rewards.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"

Rewards rewardsForHero(const Text& list)
{
    const int32_t heroJob = Global::mInterClient->mMainCharacter->mJob;
    Rewards rewards;
    // Lives across the entries. For a hero of job 2, "4001;3;1|4002;1|4003;5;0" gives only 4003,
    // since 4002 takes over job 1.
    int32_t job = 0;
    for (const Text& entry : TableText::entries(list)) {
        const List<Text> fields = TableText::entries(entry, ';');
        if (fields.size() >= 3)
            job = BQUtil::ParseInt(fields[2]);
        if (fields.size() >= 2 && (job == 0 || job == heroJob))
            rewards.entries.push_back({BQUtil::ParseInt(fields[0]), BQUtil::ParseInt(fields[1])});
    }
    return rewards;
}
