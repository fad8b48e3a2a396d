/*
 * Books a fifth of what members spend and pays it back, with gifts for the leader to hand out on
 * top. noteSpending fills the Rebate in the role's state, and the other figures are derived from
 * it when asked for: totals by adding up the days, a guild's total by adding up its present
 * members, and the gifts left from that total less those given. claim pays what is open during the
 * week; endWeek mails the rest and clears each record.
 */
#include "sandbox/guild/activities/rebate_server.h"

#include "messages/GameActivity2.h"
#include "sandbox/guild/activities/group_sale_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"

#include <fmt/format.h>

#include <numeric>

using namespace GameActivity2;

namespace sandbox {

// Sets both how much rebate earns a gift and how many diamonds a gift holds: a guild total of 250
// earns two gifts of 100 each.
static constexpr int32_t worthOfAGift = 100;

// This needs day 0 of dayNumber() to be a Monday. The result indexes Rebate::back, while the
// messages count days from 1.
static int32_t weekDay()  // 0 is Monday.
{
    return dayNumber() % eachWeek;
}

void GuildRebateServer::onOpen()
{
    answer("GameActivity", 985, &GuildRebateServer::tell);
    answer("GameActivity", 986, &GuildRebateServer::tellDay);
    answer("GameActivity", 987, &GuildRebateServer::tellGuilds);
    answer("GameActivity", 988, &GuildRebateServer::tellGifts);
    answer("GameActivity", 989, &GuildRebateServer::claim);
    answer("GameActivity", 990, &GuildRebateServer::giveGift);
    part<CalendarServer>().inWorld(eachWeek, [this] { endWeek(); });
}

int64_t GuildRebateServer::Rebate::total() const
{
    return std::accumulate(back.begin(), back.end(), int64_t());
}

void GuildRebateServer::endWeek()
{
    for (const Role* role : part<PeopleServer>().all()) {
        // Takes the old record and leaves an empty one in a single step. Spending, claims and
        // received gifts are cleared together, so the new week's count of gifts starts from 0 too.
        const Rebate rebate = std::exchange(role->state<Rebate>(), {});
        // With a total of 860 and 300 claimed, the mail brings 560. Whoever has claimed all gets
        // no mail.
        if (rebate.total() > rebate.claimed)
            part<MailServer>().sendUnclaimed(
                *role, "消费返利",
                fmt::format("{};{}", ItemType::boundDiamonds, rebate.total() - rebate.claimed));
    }
}

void GuildRebateServer::noteSpending(Session& session, int64_t diamonds)
{
    constexpr int64_t share = 5;  // a fifth of the price comes back
    Rebate& own = of(session.role->id);
    own.spent += diamonds;
    // The division drops the remainder of each purchase on its own: 99 diamonds bring back 19, and
    // two purchases of 4 bring nothing. The full price still counts in spent.
    own.back[size_t(weekDay())] += diamonds / share;
}

// claimed is an amount and not a flag, so new spending after a claim makes this true again.
bool GuildRebateServer::hasToClaim(const Session& session) const
{
    const Rebate& own = of(session.role->id);
    return own.total() > own.claimed;
}

// Returns the live record, so changes through it last. The id has to belong to a known role,
// because the result of find is dereferenced.
GuildRebateServer::Rebate& GuildRebateServer::of(int64_t role) const
{
    return part<PeopleServer>().find(role)->state<Rebate>();
}

// Adds up the present members only, so a member who leaves takes his rebate out of the guild's
// total, and with it his part of the gifts.
int64_t GuildRebateServer::totalOf(const Guild& guild) const
{
    int64_t sum = 0;
    for (const int64_t member : guild.members)
        sum += of(member).total();
    return sum;
}

int32_t GuildRebateServer::giftsLeft(const Guild& guild) const
{
    int32_t given = 0;
    for (const int64_t member : guild.members)
        given += of(member).gifts;
    // A total of 1250 with 9 gifts given leaves 12 - 9 = 3. The floor of 0 matters when members
    // leave: a total that falls to 300 with 5 gifts given would otherwise yield -2.
    return std::max(int32_t(totalOf(guild)) / worthOfAGift - given, 0);
}

void GuildRebateServer::tell(Session& session)
{
    enum { Nothing, Claimable, Claimed };
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const Rebate& own = of(session.role->id);
    const auto state = make<S_C_GetGuildConsumeRebatePanel>();
    state->nGuildTotalRebate = totalOf(*guild);
    state->nRemainTime = eventSecondsLeft(eachWeek);
    state->nDays = weekDay() + 1;
    state->nPersonTotalRebate = own.total();
    // Claimable comes before Claimed, so a player who claimed earlier and has spent again can
    // claim once more.
    state->nPersonRebateState = own.total() > own.claimed ? Claimable
                                : own.claimed > 0         ? Claimed
                                                          : Nothing;
    for (const int64_t back : own.back)
        state->nPersonDayTotalRebate.add(back);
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
    // Days count from 1 for Monday, and days still to come are turned down. The reply goes out in
    // any case, with an empty list if the day or the guild is missing.
    if (guild && isWithin(request.nDay, 1, weekDay() + 1)) {
        const size_t day = size_t(request.nDay) - 1;
        for (const int64_t member : guild->members)
            if (const int64_t back = of(member).back[day]; back > 0)
                ranking->list.add(line(part<PeopleServer>().find(member)->name, back));
        ranking->nTotalRebate = of(session.role->id).back[day];
    }
    session.replyToWindow(GroupSaleServer::window, 96, ranking);
}

void GuildRebateServer::tellGuilds(Session& session)
{
    const Guild* own = part<GuildServer>().guildOf(session.role->id);
    std::vector<const Guild*> guilds = part<GuildServer>().ranked();
    const auto rebateOf = [this](const Guild* guild) { return totalOf(*guild); };
    // Guilds with equal rebates keep the order that ranked() gave them. The sort calls rebateOf
    // again for its comparisons, and each call goes through all members of a guild.
    std::ranges::stable_sort(guilds, std::greater(), rebateOf);
    const auto ranking = make<S_C_GetGuildRebateGuildRank>();
    for (const Guild* guild : guilds) {
        ranking->list.add(line(guild->name, rebateOf(guild)));
        if (guild == own) {
            // The row has just been added, so the size is the rank counted from 1. For a player
            // without a guild, own is null and matches no row, so both fields keep their initial
            // values.
            ranking->nMyRank = ranking->list.size();
            ranking->nMyGuildRate = rebateOf(guild);
        }
    }
    session.replyToWindow(GroupSaleServer::window, 97, ranking);
}

void GuildRebateServer::claim(Session& session)
{
    // The same number as Claimed in tell().
    constexpr int32_t claimed = 2;
    Rebate& own = of(session.role->id);
    if (!hasToClaim(session))
        return tell(session);
    // std::exchange returns the old claimed amount and stores the total in its place. With a total
    // of 860 and 300 claimed, this gives 560 and leaves claimed at 860. total() doesn't read
    // claimed, so the order in which the two sides are evaluated doesn't matter.
    give(session, ItemType::boundDiamonds, own.total() - std::exchange(own.claimed, own.total()));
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
    int64_t spent = 0;
    for (const int64_t member : guild->members)
        spent += of(member).spent;
    const auto gifts = make<S_C_GetGuildRebateAllocationPanel>();
    gifts->nRemainGiftNum = giftsLeft(*guild);
    gifts->nSingleGiftNum = worthOfAGift;
    for (const int64_t member : guild->members) {
        const auto node = make<GuildRebateAllocationNode>();
        node->sRoleId = std::to_string(member);
        node->sName = part<PeopleServer>().find(member)->name;
        // A share in ten-thousandths: 1500 of 4000 spent gives 3750. The product comes first,
        // since dividing whole numbers first would give 0 for nearly everyone. The divisor is at
        // least 1 for a guild that hasn't spent anything.
        node->nContribution = int32_t(of(member).spent * wholeShare / std::max<int64_t>(spent, 1));
        node->nGetAllocationNum = of(member).gifts;
        // This is the member's place in the list, from 0, and not a time.
        node->nJoinGuildTime = gifts->list.size();
        gifts->list.add(node);
    }
    session.replyToWindow(GroupSaleServer::window, 98, gifts);
}

// Gives a gift to one member. If the role's id is "0", each member gets one, as long as there are
// gifts.
void GuildRebateServer::giveGift(Session& session, const C_S_GuildRebateAllocationGift& choice)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild || session.role->state<Membership>().title != Membership::Leader)
        return session.refuse("只有会长能分配礼包");
    const auto result = make<S_C_GuildRebateAllocationGiftResult>();
    for (const int64_t member : guild->members) {
        const bool isMeant = choice.sRoleId == "0" || choice.sRoleId == std::to_string(member);
        // giftsLeft is asked again for each member, because each gift given lowers it. With 3
        // gifts and the id "0", the first three members in the guild's order get one and the
        // others are passed over.
        if (!isMeant || giftsLeft(*guild) < 1)
            continue;
        // This counter is the only record that a gift is gone, as there is no separate stock to
        // reduce.
        ++of(member).gifts;
        part<MailServer>().deliver(*part<PeopleServer>().find(member),
                                   {.title = "帮会礼包",
                                    .content = "会长分给你一份消费返利礼包",
                                    .items = {{ItemType::boundDiamonds, worthOfAGift}}});
        const auto given = make<GuildRebateAllocationGiftResultStruce>();
        given->sRoleId = std::to_string(member);
        given->nGetAllocationNum = of(member).gifts;
        result->list.add(given);
    }
    // Covers both a guild without gifts and an id that isn't among its members.
    if (result->list.empty())
        return session.refuse("没有可以分配的礼包了");
    result->nRemainGiftNum = giftsLeft(*guild);
    session.replyToWindow(GroupSaleServer::window, 100, result);
}

}
