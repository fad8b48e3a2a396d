/*
 * Holds the rules for both kinds of task ring: how many there are, what they cost and what they
 * bring. The two constants differ in ringType, which selects the settings and the table rows, and
 * in the numbers of their requests. Prices and rewards are counted from a given ring to the last,
 * that ring included.
 */
#include "guild/tasks/task_rings.h"

#include "config/json_db.h"
#include "core/global.h"
#include "guild/tasks/guild_task_panel_logic.h"
#include "messages/TaskInfoSpace.h"
#include "tables/taskpublicdefDB.h"
#include "tables/taskringrewardDB.h"
#include "tasks/model/task_util.h"
#include "world/scene/display_ground.h"

const TaskRing TaskRing::rewardTasks{.ringType = 3, .asking = 102, .buying = 104};
const TaskRing TaskRing::guildTasks{.ringType = 4, .asking = 103, .buying = 105};

int32_t TaskRing::count() const
{
    const taskpublicdefDB& rules = *DisplayGround::taskPublicDef;
    return ringType == guildTasks.ringType ? rules._guildring : rules._rewardring;
}

int32_t TaskRing::priceFrom(int32_t ring) const
{
    const taskpublicdefDB& rules = *DisplayGround::taskPublicDef;
    const int32_t price = ringType == guildTasks.ringType ? rules._guildprice : rules._rewardprice;
    // The given ring is paid for too, hence the 1: with 10 rings at a price of 5, buying from ring
    // 8 costs 5 * (10 - 8 + 1) = 15.
    return price * (count() - ring + 1);
}

int32_t TaskRing::key(int32_t ring) const
{
    // Keeps the rows of the kinds apart as long as ring numbers stay below 1000: ring 7 of type 3
    // has key 3007, ring 7 of type 4 has key 4007.
    constexpr int32_t ringsOfAKind = 1000;
    return ringType * ringsOfAKind + ring;
}

Ref<taskringrewardDB> TaskRing::row(int32_t ring) const
{
    return JsonDB::taskringrewardDBDict.get(key(ring));
}

static void add(Rewards& sum, const Rewards& more)
{
    for (const Rewards::Entry& entry : more.entries) {
        const auto held = std::ranges::find(sum.entries, entry.typeId, &Rewards::Entry::typeId);
        if (held == sum.entries.end())
            sum.entries.push_back(entry);
        else
            held->count += entry.count;
    }
}

Rewards TaskRing::CountRingReward(int32_t from) const
{
    Rewards sum;
    // With 10 rings and a start at 9, this adds the rewards of rings 9 and 10 and the extra reward
    // of ring 10. A start past the last ring gives an empty sum.
    for (int32_t ring = from; ring <= count(); ++ring)
        if (const Ref<taskringrewardDB> reward = row(ring)) {
            add(sum, Global::ParseAwardMsg(reward->_t_reward_front));
            if (ring == count())
                add(sum, Global::ParseAwardMsg(reward->_t_exreward_show));
        }
    return sum;
}

void TaskRing::askServer() const
{
    Global::SendLuaMsg("task", asking);
}

void TaskRing::buyRest(int32_t task) const
{
    // Sent only if the slot agrees; GuildTaskPanelLogic calls answered on it when a task state
    // arrives.
    if (ModelManager::Get<LogicLibrary::GuildTaskPanelLogic>()->buying.ask())
        Global::SendLuaMsg("task", buying, std::to_string(task));
}

int32_t finishedRings(const TaskInfoSpace::TaskInfo& state)
{
    // A negative count is taken as 0, so the page shows no less than none done.
    return std::max<int32_t>(state.iTaskFinNum, 0);
}

Rewards finalRewards(const TaskInfoSpace::TaskInfo& state)
{
    Rewards rewards;
    for (const Ref<TaskInfoSpace::ItemInfo>& item : state.iItems)
        if (LogicLibrary::TaskUtil::IsMyJobReward(item->iJob))
            rewards.entries.push_back({item->iItemid, item->iNum});
    return rewards;
}
