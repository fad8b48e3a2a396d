/*
 * Works out floors and rewards from the floor table. Lookups go through GetCommonCopyConfigDb,
 * which gives null for a type or floor out of range, so callers must expect a missing floor.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "tables/copy_common_configDB.h"

using LogicLibrary::ExperiencePanelLogic;

int32_t ExperiencePanelLogic::GetConfigId(int32_t typeId, int32_t layer)
{
    // Each type takes up lastLayer + 1 ids, so its highest floor still lies below the first id of
    // the next type.
    return typeId * (lastLayer + 1) + layer;
}

Ref<copy_common_configDB> ExperiencePanelLogic::GetCommonCopyConfigDb(int32_t typeId, int32_t layer)
{
    // The 1 taken off leaves room for adding the floor, so GetConfigId can't overflow for a type
    // that passes the test.
    constexpr int32_t lastType = INT32_MAX / (lastLayer + 1) - 1;
    return typeId > 0 && typeId <= lastType && layer > 0 && layer <= lastLayer
               ? JsonDB::copy_common_configDBDict.get(GetConfigId(typeId, layer))
               : nullptr;
}

int32_t ExperiencePanelLogic::GetChallengeLayer(int32_t maxLayer, int32_t typeId)
{
    // The comparison comes first, so maxLayer + 1 is computed only where it can't overflow.
    // Without a row for the next floor the hero stays at the one he has cleared.
    return maxLayer < lastLayer && GetCommonCopyConfigDb(typeId, maxLayer + 1) ? maxLayer + 1
                                                                               : maxLayer;
}

// Returns the group of three floors that holds the next one. The groups are 1 to 3, 4 to 6 and so
// on.
List<int32_t> ExperiencePanelLogic::GetPalaceItemLayer(int32_t maxLayer, int32_t typeId)
{
    // If floor 6 is next, (6 - 1) / 3 * 3 + 1 = 4 gives floors 4, 5 and 6. The lower bound of 1
    // puts a hero without any floor in the first group.
    const int32_t first = (std::max(GetChallengeLayer(maxLayer, typeId), 1) - 1) / 3 * 3 + 1;
    return {first, first + 1, first + 2};
}

// Returns the rewards for clearing a floor for the first time, or those for any later day.
Rewards ExperiencePanelLogic::GetRewardMsg(const copy_common_configDB& floor, int32_t maxLayer)
{
    return Global::ParseAwardMsg(maxLayer < floor._layer ? floor._front_first_finish_awards
                                                         : floor._front_daily_finish_awards);
}

std::optional<Rewards> ExperiencePanelLogic::GetRewardMsg(int32_t typeId, int32_t layer,
                                                          int32_t maxLayer)
{
    if (const auto floor = GetCommonCopyConfigDb(typeId, layer))
        return GetRewardMsg(*floor, maxLayer);
    return std::nullopt;
}

Rewards ExperiencePanelLogic::GetSweepAwardList(int32_t typeId, int32_t maxLayer,
                                                int32_t todayMaxLayer)
{
    Rewards sum;
    const int32_t last = std::min(maxLayer, lastLayer);
    // A sweep begins above today's highest floor: with 3 today and 6 in all it covers 4, 5 and 6.
    // If today's floor has caught up, the sum is empty.
    for (int32_t layer = std::clamp(todayMaxLayer, 0, lastLayer) + 1; layer <= last; ++layer) {
        const auto floor = GetCommonCopyConfigDb(typeId, layer);
        if (!floor)
            continue;
        // Passing the floor's own number as the highest one cleared selects the daily rewards, not
        // those for the first time.
        for (const auto& [type, count] : GetRewardMsg(*floor, layer).entries) {
            // Rewards of one type are added up in a single entry, in the order in which the types
            // first appear.
            const auto known = std::ranges::find(sum.entries, type, &Rewards::Entry::typeId);
            if (known == sum.entries.end())
                sum.entries.push_back({type, count});
            else
                known->count += count;
        }
    }
    return sum;
}
