/*
 * Sends the list of guild activities with marks for waiting rewards, and runs a sale of gifts
 * whose extra rewards depend on how many members have bought. The guild's Sale holds the buyers of
 * each gift, the role's Claims the steps already paid out. stateOf derives from both whether a
 * step is open, claimable or claimed, and the marks, the panel, the claims and the closing mail
 * all go by it. A purchase changes the count for the whole guild, so buy sends the new state to
 * the mates as well.
 */
#include "sandbox/guild/activities/group_sale_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/GameActivity2.h"
#include "sandbox/guild/activities/privilege_server.h"
#include "sandbox/guild/activities/rebate_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "tables/guild_groupBuyDB.h"

using namespace GameActivity2;

namespace sandbox {

static constexpr int32_t giftDays = 3;
// The values run on from the first: Bargains is 20134, Privileges 20135 and Rebate 20136. They are
// sent as the type of the activity, so the order must be kept.
enum Activity : int32_t { Gifts = 20133, Bargains, Privileges, Rebate };

// Builds a new list on each call, so listActivities can set one player's marks on it without
// touching anyone else's.
Ref<S_C_GuildPrivilegeActList> GroupSaleServer::activities()
{
    const auto activities = make<S_C_GuildPrivilegeActList>();
    for (const auto& [type, name] : {std::pair(Gifts, "团购礼包"),
                                     {Bargains, "砍价互助"},
                                     {Privileges, "帮会特权"},
                                     {Rebate, "消费返利"}}) {
        const auto activity = make<GuildPrivilegeActListNode>();
        activity->nActType = type;
        activity->sActName = Text(name);
        activities->list.add(activity);
    }
    return activities;
}

void GroupSaleServer::onOpen()
{
    answer("GameActivity", 959, &GroupSaleServer::listActivities);
    answer("GameActivity", 970, &GroupSaleServer::tell);
    answer("GameActivity", 971, &GroupSaleServer::claim);
    answer("GameActivity", 972, &GroupSaleServer::buy);
    part<CalendarServer>().inWorld(giftDays, [this] { endSale(); });
}

// Ends the sale. Buyers get by mail what they have earned and not claimed.
void GroupSaleServer::endSale()
{
    for (const Guild* guild : part<GuildServer>().ranked()) {
        // Gathers the rewards of all gifts by buyer, so that each buyer gets a single mail for
        // this guild.
        std::map<int64_t, Text> unclaimed;
        for (const auto& [gift, buyers] : guild->state<Sale>().buyers)
            for (const int64_t buyer : buyers) {
                // Steps are counted from 1, as in Claims and in the client's requests, so the
                // number is raised before stateOf sees it.
                int32_t step = 0;
                for (const Text& award :
                     TableText::entries(JsonDB::Get_guild_groupBuyDB(gift)->_group_buy_award, '#'))
                    if (stateOf(*part<PeopleServer>().find(buyer), *guild, gift, ++step) ==
                        Claimable)
                        unclaimed[buyer] += "|" + award;
            }
        for (const auto& [buyer, awards] : unclaimed)
            if (!PeopleServer::isInvented(buyer))
                part<MailServer>().sendUnclaimed(*part<PeopleServer>().find(buyer), "团购礼包",
                                                 awards);
        // Cleared only now, since stateOf needs the buyers to find what is unclaimed.
        guild->state<Sale>() = {};
    }
    // The claims go last, after the mails of all guilds: cleared earlier, they would let rewards
    // already claimed be mailed again. Kept, they would show the same steps as claimed in the next
    // sale.
    for (const Role* role : part<PeopleServer>().all())
        role->state<Claims>() = {};
}

void GroupSaleServer::listActivities(Session& session)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return session.refuse("你还没有加入帮会");
    const auto shown = activities();
    for (const Ref<GuildPrivilegeActListNode>& activity : shown->list)
        activity->nRedPoint = hasToClaim(session, *guild, activity->nActType);
    session.replyToWindow(window, 70, shown);
}

// Privileges and rebates are asked of their own server parts. The bargains have no reward to
// claim, so they fall through to false.
bool GroupSaleServer::hasToClaim(Session& session, const Guild& guild, int32_t activity)
{
    if (activity == Privileges)
        return part<GuildPrivilegeServer>().hasToClaim(session, guild);
    if (activity == Rebate)
        return part<GuildRebateServer>().hasToClaim(session);
    if (activity == Gifts)
        for (const auto& [gift, row, removed] : JsonDB::guild_groupBuyDBDict)
            for (int32_t step = TableText::numbers(row->_group_member, ';').size(); step > 0;
                 --step)
                if (stateOf(*session.role, guild, gift, step) == Claimable)
                    return true;
    return false;
}

// The claim is checked first, so a paid step stays Claimed however many buy. If a gift asked for 3
// and 5 buyers and had 4, a buyer would find step 1 Claimable and step 2 Open. Whoever hasn't
// bought gets Open even if the count is reached.
int32_t GroupSaleServer::stateOf(const Role& role, const Guild& guild, int32_t gift, int32_t step)
{
    const List<int32_t> needed =
        TableText::numbers(JsonDB::Get_guild_groupBuyDB(gift)->_group_member, ';');
    const auto& buyers = guild.state<Sale>().buyers[gift];
    if (role.state<Claims>().steps.contains({gift, step}))
        return Claimed;
    // The range is checked before needed is indexed, because the step can come straight from a
    // client's request.
    return buyers.contains(role.id) && isWithin(step, 1, needed.size()) &&
                   int32_t(buyers.size()) >= needed[step - 1]
               ? Claimable
               : Open;
}

void GroupSaleServer::tell(Session& session)
{
    constexpr int32_t toBuy = 0, bought = 2;
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const auto offer = make<s_c_groupBuy_base_data>();
    offer->remainTime = eventSecondsLeft(giftDays);
    for (const auto& [id, row, removed] : JsonDB::guild_groupBuyDBDict) {
        const auto& buyers = guild->state<Sale>().buyers[id];
        const auto gift = make<SingleGiftData>();
        gift->id = id;
        // The client is sent 0 or 2 here, which are not the values of AwardState used for the
        // steps below.
        gift->buyAwardState = buyers.contains(session.role->id) ? bought : toBuy;
        gift->buyMemberNum = int32_t(buyers.size());
        const int32_t steps = TableText::numbers(row->_group_member, ';').size();
        for (int32_t step = 1; step <= steps; ++step) {
            const auto node = make<GroupBuyNode>();
            node->index = step;
            node->awardState = stateOf(*session.role, *guild, id, step);
            gift->groupBuyList.add(node);
        }
        offer->giftList.add(gift);
    }
    session.replyToWindow(window, 80, offer);
}

void GroupSaleServer::buy(Session& session, const c_s_groupBuy_buy& order)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const Ref<guild_groupBuyDB> row = JsonDB::guild_groupBuyDBDict.get(order.id);
    if (!guild || !row)
        return;
    auto& buyers = guild->state<Sale>().buyers[order.id];
    // Whether he has bought is asked before take, so that a second order costs nothing. The
    // message then asks again to tell the two reasons apart.
    if (buyers.contains(session.role->id) || !take(session, row->_cost_item_id, row->_cur_price))
        session.refuse(buyers.contains(session.role->id) ? "你已经买过这份礼包了" : "钻石不足");
    else {
        buyers.insert(session.role->id);
        for (const int64_t member : guild->members)
            if (PeopleServer::isStandIn(member))
                buyers.insert(member);
        give(session, row->_buy_award);
        part<GuildRebateServer>().noteSpending(session, row->_cur_price);
        // The higher count may have made a step claimable for mates who bought earlier, so their
        // panels and marks are renewed, too.
        for (Session* mate : part<GuildServer>().matesOf(session)) {
            tell(*mate);
            listActivities(*mate);
        }
        listActivities(session);
    }
    // Sent after a refusal as well, so that the panel shows the true state.
    tell(session);
}

void GroupSaleServer::claim(Session& session, const c_s_groupBuy_get_award& request)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    // The gift must be in the table before stateOf is called, as that reads its row without a
    // check.
    if (!guild || !JsonDB::guild_groupBuyDBDict.has(request.id))
        return;
    // Claimable implies that the index lies between 1 and the number of steps, so index - 1 is not
    // negative below. The table must list as many rewards as member counts.
    if (stateOf(*session.role, *guild, request.id, request.index) == Claimable) {
        session.role->state<Claims>().steps.insert({request.id, request.index});
        give(session, TableText::entries(JsonDB::Get_guild_groupBuyDB(request.id)->_group_buy_award,
                                         '#')[request.index - 1]);
    }
    // The answer goes out even if nothing was paid, with the state as it is now: Claimed after a
    // success, otherwise unchanged.
    const auto result = make<s_c_groupBuy_get_award>();
    result->id = request.id;
    result->index = request.index;
    result->awardState = stateOf(*session.role, *guild, request.id, request.index);
    session.replyToWindow(window, 81, result);
    listActivities(session);
}

}
