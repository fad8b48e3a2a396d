/*
 * Lets a player draw diamonds once his recharges have reached a threshold that rises with each
 * draw. onPayment fills the Bowl, mayDraw holds the rule for both a draw by hand and the draws
 * made by mail at the end, and draw of the Bowl does the counting. The replies of tellState, the
 * result and tellRecords all go to one window.
 */
#include "sandbox/activities/cornucopia/cornucopia_server.h"

#include "engine/base/clock.h"
#include "sandbox/economy/recharge_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"

#include <fmt/format.h>

namespace sandbox {

using namespace Cornucopia;

static constexpr int32_t cornucopiaWindow = 85, drawsPerDay = 5, bowlDays = 2, rechargePerDraw = 60;
// The index into this table is the place on the panel, which counts from 1 in messages.
static constexpr int32_t amounts[] = {88, 18, 58, 28, 188, 38, 66, 128};

void CornucopiaServer::onOpen()
{
    answer("Cornucopia", 100, &CornucopiaServer::open);
    answer("Cornucopia", 200, &CornucopiaServer::draw, Request::Form::Message);
    // drawRest reads the Bowl, so it has to run before the Bowl of the ended event is renewed.
    part<CalendarServer>().mailAtEnd(bowlDays, "聚宝盆", drawRest);
    part<CalendarServer>().renew<Bowl>(bowlDays);
    // Only the count of today starts again each day. The recharges and the draws last for both
    // days, so the threshold does not fall back overnight.
    part<CalendarServer>().atStart(eachDay,
                                   [](Session& session) { session.role->state<Bowl>().today = 0; });
}

void CornucopiaServer::makeVeteran(Role& role)
{
    // This is exactly enough for one draw, as the second needs 120.
    role.state<Bowl>().recharged = rechargePerDraw;
}

void CornucopiaServer::onPayment(Session& session, int32_t grade)
{
    session.role->state<Bowl>().recharged += RechargeServer::diamondsOf(grade);
}

// Recharges are never used up but compared with a growing total: 60 for the first draw, 120 for
// the second, 600 for the tenth.
int32_t CornucopiaServer::Bowl::needed() const
{
    return (draws + 1) * rechargePerDraw;
}

bool CornucopiaServer::Bowl::mayDraw() const
{
    return today < drawsPerDay && recharged >= needed();
}

// Counts the draw without testing whether it is allowed, so a caller must ask mayDraw first.
int32_t CornucopiaServer::Bowl::draw()
{
    ++draws;
    ++today;
    return Random::index(int32_t(std::size(amounts)));
}

// Draws for the player as often as he still could have, and returns what he wins. It comes by mail
// at the end of the event.
Text CornucopiaServer::drawRest(const Session& session)
{
    int32_t won = 0;
    // The loop ends because each draw raises both counts that mayDraw tests. At most the draws
    // left for today are made.
    for (Bowl& bowl = session.role->state<Bowl>(); bowl.mayDraw();)
        won += amounts[bowl.draw()];
    return won > 0 ? fmt::format("{};{}", ItemType::diamonds, won) : Text();
}

void CornucopiaServer::open(Session& session)
{
    tellState(session);
    tellRecords(session);
}

void CornucopiaServer::tellState(Session& session) const
{
    const Bowl& bowl = session.role->state<Bowl>();
    const auto state = make<mainPanel>();
    for (const int32_t amount : amounts) {
        state->listTimes.add(make<disTimes>());
        // The new entry is already in the list, so its size gives numbers from 1 to 8, which match
        // nId of the result.
        state->listTimes.back()->nId = state->listTimes.size();
        state->listTimes.back()->nAward = amount;
    }
    state->nNeedMoney = bowl.needed();
    state->nCurMoney = bowl.recharged;
    state->nCountDown = eventSecondsLeft(bowlDays);
    state->nRemainTimes = drawsPerDay - bowl.today;
    state->nButtonState = bowl.mayDraw();
    session.replyToWindow(cornucopiaWindow, 1, state);
}

// The new state goes out before the result, because the panel shows the state only after the needle
// has stopped.
void CornucopiaServer::draw(Session& session)
{
    Bowl& bowl = session.role->state<Bowl>();
    // The limit of the day is tested by itself first, so that a failure of mayDraw below can only
    // mean too little recharged.
    if (bowl.today >= drawsPerDay)
        return NoticeServer::notice(session, "今日聚宝次数已用完");
    if (!bowl.mayDraw())
        return NoticeServer::notice(session, "充值金额不足，无法聚宝");
    const int32_t won = bowl.draw();
    constexpr bool isTold = false;  // The panel shows the prize when the needle stops.
    part<BelongingsServer>().add(session, ItemType::diamonds, amounts[won], isTold);
    constexpr size_t longestRecord = 30;
    // The list is the one at home, which all servers share, not the one of this server.
    std::vector<Text>& records = atHome<CornucopiaServer>().records_;
    records.insert(records.begin(),
                   fmt::format("{}获得了{}钻石", session.role->name, amounts[won]));
    // The newest line is in front, so cutting at 30 drops the oldest. The minimum keeps a shorter
    // list from being filled with empty lines.
    records.resize(std::min(records.size(), longestRecord));

    tellState(session);
    const auto result = make<Result>();
    result->nId = won + 1;
    session.replyToWindow(cornucopiaWindow, 2, result);
    tellRecords(session);
}

void CornucopiaServer::tellRecords(Session& session) const
{
    const auto records = make<RecodePanel>();
    for (const Text& line : atHome<CornucopiaServer>().records_) {
        records->listRecode.add(make<disRecode>());
        records->listRecode.back()->strDisInfo = line;
    }
    session.replyToWindow(cornucopiaWindow, 3, records);
}

}
