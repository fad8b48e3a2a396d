/*
 * Runs daily social tasks whose points open tiers of rewards. Deeds keeps the greetings and what
 * was handed in or claimed; points and states aren't stored but worked out from the role and the
 * fixed tables at each use. Handing in a Ready task makes it Taken, which counts its points, and
 * these in turn make tiers Ready to claim. The calendar mails what is left unclaimed and renews
 * the deeds each day.
 */
#include "sandbox/social/experts/social_expert_server.h"

#include "config/table_text.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity2.h"
#include "sandbox/activities/window/activity_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"

using namespace GameActivity2;

namespace sandbox {

namespace {

using Deeds = SocialExpertServer::Deeds;

// The client gets these numbers as nState, so their order is part of the messages.
enum SocialState : int32_t { Open, Ready, Taken };

// done returns a count from the role's state, which may run past needed.
constexpr struct SocialTask {
    int32_t id;
    const char* words;
    int32_t needed, points;
    const char *link, *greeting;
    int32_t (*done)(const Role& role);
} socialTasks[] = {
    {1, "向世界上的侠士问好（%d/%d）", 1, 20, "1", "大家好，愿与诸位结伴同游！",
     [](const Role& role) { return role.state<Deeds>().greetings; }},
    {2, "收到别人送的鲜花（%d/%d）", 1, 30, "1204", nullptr,
     [](const Role& role) { return int32_t(role.state<Flowers>().received.size()); }},
    {3, "结交好友（%d/%d）", 3, 50, "1296", nullptr,
     [](const Role& role) {
         // The map also holds enemies and the blacklist, hence the count by value and not by size.
         const auto& kinds = role.state<Relations>().kinds;
         return int32_t(std::ranges::count(kinds, Relations::Friend,
                                           [](const auto& relation) { return relation.second; }));
     }},
};

// awards holds pairs of item and count, split by a bar: "4001;2" is two of item 4001. The three
// tasks give 20 + 30 + 50 = 100 points, just enough for the last tier.
constexpr struct Tier {
    int32_t id, points;
    const char *words, *awards;
} tiers[] = {
    {1, 20, "社交积分达到20", "19011;20000|4001;2"},
    {2, 50, "社交积分达到50", "19009;50|4002;2"},
    {3, 100, "社交积分达到100", "19009;100|5004;2"},
};

// Taken is tested first, so a task stays handed in even if its count falls later, for example when
// a friend is lost.
SocialState stateOf(const Role& role, const SocialTask& task)
{
    if (role.state<Deeds>().handedIn.contains(task.id))
        return Taken;
    return task.done(role) >= task.needed ? Ready : Open;
}

// A task that is finished but not handed in adds nothing yet.
int32_t pointsOf(const Role& role)
{
    int32_t points = 0;
    for (const SocialTask& task : socialTasks)
        if (stateOf(role, task) == Taken)
            points += task.points;
    return points;
}

// Claiming doesn't spend points. With 50 of them tiers 1 and 2 are both Ready, and claiming one
// leaves the other as it was.
SocialState stateOf(const Role& role, const Tier& tier)
{
    if (role.state<Deeds>().claimed.contains(tier.id))
        return Taken;
    return pointsOf(role) >= tier.points ? Ready : Open;
}

// Joins the awards of the tiers that were reached but not claimed. Each gets a bar in front, the
// first one too: 20 unclaimed points give "|19011;20000|4001;2". The text is empty if nothing is
// left.
Text unclaimedTiers(const Session& session)
{
    Text awards;
    for (const Tier& tier : tiers)
        if (stateOf(*session.role, tier) == Ready)
            awards += Text("|") + tier.awards;
    return awards;
}

}

void SocialExpertServer::onOpen()
{
    answer(Id::cReqWorldChat, &SocialExpertServer::noteGreeting);
    answer("GameActivity", 951, &SocialExpertServer::tellTasks);
    answer("GameActivity", 952, &SocialExpertServer::handIn);
    answer("GameActivity", 953, &SocialExpertServer::tellRewards);
    answer("GameActivity", 954, &SocialExpertServer::claim);
    // unclaimedTiers reads Deeds, so the mail has to be made up while the old day's deeds still
    // stand.
    part<CalendarServer>().mailAtEnd(eachDay, "社交达人", unclaimedTiers);
    part<CalendarServer>().renew<Deeds>(eachDay);
    part<CalendarServer>().atStart(eachDay, [](Session& session) { tellMarks(session); });
}

// The words aren't looked at: a world chat request counts whatever it says.
void SocialExpertServer::noteGreeting(Session& session)
{
    ++session.role->state<Deeds>().greetings;
}

void SocialExpertServer::tellTasks(Session& session)
{
    const Role& role = *session.role;
    const auto page = make<S_C_SocialTalentTaskPanel>();
    page->remainTime = eventSecondsLeft(eachDay);
    page->nTotalPoint = pointsOf(role);
    for (const SocialTask& row : socialTasks) {
        const auto task = make<SocialTalentSingleTask>();
        task->nId = row.id;
        // Caps the count for show, so two gifts of flowers for a task that needs one read 1/1.
        task->nSchedule = std::min(row.done(role), row.needed);
        task->nTotalNum = row.needed;
        task->nState = stateOf(role, row);
        task->sDesc = Text(row.words);
        task->nGetPoint = row.points;
        task->sJump = Text(row.link);
        if (row.greeting)
            task->sJumpSendDaufInfo = Text(row.greeting);
        page->list.add(task);
    }
    session.replyToWindow(activityWindow, 62, page);
    tellMarks(session);
}

void SocialExpertServer::tellRewards(Session& session)
{
    const Role& role = *session.role;
    const auto page = make<S_C_SocialTalentAwardsPanel>();
    page->remainTime = eventSecondsLeft(eachDay);
    page->nTotalPoint = pointsOf(role);
    for (const Tier& row : tiers) {
        const auto tier = make<SocialTalentAwardNode>();
        tier->nId = row.id;
        tier->nState = stateOf(role, row);
        tier->sDesc = Text(row.words);
        tier->awards = listOf(TableText::pairs(row.awards), &CommonSpace::ItemNode::nItemID,
                              &CommonSpace::ItemNode::nCount);
        page->list.add(tier);
    }
    session.replyToWindow(activityWindow, 64, page);
    tellMarks(session);
}

// The lambda is generic, and the type of the row picks the right stateOf, for a task or for a
// tier. One Ready row is enough to light a mark.
void SocialExpertServer::tellMarks(Session& session)
{
    const auto isReady = [&](const auto& row) { return stateOf(*session.role, row) == Ready; };
    const auto marks = make<S_C_SocialTalentPanelRedPoint>();
    marks->nTaskRedPoint = std::ranges::any_of(socialTasks, isReady);
    marks->nPointAwardsRedPoint = std::ranges::any_of(tiers, isReady);
    session.replyToWindow(activityWindow, 61, marks);
}

// An unknown id gets no answer. A known one gets its state as it is after the attempt, so a
// request that comes too early or twice changes nothing and still brings the client up to date.
void SocialExpertServer::handIn(Session& session, const C_S_SocialTalentFinishTask& request)
{
    const auto task = std::ranges::find(socialTasks, request.nId, &SocialTask::id);
    if (task == std::end(socialTasks))
        return;
    if (stateOf(*session.role, *task) == Ready)
        session.role->state<Deeds>().handedIn.insert(task->id);
    const auto result = make<S_C_SocialTalentFinishTask>();
    result->nId = task->id;
    result->nState = stateOf(*session.role, *task);
    session.replyToWindow(activityWindow, 63, result);
    tellMarks(session);
}

void SocialExpertServer::claim(Session& session, const C_S_SocialTalentGetAwards& request)
{
    const auto tier = std::ranges::find(tiers, request.nId, &Tier::id);
    if (tier == std::end(tiers))
        return;
    // Only a Ready tier pays, and it is marked as claimed before the awards are given. A second
    // request finds it Taken and gives nothing more.
    if (stateOf(*session.role, *tier) == Ready) {
        session.role->state<Deeds>().claimed.insert(tier->id);
        give(session, Text(tier->awards));
    }
    const auto result = make<S_C_SocialTalentGetAwardsResult>();
    result->nId = tier->id;
    result->nState = stateOf(*session.role, *tier);
    session.replyToWindow(activityWindow, 65, result);
    tellMarks(session);
}

}
