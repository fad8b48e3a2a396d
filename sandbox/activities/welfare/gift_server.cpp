/*
 * Works out the state of each gift from the role's Gifts, his level and the tables, instead of
 * storing it; only the claims, the day and the online time are kept. Each claim checks this state,
 * gives the reward, notes the claim and then tells the client the new state. Ticks add online time
 * and refresh the red points, and a new day clears the online gifts, while claims for days and
 * levels last.
 */
#include "sandbox/activities/welfare/gift_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "messages/OnLineReward.h"
#include "messages/djlb.h"
#include "messages/qrhl.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/level_rewardDB.h"
#include "tables/online_rewardDB.h"
#include "tables/seven_days_rewardDB.h"

namespace sandbox {

namespace {

using Gifts = GiftServer::Gifts;

constexpr int32_t dayWindow = 50, levelWindow = 51, onlineWindow = 56;

// The client has other numbers for "not yet", "to claim" and "claimed" in each list.
enum DayState { DayToCome, DayToClaim, DayClaimed };
// Here 0 means "to claim", while in DayState it means "not yet", so the enums must not be mixed.
enum LevelState { LevelToClaim, LevelToCome, LevelClaimed };
enum OnlineState { OnlineToClaim = 1, OnlineClaimed, OnlineToCome };

// Looks at the claims first, because a claimed day has also been reached. On day 3 with days 1 and
// 2 claimed, day 3 is to claim and day 4 is to come. A reached day stays open until it is claimed.
DayState dayState(const Gifts& gifts, int32_t day)
{
    if (gifts.days.contains(day))
        return DayClaimed;
    return day <= gifts.day ? DayToClaim : DayToCome;
}

LevelState levelState(const Role& role, const level_rewardDB& gift)
{
    if (role.state<Gifts>().levels.contains(gift._id))
        return LevelClaimed;
    return role.level >= gift._level ? LevelToClaim : LevelToCome;
}

// Rounds up, so that a gift doesn't show 0 before its time: at 299.5 of 300 seconds, 1 is left.
// Beyond the time it stays at 0 instead of turning negative.
int32_t secondsToGo(const Gifts& gifts, const online_rewardDB& gift)
{
    return int32_t(std::ceil(std::max(0.0, gift._time - gifts.onlineToday)));
}

OnlineState onlineState(const Gifts& gifts, const online_rewardDB& gift)
{
    if (gifts.online.contains(gift._id))
        return OnlineClaimed;
    // Uses the same rounded number that the client counts down from, so the gift opens exactly
    // when that number is 0.
    return secondsToGo(gifts, gift) > 0 ? OnlineToCome : OnlineToClaim;
}

// Joins the rewards of the online gifts that were earned but not claimed. Each is preceded by "|",
// so two give "|a|b", and none gives an empty text.
Text unclaimedOnline(const Session& session)
{
    Text rewards;
    for (const auto& [id, gift, _] : JsonDB::online_rewardDBDict)
        if (onlineState(session.role->state<Gifts>(), *gift) == OnlineToClaim)
            rewards += "|" + gift->_reward;
    return rewards;
}

Ref<qrhl::OneStateInfo> stateOfDay(const Gifts& gifts, int32_t day)
{
    const auto state = make<qrhl::OneStateInfo>();
    state->nID = day;
    state->nState = dayState(gifts, day);
    return state;
}

Ref<djlb::OneLevelStateInfo> stateOfLevel(const Role& role, const level_rewardDB& gift)
{
    const auto state = make<djlb::OneLevelStateInfo>();
    state->nID = gift._id;
    state->nState = levelState(role, gift);
    return state;
}

}

void GiftServer::onOpen()
{
    answer("qrhl", 100, &GiftServer::tellDays);
    answer("qrhl", 101, &GiftServer::claimDay);
    answer("djlb", 100, &GiftServer::tellLevels);
    answer("djlb", 101, &GiftServer::claimLevel);
    answer("OnLineReward", 100, &GiftServer::tellOnline);
    answer("OnLineReward", 101, &GiftServer::claimOnline);
    // The mail is made up at the end of the old day, because beginDay() clears the claims and the
    // time that unclaimedOnline() reads.
    part<CalendarServer>().mailAtEnd(eachDay, "在线奖励", unclaimedOnline);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
}

// Leaves the gift of day 3 to claim, while days 1 and 2 and the level gifts 1 and 2 are already
// taken.
void GiftServer::makeVeteran(Role& role)
{
    Gifts& gifts = role.state<Gifts>();
    gifts.day = 3;
    gifts.days = {1, 2};
    gifts.levels = {1, 2};
}

void GiftServer::onEnter(Session& session)
{
    tellTomorrow(session);
}

void GiftServer::tellTomorrow(Session& session)
{
    const auto tomorrow = make<qrhl::TomorrowInfo>();
    tomorrow->nDay = session.role->state<Gifts>().day + 1;
    // After the last day of the table there is nothing to announce, and no message goes out.
    if (JsonDB::seven_days_rewardDBDict.has(tomorrow->nDay))
        session.replyToWindow(dayWindow, 3, tomorrow);
}

// A new level can open gifts, so the states are sent again without a request.
void GiftServer::onLevelChange(Session& session)
{
    tellLevels(session);
}

// Time grows only for players who are on the server. As the red points are counted anew on each
// tick, the claims don't have to update them.
void GiftServer::onTick(double seconds)
{
    for (Session* session : server().players()) {
        session->role->state<Gifts>().onlineToday += seconds;
        tellRedPoints(*session);
    }
}

void GiftServer::beginDay(Session& session)
{
    Gifts& gifts = session.role->state<Gifts>();
    ++gifts.day;
    // Claims and time must be reset together. With the old time kept, yesterday's gifts could be
    // claimed again at once.
    gifts.online.clear();
    gifts.onlineToday = 0;
    tellTomorrow(session);
    tellOnline(session);
}

void GiftServer::skipOnlineTime(Session& session, int32_t seconds)
{
    session.role->state<Gifts>().onlineToday += seconds;
    // Sends the list right away, since gifts may have opened by the jump and the client's
    // countdown no longer fits.
    tellOnline(session);
}

void GiftServer::tellDays(Session& session)
{
    const auto states = make<qrhl::SevenStateInfo>();
    for (const auto& [day, row, _] : JsonDB::seven_days_rewardDBDict)
        states->vecStateInfo.add(stateOfDay(session.role->state<Gifts>(), day));
    session.replyToWindow(dayWindow, 1, states);
}

void GiftServer::claimDay(Session& session, const Text& day)
{
    Gifts& gifts = session.role->state<Gifts>();
    // The day comes from the client as text, so it may have no row; such a request gets no answer.
    const auto gift = JsonDB::seven_days_rewardDBDict.get(BQUtil::ParseInt(day));
    if (!gift)
        return;
    // Turns down claimed days as well as days to come, so a repeated request doesn't give the
    // reward twice.
    if (dayState(gifts, gift->_day) != DayToClaim)
        return NoticeServer::notice(session, "还没到领取的日子");
    give(session, gift->_t_reward);
    // Noted before the reply, which reads the state again and so reports the day as claimed.
    gifts.days.insert(gift->_day);
    session.replyToWindow(dayWindow, 2, stateOfDay(gifts, gift->_day));
}

void GiftServer::tellLevels(Session& session)
{
    const auto states = make<djlb::LevelStateInfo>();
    for (const auto& [id, gift, _] : JsonDB::level_rewardDBDict)
        states->vecStateInfo.add(stateOfLevel(*session.role, *gift));
    session.replyToWindow(levelWindow, 1, states);
}

void GiftServer::claimLevel(Session& session, const Text& id)
{
    const auto gift = JsonDB::level_rewardDBDict.get(BQUtil::ParseInt(id));
    if (!gift)
        return;
    if (levelState(*session.role, *gift) == LevelToClaim) {
        give(session, gift->_reward);
        session.role->state<Gifts>().levels.insert(gift->_id);
    } else
        NoticeServer::notice(session, "等级不足，无法领取");
    // Goes out whether or not the claim succeeded, so the client shows the state that holds on the
    // server.
    session.replyToWindow(levelWindow, 2, stateOfLevel(*session.role, *gift));
}

void GiftServer::tellOnline(Session& session)
{
    const Gifts& gifts = session.role->state<Gifts>();
    const auto states = make<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>();
    for (const auto& [id, gift, _] : JsonDB::online_rewardDBDict) {
        const auto state = make<OnLineReward::sOnLineRewardInfo>();
        state->nIndex = id;
        state->nState = onlineState(gifts, *gift);
        // The client counts down from here. It is 0 for a gift whose time is reached.
        state->nCountTime = secondsToGo(gifts, *gift);
        states->OnLineRewardAllInfo.add(state);
    }
    session.replyToWindow(onlineWindow, 1, states);
}

void GiftServer::claimOnline(Session& session, const Text& id)
{
    Gifts& gifts = session.role->state<Gifts>();
    const auto gift = JsonDB::online_rewardDBDict.get(BQUtil::ParseInt(id));
    // An unknown gift, one claimed already and one whose time hasn't come all take the other
    // branch. In either case the whole list follows.
    if (gift && onlineState(gifts, *gift) == OnlineToClaim) {
        give(session, gift->_reward);
        gifts.online.insert(gift->_id);
    } else
        NoticeServer::notice(session, "在线时间不足，无法领取");
    tellOnline(session);
}

void GiftServer::tellRedPoints(Session& session)
{
    constexpr int32_t days = 1119, levels = 1117, online = 1116;
    const Gifts& gifts = session.role->state<Gifts>();
    // Counts the gifts of one table that can be claimed and puts the number on its red point. The
    // three tables have different row types, so the test is passed in. A count of 0 is sent too,
    // which replaces an earlier number.
    const auto tell = [&](int32_t point, const auto& table, const auto& canBeClaimed) {
        int32_t count = 0;
        for (const auto& [id, gift, _] : table)
            count += canBeClaimed(*gift) ? 1 : 0;
        part<RedPointServer>().set(session, point, count);
    };
    tell(days, JsonDB::seven_days_rewardDBDict,
         [&](const seven_days_rewardDB& gift) { return dayState(gifts, gift._day) == DayToClaim; });
    tell(levels, JsonDB::level_rewardDBDict, [&](const level_rewardDB& gift) {
        return levelState(*session.role, gift) == LevelToClaim;
    });
    tell(online, JsonDB::online_rewardDBDict,
         [&](const online_rewardDB& gift) { return onlineState(gifts, gift) == OnlineToClaim; });
}

}
