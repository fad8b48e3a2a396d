#include "sandbox/guild/activities/bargain_server.h"

#include "config/json_db.h"
#include "messages/GameActivity2.h"
#include "sandbox/guild/activities/group_sale_server.h"
#include "sandbox/guild/activities/rebate_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/server/names.h"
#include "sandbox/social/people_server.h"
#include "tables/guild_assistDB.h"

#include <fmt/format.h>

using namespace GameActivity2;

namespace sandbox {

static constexpr int32_t bargainDays = 2;

void BargainServer::onOpen()
{
    answer("GameActivity", 980, &BargainServer::tellShop);
    answer("GameActivity", 981, &BargainServer::invite);
    answer("GameActivity", 982, &BargainServer::tellCalls);
    answer("GameActivity", 983, &BargainServer::help);
    answer("GameActivity", 984, &BargainServer::buy);
    // Only the helps that a player can give are renewed daily; helpers, purchases and invitations
    // last until the sale ends. The number is read from a fresh Bargains, so that it is set in one
    // place, the header.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        session.role->state<Bargains>().helpsLeft = Bargains().helpsLeft;
    });
    // Goes through roles and guilds rather than sessions, so that players who are away don't start
    // the next sale with old helpers and purchases either.
    part<CalendarServer>().inWorld(bargainDays, [this] {
        for (const Role* role : part<PeopleServer>().all())
            role->state<Bargains>() = {};
        for (const Guild* guild : part<GuildServer>().ranked())
            guild->state<Talk>() = {};
    });
}

void BargainServer::tellShop(Session& session)
{
    Bargains& own = session.role->state<Bargains>();
    const auto shop = make<s_c_guildAssist_shop_data>();
    shop->remainTime = eventSecondsLeft(bargainDays);
    for (const auto& [number, row, removed] : JsonDB::guild_assistDBDict) {
        const auto item = make<GuildAssistShopItem>();
        item->itemNo = number;
        // Indexing adds an empty set for an offer without helpers, which counts as 0.
        item->bargainNum = int32_t(own.helpers[number].size());
        item->remainBuyNum = row->_buy_num - own.bought[number];
        shop->itemList.add(item);
    }
    session.replyToWindow(GroupSaleServer::window, 90, shop);
}

bool BargainServer::isComplete(int64_t asker, int32_t offer)
{
    // The asker must exist and the offer must be in the table, so callers check the offer first or
    // take it from callsTo.
    const auto& helpers = part<PeopleServer>().find(asker)->state<Bargains>().helpers[offer];
    return int32_t(helpers.size()) >= JsonDB::Get_guild_assistDB(offer)->_bargain_num;
}

// Lets a member bring down the price of another member's offer. Nobody can help himself, or help
// twice with the same offer.
bool BargainServer::cut(const Guild& guild, int64_t asker, int32_t offer, int64_t helper)
{
    const auto& people = part<PeopleServer>();
    auto& helpers = people.find(asker)->state<Bargains>().helpers[offer];
    // The insertion stands last because it changes the set: whoever is refused for another reason
    // must not be added. It fails if the helper is already there, which is how a second cut is
    // turned down.
    if (asker == helper || isComplete(asker, offer) || !helpers.insert(helper).second)
        return false;
    guild.state<Talk>().records.insert(
        0, fmt::format("{}帮{}把{}砍了一刀", people.find(helper)->name, people.find(asker)->name,
                       JsonDB::Get_guild_assistDB(offer)->_name));
    return true;
}

void BargainServer::invite(Session& session, const c_s_guildAssist_invite& request)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild || !JsonDB::guild_assistDBDict.has(request.itemNo))
        return;
    for (const int64_t member : guild->members)
        if (PeopleServer::isStandIn(member))
            cut(*guild, session.role->id, request.itemNo, member);
    if (!isComplete(session.role->id, request.itemNo))
        callMates(session, request.itemNo);
    for (Session* mate : part<GuildServer>().matesOf(session))
        tellCalls(*mate);
    const auto echo = make<s_c_guildAssist_invite>();
    echo->itemNo = request.itemNo;
    session.replyToWindow(GroupSaleServer::window, 91, echo);
    tellShop(session);
}

// Asks each member for help, but only once for the same offer.
void BargainServer::callMates(Session& asker, int32_t offer)
{
    // Indexing creates the entry even if there is no mate to alert, and callsTo looks only for the
    // entry. This is what puts the offer on the lists of the others.
    std::set<int64_t>& readers = asker.role->state<Bargains>().invited[offer];
    for (Session* mate : part<GuildServer>().matesOf(asker))
        if (readers.insert(mate->role->id).second)
            mate->alert(inNotice(asker.role->name) +
                        "邀请你帮忙砍价！"
                        "[url=event:local_openui_201342][06a611]前往帮忙[-][/url]");
}

void BargainServer::buy(Session& session, const c_s_guildAssist_buy& order)
{
    const Ref<guild_assistDB> row = JsonDB::guild_assistDBDict.get(order.itemNo);
    if (!row)
        return;
    Bargains& own = session.role->state<Bargains>();
    const auto helps = int32_t(own.helpers[order.itemNo].size());
    // The prices are counted from 0: without help the old price holds, with 3 helpers it is entry
    // 2. As cut stops at _bargain_num, the table needs a price for each number of helpers up to
    // that one.
    const int64_t price = helps > 0 ? row->_bargain_price[helps - 1]._value : row->_old_price;
    // The limit is checked before the payment is tried, so that an offer that is sold out costs
    // nothing.
    if (own.bought[order.itemNo] >= row->_buy_num)
        session.refuse("已经售罄了");
    else if (!take(session, ItemType::diamonds, price))
        session.refuse("钻石不足");
    else {
        ++own.bought[order.itemNo];
        give(session, row->_item_id, 1);
        part<GuildRebateServer>().noteSpending(session, price);
        // The spending may have made a rebate claimable, so the marks on the list of activities
        // are sent again.
        part<GroupSaleServer>().listActivities(session);
    }
    tellShop(session);
}

// Lists the calls of the other members, ordered by member and then by offer. tellCalls and help
// both use the position as the call's id, so they must build the list in the same way.
std::vector<BargainServer::Call> BargainServer::callsTo(const Session& session)
{
    std::vector<Call> calls;
    if (const Guild* guild = part<GuildServer>().guildOf(session.role->id))
        for (const int64_t member : guild->members) {
            if (member == session.role->id)
                continue;
            const auto& invited = part<PeopleServer>().find(member)->state<Bargains>().invited;
            for (const int32_t offer : JsonDB::guild_assistDBDict.keys())
                if (PeopleServer::isStandIn(member) ? offer == 1 : invited.contains(offer))
                    calls.push_back({member, offer});
        }
    return calls;
}

void BargainServer::tellCalls(Session& session)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    if (!guild)
        return;
    const auto list = make<s_c_guildAssist_bargain_list>();
    list->remainBargainNum = session.role->state<Bargains>().helpsLeft;
    int32_t id = 0;
    for (const auto& [asker, offer] : callsTo(session)) {
        const Role& person = *part<PeopleServer>().find(asker);
        const auto& helpers = person.state<Bargains>().helpers[offer];
        const auto call = make<AssistData>();
        // Counts also the calls that are left out below, so that the id stays the index in
        // callsTo. Whoever has helped with the first of three calls is sent the ids 1 and 2.
        call->id = id++;
        call->roleName = person.name;
        call->itemNo = offer;
        call->bargainNum = int32_t(helpers.size());
        if (!helpers.contains(session.role->id))
            list->bargainList.add(call);
    }
    for (const Text& record : guild->state<Talk>().records)
        list->records.add(record);
    session.replyToWindow(GroupSaleServer::window, 92, list);
}

void BargainServer::help(Session& session, const c_s_guildAssist_bargain& answer)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    const std::vector<Call> calls = callsTo(session);
    int32_t& left = session.role->state<Bargains>().helpsLeft;
    // Without calls the range is 0 to -1, which admits no id, so the index below stays within the
    // list.
    if (!guild || !isWithin(answer.id, 0, int32_t(calls.size()) - 1) || left < 1)
        return;
    const auto& [asker, offer] = calls[size_t(answer.id)];
    // A help is used up only if the cut succeeds. As callsTo leaves out his own offers, a failure
    // means that the offer is complete or that he has helped before.
    if (cut(*guild, asker, offer, session.role->id))
        --left;
    else
        session.refuse(isComplete(asker, offer) ? "价格已经砍到最低了" : "你已经帮过他了");
    if (Session* friendly = part<PeopleServer>().sessionAnywhere(asker))
        tellShop(*friendly);
    tellCalls(session);
    for (Session* mate : part<GuildServer>().matesOf(session))
        tellCalls(*mate);
}

}
