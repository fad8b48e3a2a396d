/*
 * Turns the growth of a guild into bonuses and rewards. Progress is never stored: progressOf reads
 * it from the guild each time, isComplete compares it with the task's goal, and both bonusOf and
 * stateOf build on that. The one thing kept here is the set of claims in each role's state, which
 * stops a reward from being given twice. The panel and the claim reply both take their states from
 * stateOf, so they agree.
 */
#include "sandbox/guild/activities/privilege_server.h"

#include "config/json_db.h"
#include "messages/GameActivity2.h"
#include "sandbox/guild/activities/group_sale_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/guild/hunt_server.h"
#include "tables/guildPrivilegeDB.h"

using namespace GameActivity2;

namespace sandbox {

// These values are also the nType of a claim request and the second number of each pair in Claims,
// so they have to stay 1 and 2.
enum Award : int32_t { GuildAward = 1, OwnAward };

void GuildPrivilegeServer::onOpen()
{
    answer("GameActivity", 975, &GuildPrivilegeServer::tell);
    answer("GameActivity", 976, &GuildPrivilegeServer::claim);
    part<BonusServer>().add(std::bind_front(&GuildPrivilegeServer::bonusOf, this));
}

// Returns what the guild's privileges add to a bonus, in percent. Their texts in guildPrivilegeDB
// tell the player the same.
int32_t GuildPrivilegeServer::bonusOf(const Role& role, Bonus kind) const
{
    // A task with two bonuses has two rows, and percentages of the same kind add up: with tasks 1
    // and 2 complete, Meditation gets 5 + 10 = 15. Each task named here needs a row in
    // guildPrivilegeDB, because the lookup below is dereferenced.
    static constexpr struct {
        int32_t task;
        Bonus kind;
        int32_t percent;
    } privileges[] = {{1, Bonus::Meditation, 5},
                      {1, Bonus::GuildContribution, 5},
                      {2, Bonus::Meditation, 10},
                      {3, Bonus::DamageToBosses, 5}};
    const Guild* guild = part<GuildServer>().guildOf(role.id);
    int32_t sum = 0;
    for (const auto& [task, given, percent] : privileges)
        if (guild && given == kind && isComplete(*guild, *JsonDB::Get_guildPrivilegeDB(task)))
            sum += percent;
    return sum;
}

// Measures the guild by the task's type; a type other than 1 or 2 counts beasts. The result stops
// at the goal, so 42 members show as 30 when _exp is 30.
int32_t GuildPrivilegeServer::progressOf(const Guild& guild, const guildPrivilegeDB& task)
{
    enum Kind { Members = 1, Level, Beasts };
    const int32_t reached = task._taskType == Members ? int32_t(guild.members.size())
                            : task._taskType == Level
                                ? guild.level
                                : guild.state<GuildHuntServer::Hunted>().beasts;
    return std::min(reached, task._exp);
}

bool GuildPrivilegeServer::isComplete(const Guild& guild, const guildPrivilegeDB& task)
{
    return progressOf(guild, task) >= task._exp;
}

// Looks at the claims first, so a claimed reward stays Claimed even if members leave and the task
// is no longer complete. An unclaimed one goes back to Open in that case.
int32_t GuildPrivilegeServer::stateOf(const Session& session, const Guild& guild,
                                      const guildPrivilegeDB& task, int32_t type)
{
    if (session.role->state<Claims>().awards.contains({task._taskid, type}))
        return GroupSaleServer::Claimed;
    return isComplete(guild, task) ? GroupSaleServer::Claimable : GroupSaleServer::Open;
}

bool GuildPrivilegeServer::hasToClaim(const Session& session, const Guild& guild)
{
    return std::ranges::any_of(JsonDB::guildPrivilegeDBDict.values().view(), [&](const auto& task) {
        return stateOf(session, guild, *task, GuildAward) == GroupSaleServer::Claimable ||
               stateOf(session, guild, *task, OwnAward) == GroupSaleServer::Claimable;
    });
}

void GuildPrivilegeServer::tell(Session& session)
{
    constexpr int32_t endless = -1;
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const auto panel = make<S_C_GuildPrivilegePanel>();
    for (const auto& [id, row, removed] : JsonDB::guildPrivilegeDBDict) {
        const auto task = make<GuildPrivilegeNode>();
        task->nTaskId = id;
        task->nCloseCountdown = endless;
        task->nSchedule = progressOf(*guild, *row);
        task->nGuildAwardState = stateOf(session, *guild, *row, GuildAward);
        task->nPersonAwardState = stateOf(session, *guild, *row, OwnAward);
        panel->list.add(task);
    }
    session.replyToWindow(GroupSaleServer::window, 85, panel);
}

void GuildPrivilegeServer::claim(Session& session, const C_S_GetGuildPrivilegeAward& request)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const Ref<guildPrivilegeDB> row = JsonDB::guildPrivilegeDBDict.get(request.nTaskId);
    // Keeps unknown tasks and types out of Claims, and protects the dereferences below. Such a
    // request gets no answer.
    if (!guild || !row || !isWithin(request.nType, GuildAward, OwnAward))
        return;
    if (stateOf(session, *guild, *row, request.nType) == GroupSaleServer::Claimable) {
        // Once the pair is in the set, stateOf returns Claimed, so a repeated request gives
        // nothing more.
        session.role->state<Claims>().awards.insert({request.nTaskId, request.nType});
        for (const DBVector2& award :
             request.nType == GuildAward ? row->_guildAwards : row->_personAwards)
            give(session, award._key, award._value);
    }
    const auto result = make<S_C_GetGuildPrivilegeAwardResult>();
    result->nTaskId = request.nTaskId;
    result->nType = request.nType;
    // The state is worked out anew and sent even if nothing was given, so the window learns where
    // the reward really stands.
    result->nAwardState = stateOf(session, *guild, *row, request.nType);
    session.replyToWindow(GroupSaleServer::window, 86, result);
    part<GroupSaleServer>().listActivities(session);
}

}
