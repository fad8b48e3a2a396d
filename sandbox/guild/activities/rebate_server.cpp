#include "sandbox/guild/activities/rebate_server.h"

#include "messages/GameActivity2.h"
#include "sandbox/guild/activities/group_sale_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/people_server.h"

using namespace GameActivity2;

namespace sandbox {

static constexpr int32_t worthOfAGift = 100;

void GuildRebateServer::onOpen()
{
    answer("GameActivity", 985, &GuildRebateServer::tell);
    answer("GameActivity", 986, &GuildRebateServer::tellDay);
    answer("GameActivity", 987, &GuildRebateServer::tellGuilds);
    answer("GameActivity", 988, &GuildRebateServer::tellGifts);
    answer("GameActivity", 989, &GuildRebateServer::claim);
    answer("GameActivity", 990, &GuildRebateServer::giveGift);
}

void GuildRebateServer::noteSpending(Session& session, int64_t diamonds)
{
    constexpr int64_t share = 5;  // a fifth
    Rebate& own = of(session.role->id);
    own.spent += diamonds;
    own.back += diamonds / share;
}

bool GuildRebateServer::hasToClaim(const Session& session) const
{
    const Rebate& own = of(session.role->id);
    return own.back > 0 && !own.isClaimed;
}

GuildRebateServer::Rebate& GuildRebateServer::of(int64_t role) const
{
    return part<PeopleServer>().find(role)->state<Rebate>();
}

int64_t GuildRebateServer::sumOf(const Guild& guild, int64_t Rebate::* amount) const
{
    int64_t sum = 0;
    for (const int64_t member : guild.members)
        sum += of(member).*amount;
    return sum;
}

int32_t GuildRebateServer::giftsLeft(const Guild& guild) const
{
    int32_t given = 0;
    for (const int64_t member : guild.members)
        given += of(member).gifts;
    return std::max(int32_t(sumOf(guild, &Rebate::back)) / worthOfAGift - given, 0);
}

void GuildRebateServer::tell(Session& session)
{
    constexpr int32_t days = 7;
    enum { Nothing, Claimable, Claimed };
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const Rebate& own = of(session.role->id);
    const auto state = make<S_C_GetGuildConsumeRebatePanel>();
    state->nGuildTotalRebate = sumOf(*guild, &Rebate::back);
    state->nRemainTime = eventSecondsLeft(4);
    state->nDays = today;
    state->nPersonTotalRebate = own.back;
    state->nPersonRebateState = own.isClaimed ? Claimed : own.back > 0 ? Claimable : Nothing;
    for (int32_t day = 1; day <= days; ++day)
        state->nPersonDayTotalRebate.add(day == today ? own.back : 0);
    state->nRemainGiftNum = giftsLeft(*guild);
    session.replyToWindow(GroupSaleServer::window, 95, state);
}

static Ref<GuildRebateStringStruct> line(const Text& name, int64_t value)
{
    const auto row = make<GuildRebateStringStruct>();
    row->sName = name;
    row->sValue = std::to_string(value);
    return row;
}

void GuildRebateServer::tellDay(Session& session, const C_S_GetDailyRebate& request)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const auto ranking = make<S_C_GetDailyRebate>();
    if (guild && request.nDay == today) {
        for (const int64_t member : guild->members)
            if (const Rebate& rebate = of(member); rebate.back > 0)
                ranking->list.add(line(part<PeopleServer>().find(member)->name, rebate.back));
        ranking->nTotalRebate = sumOf(*guild, &Rebate::back);
    }
    session.replyToWindow(GroupSaleServer::window, 96, ranking);
}

void GuildRebateServer::tellGuilds(Session& session)
{
    const Guild* own = part<GuildServer>().guildOf(session.role->id);
    std::vector<const Guild*> guilds = part<GuildServer>().ranked();
    const auto rebateOf = [this](const Guild* guild) { return sumOf(*guild, &Rebate::back); };
    std::ranges::stable_sort(guilds, std::greater(), rebateOf);
    const auto ranking = make<S_C_GetGuildRebateGuildRank>();
    for (const Guild* guild : guilds) {
        ranking->list.add(line(guild->name, rebateOf(guild)));
        if (guild == own) {
            ranking->nMyRank = ranking->list.size();
            ranking->nMyGuildRate = rebateOf(guild);
        }
    }
    session.replyToWindow(GroupSaleServer::window, 97, ranking);
}

void GuildRebateServer::claim(Session& session)
{
    constexpr int32_t claimed = 2;
    Rebate& own = of(session.role->id);
    if (own.back <= 0 || std::exchange(own.isClaimed, true))
        return tell(session);
    give(session, ItemType::boundDiamonds, own.back);
    const auto result = make<S_C_GuildRebateGetPersonAwards>();
    result->nState = claimed;
    session.replyToWindow(GroupSaleServer::window, 99, result);
    tell(session);
    part<GroupSaleServer>().listActivities(session);
}

void GuildRebateServer::tellGifts(Session& session)
{
    constexpr int64_t wholeShare = 10000;
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const int64_t spent = std::max<int64_t>(sumOf(*guild, &Rebate::spent), 1);
    const auto gifts = make<S_C_GetGuildRebateAllocationPanel>();
    gifts->nRemainGiftNum = giftsLeft(*guild);
    gifts->nSingleGiftNum = worthOfAGift;
    for (const int64_t member : guild->members) {
        const auto node = make<GuildRebateAllocationNode>();
        node->sRoleId = std::to_string(member);
        node->sName = part<PeopleServer>().find(member)->name;
        node->nContribution = int32_t(of(member).spent * wholeShare / spent);
        node->nGetAllocationNum = of(member).gifts;
        node->nJoinGuildTime = gifts->list.size();
        gifts->list.add(node);
    }
    session.replyToWindow(GroupSaleServer::window, 98, gifts);
}

// For "0" each member gets one, as long as there are any.
void GuildRebateServer::giveGift(Session& session, const C_S_GuildRebateAllocationGift& choice)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild || session.role->state<Membership>().title != Membership::Leader)
        return session.refuse("只有会长能分配礼包");
    const auto result = make<S_C_GuildRebateAllocationGiftResult>();
    for (const int64_t member : guild->members) {
        const bool isMeant = choice.sRoleId == "0" || choice.sRoleId == std::to_string(member);
        if (!isMeant || giftsLeft(*guild) < 1)
            continue;
        ++of(member).gifts;
        if (Session* lucky = part<PeopleServer>().sessionOf(member))
            give(*lucky, ItemType::boundDiamonds, worthOfAGift);
        const auto given = make<GuildRebateAllocationGiftResultStruce>();
        given->sRoleId = std::to_string(member);
        given->nGetAllocationNum = of(member).gifts;
        result->list.add(given);
    }
    if (result->list.empty())
        return session.refuse("没有可以分配的礼包了");
    result->nRemainGiftNum = giftsLeft(*guild);
    session.replyToWindow(GroupSaleServer::window, 100, result);
}

}
