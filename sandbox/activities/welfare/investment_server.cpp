/*
 * Keeps a fixed table of investments and serves each one as an activity page whose steps pay
 * diamonds back. A purchase is an entry in the role's portfolio, made by press for diamonds or by
 * onPayment for money. stateOf derives the state of a step from that entry, and both the page and
 * the press handler ask it, so what is shown agrees with what is granted. The calendar raises the
 * day of each purchase, which opens the steps that wait for days.
 */
#include "sandbox/activities/welfare/investment_server.h"

#include "core/global.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"

#include <fmt/format.h>

namespace sandbox {

using namespace GameActivity;

struct Investment {
    int32_t id, group;
    const char *name, *picture, *buttonWords;
    int32_t diamonds;       // the price, or 0 if it is paid with money
    int32_t grade, money;   // the row of RechargeGradeDB, and its price
    const char* stepWords;  // the text of a step, with a place for the day or level
    // The day or level of each step, and its reward.
    std::vector<std::pair<int32_t, const char*>> steps;
};

namespace {

constexpr int32_t superInvestments = 10075, plans = 10016;

const std::vector<Investment>& investments()
{
    // Static, because the callbacks registered in onOpen keep references to these elements after
    // it has returned.
    static const std::vector<Investment> all{
        {20132,
         superInvestments,
         "七日投资",
         "zuan6",
         "￥68投资",
         0,
         73,
         68,
         "第{}天,返还钻石",
         {{1, "19008;120"},
          {2, "19008;140"},
          {3, "19008;160"},
          {4, "19008;200"},
          {5, "19008;300"},
          {6, "19008;400"},
          {7, "19008;680"}}},
        {20097,
         plans,
         "等级投资",
         "img_gmqx_hdytu1",
         "980钻石",
         980,
         0,
         0,
         "达到{}返还",
         {{50, "19008;300"}, {100, "19008;500"}, {200, "19008;800"}, {350, "19008;1500"}}},
        {20098,
         plans,
         "登录投资",
         "img_gmqx_hdytu2",
         "500钻石",
         500,
         0,
         0,
         "第{}天返还",
         {{1, "19008;200"}, {2, "19008;200"}, {3, "19008;300"}, {4, "19008;500"}}},
    };
    return all;
}

std::map<int32_t, InvestmentServer::Bought>& portfolio(const Role& role)
{
    // The local type gives the map its own place in the role's state. The map comes back writable
    // even from a const role, so code that merely reads has to avoid operator[], which would add a
    // purchase.
    struct Portfolio {
        std::map<int32_t, InvestmentServer::Bought> bought;  // by investment
    };
    return role.state<Portfolio>().bought;
}

// Decides what the first number of a step means: a character level here, a day since the purchase
// for the others.
bool isForLevels(const Investment& investment)
{
    return investment.id == 20097;
}

// Number 0 stands for the buying entry, and 1 and up for the steps. The client sends the same
// number back to press.
Ref<NotifyRewardInfo> entryOf(const Investment& investment, int32_t number, int32_t state)
{
    const auto entry = make<NotifyRewardInfo>();
    entry->coinType = std::to_string(investment.grade);
    entry->coinNum = std::to_string(investment.money);
    entry->changeInfo = make<NotifyActivityChange>();
    entry->changeInfo->nSubID = number;
    entry->changeInfo->nState = state;
    return entry;
}

}

void InvestmentServer::onOpen()
{
    for (const Investment& investment : investments())
        part<ActivityServer>().add({
            .id = investment.id,
            .group = investment.group,
            .name = investment.name,
            .picture = investment.picture,
            .page = [&](Session& session) { return pageOf(*session.role, investment); },
            .press = [&](Session& session, int32_t step) { press(session, investment, step); },
        });
    // A purchase starts with day 1, so its first daily step can be claimed at once. After two more
    // day starts it has day 3, which opens the steps for days 1 to 3.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        for (auto& [id, bought] : portfolio(*session.role))
            ++bought.day;
    });
}

Activity::Page InvestmentServer::pageOf(const Role& role, const Investment& investment)
{
    constexpr int32_t canBeBought = 15;
    const auto page = make<NotifyPanelInfo>();
    page->nInfo = make<NotifyActivityInfo>();
    page->nInfo->coinString = investment.buttonWords;
    for (int32_t step = 1; const auto& [needed, reward] : investment.steps) {
        const auto entry = entryOf(investment, step, stateOf(role, investment, step));
        // The format comes from the table, so it cannot be checked when compiling and needs
        // fmt::runtime. A malformed one would throw here. With 3, "第{}天返还" becomes "第3天返还".
        entry->despText = fmt::format(fmt::runtime(investment.stepWords),
                                      isForLevels(investment) ? Global::GetTotalLevelString(needed)
                                                              : std::to_string(needed));
        entry->rewardList = listOf(Rewards(Text(reward)).entries, &NotifyItemInfo::nTypeid,
                                   &NotifyItemInfo::zipNum);
        page->rewardInfo.add(entry);
        ++step;
    }
    const bool isBought = portfolio(role).contains(investment.id);
    // The buying entry follows the steps, and its state is 0 once the investment is in the
    // portfolio.
    page->rewardInfo.add(entryOf(investment, 0, isBought ? 0 : canBeBought));
    return page;
}

// Needs a step from 1 to the number of steps, as it indexes the table unchecked. With investment
// 20097 bought, level 120 opens the steps for 50 and 100, while those for 200 and 350 stay notYet.
int32_t InvestmentServer::stateOf(const Role& role, const Investment& investment, int32_t step)
{
    const auto bought = portfolio(role).find(investment.id);
    if (bought == portfolio(role).end())
        return GoalState::notYet;
    if (bought->second.claimedSteps.contains(step))
        return GoalState::claimed;
    const int32_t needed = investment.steps[size_t(step - 1)].first;
    return (isForLevels(investment) ? role.level : bought->second.day) >= needed
               ? GoalState::toClaim
               : GoalState::notYet;
}

void InvestmentServer::press(Session& session, const Investment& investment, int32_t step)
{
    // Step 0 buys, but just for diamonds and once. For an investment paid with money, step 0 falls
    // through to the range check and is dropped, since its sale comes through onPayment.
    if (step == 0 && investment.diamonds > 0 && !portfolio(*session.role).contains(investment.id)) {
        if (take(session, ItemType::diamonds, investment.diamonds))
            return sell(session, investment);
        return NoticeServer::notice(session, "钻石不足，无法投资");
    }
    // The number comes from the client, and stateOf would read outside the table without this
    // check.
    if (step < 1 || step > int32_t(investment.steps.size()))
        return;
    if (stateOf(*session.role, investment, step) == GoalState::toClaim) {
        // With the step noted as claimed, a second press finds it claimed and gets the notice
        // instead of the reward.
        portfolio(*session.role)[investment.id].claimedSteps.insert(step);
        give(session, investment.steps[size_t(step - 1)].second);
    } else
        NoticeServer::notice(session, "还不能领取返还");
    // Asks for the state again, so after a claim the client hears "claimed", and after a refusal
    // the unchanged state.
    ActivityServer::tellState(session, step, stateOf(*session.role, investment, step));
}

void InvestmentServer::sell(Session& session, const Investment& investment)
{
    // Starts at day 1 with no claimed steps. Callers first check that the investment is not owned,
    // because this assignment would wipe the progress and let the steps be claimed again.
    portfolio(*session.role)[investment.id] = {};
    part<ActivityServer>().tellPage(session, investment.id);
}

void InvestmentServer::onPayment(Session& session, int32_t grade)
{
    // A payment of grade 73 sells investment 20132, unless the role already has it.
    for (const Investment& investment : investments())
        if (investment.grade == grade && !portfolio(*session.role).contains(investment.id))
            sell(session, investment);
}

}
