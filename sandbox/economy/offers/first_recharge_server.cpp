/*
 * Runs the awards for a player's first payment: one for each of three days, and an extra one
 * offered for a limited time. The day number of the first payment is the base of it all, since
 * daysReached() derives from it which awards are open. mark() keeps the icon in step and has to
 * run after whatever changes the reached or claimed days: entering, paying, claiming and the start
 * of a day. tell() sends the whole page and also starts the extra offer at the first look.
 */
#include "sandbox/economy/offers/first_recharge_server.h"

#include "core/global.h"
#include "items/cells/item_cells.h"
#include "messages/CareerFirstRecharge.h"
#include "messages/CommonSpace.h"
#include "messages/Misc.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// The rows stand in the order of the days. A claim uses its day minus 1 as the index, and the size
// of the table limits the days everywhere.
constexpr struct {
    // A null picture makes exhibitOf() show a weapon that depends on the job.
    const char *name, *picture;
    int32_t featured;  // the day's main item, which hangs there under the word
    // The reward holds pairs of type and count, so 5001;5 means five of item 5001. The featured
    // item isn't among them and is given separately.
    const char *word, *reward;
} firstDays[] = {
    {"首日", nullptr, 20104, "神兵", "5001;5|1170;20|4002;5"},
    {"次日", "dragon_armor", 30104, "宝甲", "5002;3|1170;30|4002;5"},
    {"第三日", "dragon_helmet", 40104, "战盔", "5004;5|19009;300|4002;10"},
};

// Returns what the page shows on a day: its picture, or else the fine weapon of the player's job.
// The percents make all weapons look about equally large.
Text exhibitOf(const char* picture, int32_t job)
{
    // Job 102 gets weapon 51001 + 102 - 100 = 51003 at 160 percent. The job must lie between 100
    // and 103, or the index leaves the table of percents.
    constexpr int32_t firstFineWeapon = 51001, firstJob = 100;
    constexpr int32_t percent[] = {170, 115, 160, 230};
    return picture ? Text("0;") + picture
                   : fmt::format("1;{};{};0;0;-300;0;180;0", firstFineWeapon + job - firstJob,
                                 percent[job - firstJob]);
}

}

// Returns how many days have begun since the first payment, including the day of the payment. Each
// of them brings an award.
int32_t FirstRechargeServer::FirstRecharge::daysReached() const
{
    // After a payment on day 500 this is 1 on day 500 and 3 on day 502. It goes on growing after
    // that, so mark() and claim() cap it.
    return day == 0 ? 0 : dayNumber() - day + 1;
}

void FirstRechargeServer::onOpen()
{
    answer("CareerFirstRecharge", 100, &FirstRechargeServer::tell);
    answer("CareerFirstRecharge", 200, &FirstRechargeServer::claim);
    answer("CareerFirstRecharge", 500, &FirstRechargeServer::claimExtra);
    // A new day can open another award, so the count on the icon has to be worked out again.
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { mark(session); });
}

void FirstRechargeServer::onEnter(Session& session)
{
    mark(session);
    // The client forgets the offer when the player leaves.
    if (session.role->state<FirstRecharge>().extraEnd != 0)
        offerExtra(session);
}

void FirstRechargeServer::onPayment(Session& session, int32_t grade)
{
    // Only the first payment sets the day. If later ones did too, the three days would start over.
    if (int32_t& day = session.role->state<FirstRecharge>().day; day == 0)
        day = dayNumber();
    mark(session);
}

void FirstRechargeServer::tell(Session& session)
{
    const FirstRecharge& first = session.role->state<FirstRecharge>();
    const auto told = make<CareerFirstRecharge::s_c_get_base_data>();
    told->mRechargeInfos = make<CareerFirstRecharge::highRechargeData>();
    told->sRechargeInfos = make<CareerFirstRecharge::highRechargeData>();
    told->limitGift = make<CareerFirstRecharge::limitFreeGift>();
    told->finishRecharge = first.day != 0;
    int32_t number = 0;
    for (const auto& [name, picture, featured, word, reward] : firstDays) {
        const auto award = make<CareerFirstRecharge::dayAward>();
        award->id = ++number;
        award->dayBtnName = name;
        award->awardBtnName = first.day == 0 ? "去充值" : "领取";
        // The states are 0 for not reached, 1 for ready and 2 for claimed. On the second day, with
        // the first claimed, the rows get 2, 1 and 0.
        award->awardState = number > first.daysReached()     ? 0
                            : first.claimed.contains(number) ? 2
                                                             : 1;
        award->ModelParam = exhibitOf(picture, session.role->job);
        const auto add = [&](int32_t type, int64_t count, const char* label) {
            const auto item = make<CareerFirstRecharge::itemInfo>();
            item->info = make<CommonSpace::ItemNode>();
            item->info->nItemID = type;
            item->info->nCount = int32_t(count);
            item->label = label;
            award->itemList.add(item);
        };
        // The featured item comes first and alone carries the word. The others get an empty label.
        add(featured, 1, word);
        for (const Rewards::Entry& item : Rewards(Text(reward)).entries)
            add(item.typeId, item.count, "");
        told->infos.add(award);
    }
    session.replyToWindow(66, 1, told);
    // Only the first look starts the offer. claim() calls this method too, and must not send the
    // prompt again.
    if (first.extraEnd == 0)
        offerExtra(session);
}

// Offers an extra award, for half an hour from the player's first look at the page.
void FirstRechargeServer::offerExtra(Session& session)
{
    constexpr int32_t offeredFor = 1800;
    FirstRecharge& first = session.role->state<FirstRecharge>();
    if (first.hasExtra)
        return;
    const auto prompt = make<Misc::FirstRechargePrompt>();
    prompt->nCountDown = offerSecondsLeft(first.extraEnd, offeredFor);
    session.replyToWindow(2009, 18, prompt);
}

void FirstRechargeServer::mark(Session& session)
{
    constexpr int32_t firstRecharge = 10003;
    const FirstRecharge& first = session.role->state<FirstRecharge>();
    // Five days after the payment with one award claimed, reached is capped at 3 and the icon
    // shows 2.
    const auto reached = std::min(first.daysReached(), int32_t(std::size(firstDays)));
    part<RedPointServer>().set(session, firstRecharge, int32_t(reached - first.claimed.size()));
    // The icon depends on what is claimed and not on what is reached, so it stays while the player
    // waits for the next day.
    session.reply(Id::cNotifyWindowIcon, 1, firstRecharge,
                  int32_t(first.claimed.size() < std::size(firstDays)));
}

void FirstRechargeServer::claim(Session& session, const CareerFirstRecharge::c_s_get_award& wish)
{
    FirstRecharge& first = session.role->state<FirstRecharge>();
    // Before the first payment the upper bound is 0, so no id passes. The check also keeps the
    // index into firstDays valid.
    if (!isWithin(wish.id, 1, std::min(first.daysReached(), int32_t(std::size(firstDays)))))
        return session.refuse("还没有到领取的日子");
    // Testing and recording are one step and come before the gifts, so a repeated request brings
    // nothing.
    if (!first.claimed.insert(wish.id).second)
        return session.refuse("这一天的奖励已经领取");
    give(session, firstDays[wish.id - 1].featured, 1);
    give(session, firstDays[wish.id - 1].reward);
    // Both follow the insertion, because the icon and the page are worked out from the claimed
    // days.
    mark(session);
    tell(session);
}

void FirstRechargeServer::claimExtra(Session& session)
{
    FirstRecharge& first = session.role->state<FirstRecharge>();
    const auto result = make<CareerFirstRecharge::s_c_receiveExtReward>();
    // The reply goes out in either case, so the client also learns of a failed claim.
    result->bSuccess = first.day != 0 && !first.hasExtra;
    if (result->bSuccess) {
        first.hasExtra = true;
        give(session, Global::GetGlobalConfig("FIRST_RECHARGE_EXTRA_REWARD"));
    }
    session.replyToWindow(66, 4, result);
}

}
