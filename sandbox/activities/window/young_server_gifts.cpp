/*
 * Offers gifts for level and worn power, with goals and rewards read from a table. The gift
 * window's own requests list the gifts and open them, while claims come in through ActivityServer,
 * where each gift is also added as an activity. Both ways build on the same pageOf(), and the
 * claims are kept in the role's state until the calendar renews them each week.
 */
#include "sandbox/activities/window/young_server_gifts.h"

#include "activities/window/activity_page.h"
#include "config/json_db.h"
#include "core/text/parse.h"
#include "messages/SServerGiftSpace.h"
#include "sandbox/activities/window/activity_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "tables/sservergiftDB.h"
#include "tables/sservergift_titleDB.h"

namespace sandbox {

using namespace SServerGiftSpace;

constexpr int32_t giftWindow = 73, goalsPerGift = 100;
constexpr int32_t giftIds[] = {1351, 1352};

// Level and power must both be enough. A claim is checked first, so a goal stays claimed even if
// the player later falls below what it asks.
static int32_t stateOf(const Session& session, int32_t goal, const sservergiftDB& row)
{
    if (session.role->state<YoungServerGifts::Claims>().goals[goal])
        return GoalState::claimed;
    const bool isReached = session.role->level >= row._param1 &&
                           session.role->state<Belongings>().wornPower() >= row._param2;
    return isReached ? GoalState::toClaim : GoalState::notYet;
}

void YoungServerGifts::onOpen()
{
    answer("SServerGift", 100, &YoungServerGifts::list);
    answer("SServerGift", 200, &YoungServerGifts::open);
    // No group is given, so it stays 0. The unqualified pageOf is the member that builds a gift's
    // page; ::pageOf makes an activity's page of it.
    for (const int32_t gift : giftIds)
        part<ActivityServer>().add(
            {.id = gift,
             .page = [this, gift](Session& session) { return ::pageOf(pageOf(session, gift)); },
             .press = [this](Session& session, int32_t goal) { claim(session, goal); }});
    // The same period as in pageOf(), so the time left that a page shows runs out when the goals
    // can be claimed again.
    part<CalendarServer>().renew<Claims>(eachWeek);
}

void YoungServerGifts::list(Session& session)
{
    const auto gifts = make<ActivitybtList>();
    for (const int32_t id : giftIds) {
        const auto button = make<btState>();
        button->strLua = "SServerGift";
        button->btID = id;
        button->btLock = 1;
        gifts->btList.add(button);
    }
    session.replyToWindow(giftWindow, 1, gifts);
}

void YoungServerGifts::open(Session& session, const Text& gift)
{
    session.replyToWindow(giftWindow, 2, pageOf(session, BQUtil::ParseInt(gift)));
}

YoungServerGifts::Page YoungServerGifts::pageOf(const Session& session, int32_t gift) const
{
    const auto page = make<ActivityTotalInfo>();
    page->nID = gift;
    page->nLeftTime = eventSecondsLeft(eachWeek);
    page->infoDesp = "新服开启，好礼相迎";
    for (const auto& [id, row, _] : JsonDB::sservergiftDBDict) {
        // A goal's id holds its gift: 135102 / 100 is 1351. An unknown gift matches no row and
        // gets a page without goals.
        if (id / goalsPerGift != gift)
            continue;
        const auto goal = make<goalStates>();
        goal->subID = id;
        goal->goalState = stateOf(session, id, *row);
        page->gsList.add(goal);
    }
    return page;
}

void YoungServerGifts::claim(Session& session, int32_t goal) const
{
    const Ref<sservergiftDB> row = JsonDB::sservergiftDBDict.get(goal);
    if (!row)
        return;
    if (stateOf(session, goal, *row) == GoalState::toClaim) {
        // Marked before the reply below, which reads the state again and so tells the client that
        // the goal is claimed. After a refusal the same reply repeats the unchanged state.
        session.role->state<Claims>().goals[goal] = true;
        give(session, row->_reward);
    } else
        NoticeServer::notice(session, "尚未达成领取条件");
    ActivityServer::tellState(session, goal, stateOf(session, goal, *row));
}

}
