/*
 * Keeps the sign-in week of each role as one state per day, with days 1 to 6 for signing and day 7
 * for the box. A new day turns an unsigned day into a missed one and opens the next. sign and
 * makeUpFor check the state of the requested day, and both end in settle, which gives the reward,
 * marks the day and may open the box. Changes are sent to the client, along with a red point that
 * counts what can be signed.
 */
#include "sandbox/activities/welfare/sign_in_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "messages/WeekSignSpace.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/week_sign_inDB.h"

namespace sandbox {

namespace {

constexpr int32_t signInWindow = 49, weekSets = 2, priceOfMissedDay = 50;

// Text that is no day from 1 to 7 becomes 0. Slot 0 of the week stays Later, so the checks for
// ToSign and Missed fail there without a test of their own.
int32_t dayNumber(const Text& day)
{
    const int32_t number = BQUtil::ParseInt(day);
    return number >= 1 && number <= SignInServer::boxDay ? number : 0;
}

}

void SignInServer::onOpen()
{
    answer("WeekSignIn", 100, &SignInServer::tellWeek);
    answer("WeekSignIn", 200, &SignInServer::sign);
    answer("WeekSignIn", 300, &SignInServer::makeUpFor);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
}

void SignInServer::makeVeteran(Role& role)
{
    // The first state is the unused slot 0. So days 1 and 3 are signed, day 2 is missed, and day 4
    // is today.
    role.state<Week>() = {1, 4, {Later, Signed, Missed, Signed, ToSign, Later, Later, Later}};
}

void SignInServer::onEnter(Session& session)
{
    tellRedPoint(session);
}

void SignInServer::beginDay(Session& session)
{
    Week& week = session.role->state<Week>();
    // The sets alternate: 1 % 2 + 1 = 2, then 2 % 2 + 1 = 1. The other members take their
    // defaults, so day 1 can be signed at once, and a box left unopened is lost.
    if (week.today >= boxDay)
        week = {.set = week.set % weekSets + 1};
    else {
        if (week.days[size_t(week.today)] == ToSign)
            week.days[size_t(week.today)] = Missed;
        // Day 7 is left alone, since the box is opened by settle and not by the calendar.
        if (++week.today < boxDay)
            week.days[size_t(week.today)] = ToSign;
    }
    tellWeek(session);
    tellRedPoint(session);
}

void SignInServer::tellWeek(Session& session)
{
    const Week& week = session.role->state<Week>();
    const auto info = make<WeekSignSpace::WeekSignInfo>();
    info->nChoiceWeek = week.set;
    info->nSignWeek = week.today;
    info->tabNeed = make<WeekSignSpace::RemedySignDiamond>();
    info->tabNeed->nNeedDiamond = priceOfMissedDay;
    for (int32_t day = 1; day <= boxDay; ++day) {
        info->vecWeekInfo.add(make<WeekSignSpace::SignState>());
        info->vecWeekInfo.back()->nWeekIndex = day;
        info->vecWeekInfo.back()->nState = week.days[size_t(day)];
    }
    session.replyToWindow(signInWindow, 1, info);
}

void SignInServer::sign(Session& session, const Text& day)
{
    const int32_t number = dayNumber(day);
    // This also opens the box, which is day 7 with the state ToSign.
    if (session.role->state<Week>().days[size_t(number)] == ToSign)
        settle(session, number);
}

void SignInServer::makeUpFor(Session& session, const Text& day)
{
    const int32_t number = dayNumber(day);
    // The state is tested first, so no diamonds are charged for a day that was not missed.
    if (session.role->state<Week>().days[size_t(number)] == Missed &&
        charge(session, ItemType::diamonds, priceOfMissedDay))
        settle(session, number);
}

// Gives the reward of a day. With the last of the six days, the box can be opened.
void SignInServer::settle(Session& session, int32_t day)
{
    Week& week = session.role->state<Week>();
    // The row number holds the set in its tens and the day in its units: day 3 of set 2 is row 23.
    const Ref<week_sign_inDB> row = JsonDB::Get_week_sign_inDB(day + week.set * 10);
    const int32_t vip = session.role->state<Character>().vipLevel;
    // Doubles the reward from the row's VIP level on. A row with 0 there is not doubled for
    // anyone.
    const Rewards rewards = Rewards(row->_reward).times(row->_vip > 0 && vip >= row->_vip ? 2 : 1);
    for (const Rewards::Entry& reward : rewards.entries)
        give(session, reward.typeId, reward.count);
    week.days[size_t(day)] = Signed;
    tellDay(session, day);

    // Days 1 to 6, without slot 0 and the box. The day must already be marked as signed to be
    // counted.
    const auto days = std::span(week.days).subspan(1, boxDay - 1);
    // A day made up for counts too, so it can be the one that opens the box. The test for Later
    // keeps a box that is open or taken from opening again.
    if (week.days[boxDay] == Later && std::ranges::count(days, Signed) == boxDay - 1) {
        week.days[boxDay] = ToSign;
        tellDay(session, boxDay);
    }
    tellRedPoint(session);
}

void SignInServer::tellDay(Session& session, int32_t day)
{
    const auto state = make<WeekSignSpace::SignState>();
    state->nWeekIndex = day;
    // Reads the stored state, so callers change it first.
    state->nState = session.role->state<Week>().days[size_t(day)];
    session.replyToWindow(signInWindow, 2, state);
}

void SignInServer::tellRedPoint(Session& session)
{
    constexpr int32_t signIn = 1297;
    const auto& days = session.role->state<Week>().days;
    // The box counts as well once it can be opened. With nothing to sign the count is 0.
    part<RedPointServer>().set(session, signIn, int32_t(std::ranges::count(days, ToSign)));
}

}
