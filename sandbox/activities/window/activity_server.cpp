/*
 * Keeps the activities that features add, by id, and answers the client's requests to list them,
 * open a page and press a button. Pages are not stored: pageOf() has the activity build a new one
 * each time, and the red points are counted from such pages. They are told on entry, after a press
 * and on a timer, while ToldRedPoints remembers in the role's state what the client was last told.
 */
#include "sandbox/activities/window/activity_server.h"

#include "core/text/parse.h"
#include "messages/GameActivity.h"

namespace sandbox {

using namespace GameActivity;

struct ToldRedPoints {
    std::map<int32_t, int32_t> counts;  // by activity
};

// Goals without changeInfo do not count. A page with the states toClaim, claimed and toExchange
// gives 2.
static int32_t claimable(const Activity::Page& page)
{
    return int32_t(
        std::ranges::count_if(page->rewardInfo.view(), [](const Ref<NotifyRewardInfo>& goal) {
            return goal->changeInfo && (goal->changeInfo->nState == GoalState::toClaim ||
                                        goal->changeInfo->nState == GoalState::toExchange);
        }));
}

void ActivityServer::onOpen()
{
    answer("GameActivity", 100, &ActivityServer::list);
    answer("GameActivity", 200, &ActivityServer::open);
    answer("GameActivity", 300, &ActivityServer::press);
}

void ActivityServer::onEnter(Session& session)
{
    // A client that has just entered knows no red points, so what was told before must be
    // forgotten or unchanged counts would be left out.
    session.role->state<ToldRedPoints>() = {};
    tellRedPoints(session);
}

// Levels, power and goods can change without a word to this class, so the pages are looked at
// again about once a second. Ticks of 0.4 s add up to 1.2 on the third, which looks and starts
// again from 0.
void ActivityServer::onTick(double seconds)
{
    if ((sinceLook_ += seconds) < 1)
        return;
    sinceLook_ = 0;
    for (Session* session : server().players())
        tellRedPoints(*session);
}

void ActivityServer::add(Activity activity)
{
    // An id already in use gets the new activity in place of the old one.
    activities_.insert_or_assign(activity.id, std::move(activity));
}

Activity::Page ActivityServer::pageOf(Session& session, int32_t id) const
{
    const auto activity = activities_.find(id);
    if (activity == activities_.end())
        return nullptr;
    const Activity::Page page = activity->second.page(session);
    // The activity's page function must return a page with nInfo set.
    page->nInfo->nID = id;
    return page;
}

void ActivityServer::list(Session& session, const Text& group)
{
    const auto buttons = make<NotifyActivitybt>();
    for (const auto& [id, activity] : activities_) {
        if (activity.group != BQUtil::ParseInt(group))
            continue;
        const auto button = make<NotifybtInfo>();
        button->strLua = "GameActivity";
        button->btID = id;
        button->btText = activity.name;
        button->btPic = activity.picture;
        button->btLock = 1;
        button->nRedPoint = claimable(pageOf(session, id));
        buttons->btList.add(button);
    }
    session.replyToWindow(activityWindow, 1, buttons);
}

void ActivityServer::open(Session& session, const Text& id)
{
    tellPage(session, BQUtil::ParseInt(id));
}

void ActivityServer::tellPage(Session& session, int32_t id) const
{
    if (const Activity::Page page = pageOf(session, id))
        session.replyToWindow(activityWindow, 2, page);
}

void ActivityServer::press(Session& session, const C2S_ButtonClick& click)
{
    const auto activity = activities_.find(click.nActType);
    if (activity == activities_.end())
        return;
    activity->second.press(session, click.nSubID);
    // Tells the new counts at once instead of at the next look. All activities are checked, for
    // goods spent in one may have been the price in another.
    tellRedPoints(session);
}

void ActivityServer::tellState(Session& session, int32_t goal, int32_t state)
{
    const auto change = make<NotifyActivityChange>();
    change->nSubID = goal;
    change->nState = state;
    session.replyToWindow(activityWindow, 4, change);
}

// Tells only the red points that have changed since the client was last told.
void ActivityServer::tellRedPoints(Session& session) const
{
    auto& told = session.role->state<ToldRedPoints>().counts;
    for (const auto& [id, activity] : activities_) {
        const int32_t count = claimable(pageOf(session, id));
        // An activity not yet told is sent even when its count is 0; after that, an equal count is
        // skipped.
        if (const auto known = told.find(id); known != told.end() && known->second == count)
            continue;
        told[id] = count;
        const auto button = make<NotifybtInfo>();
        button->strLua = "GameActivity";
        button->btID = id;
        button->nRedPoint = count;
        session.replyToWindow(activityWindow, 12, button);
    }
}

}
