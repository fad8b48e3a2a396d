/*
 * Keeps two things: what each role has done today, and the state of the server's events. note is
 * the one place that counts an activity, and tellPoints follows it to send the points and boxes
 * derived from the counts. The points themselves are not stored. Events are judged by stateOf from
 * the table, the clock and calledOff_, and onTick sends the list again when a state has changed.
 */
#include "sandbox/activities/daily/daily_server.h"

#include "activities/daily/daily_item.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/Activitywindow.h"
#include "protocol/records/ghost.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/land.h"
#include "tables/Activity_rewardDB.h"
#include "tables/ActivitywindowDB.h"
#include "tables/bigdealDB.h"

#include <fmt/format.h>

namespace sandbox {

using namespace Activitywindow;

namespace {

constexpr int32_t dailyWindow = 5, firstDaily = 100, lastDaily = 299;
enum Page { Daily, Events };

// Both texts use the same count: 5 of 10 times at 2 points each would read 5/10 and 10/20.
Ref<DisplayInfo> progressOf(const Session& session, const ActivitywindowDB& activity)
{
    const int32_t done = session.role->state<DailyServer::Day>().done[activity._id];
    const int32_t most = BQUtil::ParseInt(activity._can_do), points = activity._single_point;
    const auto told = make<DisplayInfo>();
    told->nFbId = activity._id;
    told->strLeftText = fmt::format("{}/{}", done, most);
    told->strRightText = fmt::format("{}/{}", done * points, most * points);
    return told;
}

int32_t pointsOf(const Session& session)
{
    int32_t points = 0;
    for (const auto& [activity, times] : session.role->state<DailyServer::Day>().done)
        if (const Ref<ActivitywindowDB> row = JsonDB::ActivitywindowDBDict.get(activity))
            points += times * row->_single_point;
    return points;
}

enum Box { NotYet, ToClaim, Claimed };

Box boxState(const Session& session, const Activity_rewardDB& box)
{
    // This test comes first, because opening a box takes no points away and the box would still
    // look earned.
    if (session.role->state<DailyServer::Day>().openedBoxes.contains(box._id))
        return Claimed;
    return pointsOf(session) >= box._need_point ? ToClaim : NotYet;
}

Text unopenedBoxes(const Session& session)
{
    Text rewards;
    for (const auto& [id, box, _] : JsonDB::Activity_rewardDBDict)
        if (boxState(session, *box) == ToClaim)
            rewards += "|" + box->_reward_id;
    // The table separates with # what a gift separates with ;, and openBox makes the same change.
    return replaceAll(rewards, "#", ";");
}

// Returns a time such as "08:05". Two of these compare as their times do.
Text nowPlus(int32_t minutes)
{
    const LocalTime now = Clock::toLocal(Clock::unixSeconds() + minutes * 60);
    return fmt::format("{:02}:{:02}", now.hour, now.minute);
}

}

void DailyServer::onOpen()
{
    answer("activitywindow", 100, &DailyServer::list);
    answer("activitywindow", 300, &DailyServer::openBox);
    // The mail needs the counts and opened boxes of the ended day, so it has to be worked out
    // before Day is renewed.
    part<CalendarServer>().mailAtEnd(eachDay, "活跃奖励", unopenedBoxes);
    part<CalendarServer>().renew<Day>(eachDay);
    // A player who is online when the day begins gets his visit counted without entering again.
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { onEnter(session); });
    // Events that were called off belong to the world and not to a role, so they are cleared once
    // for all.
    part<CalendarServer>().inWorld(eachDay, [this] { calledOff_.clear(); });
}

void DailyServer::onEnter(Session& session)
{
    note(session, Visit);
}

void DailyServer::onKill(Session& session, const Thing& monster)
{
    constexpr int32_t boss = 1;
    // What is killed but is not a monster counts as gathered.
    if (monster.type != InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        return note(session, Gathering);
    note(session, Hunting);
    // A boss counts twice, as a hunted monster and as an activity of its own.
    if (monster.effects & boss)
        note(session, WolfKing);
}

// An unknown activity, or one done as often as its row allows, changes no count and sends nothing.
// With a limit of 10 the eleventh time is dropped.
void DailyServer::note(Session& session, int32_t activity)
{
    const Ref<ActivitywindowDB> row = JsonDB::ActivitywindowDBDict.get(activity);
    int32_t& done = session.role->state<Day>().done[activity];
    if (!row || done >= BQUtil::ParseInt(row->_can_do))
        return;
    ++done;
    session.replyToWindow(dailyWindow, 7, progressOf(session, *row));
    tellPoints(session);
}

void DailyServer::list(Session& session, const Text& page)
{
    if (page == "300")
        return tellEvents(session);
    if (page != "200")
        return;
    const auto told = make<Display_panel>();
    told->npageState = Daily;
    // The table has rows outside this range too, and the page must not list them.
    for (const auto& [id, row, _] : JsonDB::ActivitywindowDBDict)
        if (id >= firstDaily && id <= lastDaily)
            told->listDisplayInfo.add(progressOf(session, *row));
    session.replyToWindow(dailyWindow, 1, told);
    tellPoints(session);
}

void DailyServer::tellEvents(Session& session)
{
    const auto told = make<Display_panel>();
    told->npageState = Events;
    for (const auto& [id, row, _] : JsonDB::bigdealDBDict) {
        if (row->_view != "1")
            continue;
        told->listDisplayInfo.add(make<DisplayInfo>());
        told->listDisplayInfo.back()->nFbId = id;
        told->listDisplayInfo.back()->nDisState = stateOf(*row);
    }
    session.replyToWindow(dailyWindow, 1, told);
}

// When an event begins or ends, a player with an open list of events sees it there.
void DailyServer::onTick(double seconds)
{
    const int32_t minute = Clock::local().minute;
    // The states depend on whole minutes, so the work is done once when the minute changes. The
    // start value -1 lets the first tick through.
    if (std::exchange(minute_, minute) == minute)
        return;
    std::vector<int32_t> states;
    for (const auto& [id, row, _] : JsonDB::bigdealDBDict)
        states.push_back(stateOf(*row));
    const std::vector<int32_t> before = std::exchange(states_, states);
    // The first look has nothing to compare with and only fills states_.
    if (before.empty() || before == states)
        return;
    for (Session* session : server().players())
        tellEvents(*session);
}

bool DailyServer::isOpen(int32_t event) const
{
    return stateOf(*JsonDB::Get_bigdealDB(event)) == int32_t(EventState::Open);
}

static bool isOnThisDay(const bigdealDB& event)
{
    constexpr int32_t sunday = 7;
    const List<int32_t> days = TableText::numbers(event._open_time, ';');
    const int32_t today = Clock::local().weekDay;
    // The clock counts Sunday as 0 and the table as 7. An event without days is held on every day.
    return days.empty() || days.contains(today == 0 ? sunday : today);
}

// The first case that fits wins: called off, then the wrong day, then the hours. For a start at
// 19:00, 18:49 is NotYet and 18:50 is Preparing, as ten minutes later is no longer before the
// start. The end itself already counts as Over, and an end of "0" switches both tests of the hours
// off.
int32_t DailyServer::stateOf(const bigdealDB& event) const
{
    constexpr int32_t preparing = 10;  // in minutes
    const Text now = nowPlus(0);
    EventState state = EventState::Open;
    if (calledOff_.contains(event._id))
        state = EventState::Over;
    else if (!isOnThisDay(event))
        state = EventState::NotToday;
    else if (event._newEndTime != "0" && now < event._Starting_time)
        state =
            nowPlus(preparing) < event._Starting_time ? EventState::NotYet : EventState::Preparing;
    else if (event._newEndTime != "0" && now >= event._newEndTime)
        state = EventState::Over;
    return int32_t(state);
}

// The event stays in the set until the next day begins. Only this player is told at once, the
// others by onTick.
void DailyServer::callOff(Session& session, int32_t event)
{
    calledOff_.insert(event);
    tellEvents(session);
}

void DailyServer::tellPoints(Session& session)
{
    constexpr int32_t dailyPage = 1093;
    const auto told = make<HuoYueDu>();
    told->nPoint = pointsOf(session);
    for (const auto& [id, box, _] : JsonDB::Activity_rewardDBDict)
        told->nState.add(boxState(session, *box));
    session.replyToWindow(dailyWindow, 5, told);
    // The red point is lit as long as a box waits to be claimed, and goes out when the last one is
    // opened.
    part<RedPointServer>().set(session, dailyPage, told->nState.contains(ToClaim));
}

void DailyServer::openBox(Session& session, const Text& box)
{
    const Ref<Activity_rewardDB> row = JsonDB::Activity_rewardDBDict.get(BQUtil::ParseInt(box));
    // The state is worked out here again, so a box that is unknown, not yet earned or already
    // opened gives nothing.
    if (row && boxState(session, *row) == ToClaim) {
        session.role->state<Day>().openedBoxes.insert(row->_id);
        give(session, replaceAll(row->_reward_id, "#", ";"));
    }
    // The answer goes out after a refusal too, so the window shows the true states again.
    tellPoints(session);
}

}
