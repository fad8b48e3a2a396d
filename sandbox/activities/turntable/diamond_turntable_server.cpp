/*
 * Runs a daily wheel on which players spend on draws, win prizes and open boxes for the number of
 * draws made. draw() takes the price, spins through winSlot() and replies with the state from
 * stateOf(), which tellState() also sends. The role's Play counts draws, claimed boxes and the
 * draws since the last grand prize. The prize pool and the history in common() are shared, so one
 * player's draws raise what another may win. At the end of the day the counts start again.
 */
#include "sandbox/activities/turntable/diamond_turntable_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/DiamondTurnTableDB.h"
#include "tables/DiamondTurnTablePoolDB.h"

#include <fmt/format.h>

namespace sandbox {

using namespace DiamondTurnTable;

static constexpr int32_t turntableWindow = 1021, shownPool = 1;

struct TurntableSlot {
    int32_t type, count;
    bool isGrand;
};

// Reads the wheel from the table in its order, which gives each slot its number. Of an entry's
// fields, counted from 0, 1 is the type, 2 the count and 5 marks the grand prize: "7;1170;3;0;0;1"
// would be three of 1170 as a grand prize.
static std::vector<TurntableSlot> turntableSlots()
{
    std::vector<TurntableSlot> slots;
    for (const Text& entry :
         TableText::entries(JsonDB::Get_DiamondTurnTablePoolDB(shownPool)->_reward_pool)) {
        const List<Text> fields = TableText::entries(entry, ';');
        slots.push_back(
            {BQUtil::ParseInt(fields[1]), BQUtil::ParseInt(fields[2]), fields[5] == "1"});
    }
    return slots;
}

static int32_t winSlot(DiamondTurntableServer::Play& play, const std::vector<TurntableSlot>& wheel)
{
    // If _baodi_num is 50, then after 49 draws without a grand prize the 50th is sure to bring it.
    // Before that, it can still come by chance. A wheel without a grand slot stays random.
    const bool isSure = play.sinceGrand + 1 >= JsonDB::Get_DiamondTurnTableDB(1)->_baodi_num;
    const auto grand = std::ranges::find(wheel, true, &TurntableSlot::isGrand);
    const int32_t slot = isSure && grand != wheel.end() ? int32_t(grand - wheel.begin())
                                                        : Random::index(int32_t(wheel.size()));
    // Every draw must pass through here, since this keeps the count towards the sure prize and the
    // count that opens boxes.
    play.sinceGrand = wheel[size_t(slot)].isGrand ? 0 : play.sinceGrand + 1;
    ++play.draws;
    return slot;
}

// Returns the fields of a box, numbered from 1: the draws needed, the type and the count of the
// reward. Outside the table it returns an empty list, which ends the loops over the boxes.
static List<Text> boxOf(int32_t number)
{
    const List<Text> boxes = TableText::entries(JsonDB::Get_DiamondTurnTableDB(1)->_draw_reward);
    return isWithin(number, 1, boxes.size()) ? TableText::entries(boxes[number - 1], ';')
                                             : List<Text>();
}

static bool canOpenBox(const DiamondTurntableServer::Play& play, int32_t number)
{
    const List<Text> box = boxOf(number);
    return !box.empty() && play.draws >= BQUtil::ParseInt(box[0]) &&
           !play.claimedBoxes.contains(number);
}

void DiamondTurntableServer::onOpen()
{
    answer("DiamondTurnTable", 100, &DiamondTurntableServer::tellState);
    answer("DiamondTurnTable", 200, &DiamondTurntableServer::draw);
    answer("DiamondTurnTable", 300, &DiamondTurntableServer::claim);
    part<CalendarServer>().atEnd(eachDay, [this](Session& session) { endDay(session); });
}

// The player has paid for his draws, so they aren't lost: unclaimed boxes come by mail, and he
// stays as near to the grand prize as he was.
void DiamondTurntableServer::endDay(Session& session)
{
    Play& play = session.role->state<Play>();
    // Taken before the reset below, which would make every box look out of reach.
    const Ref<OpenPanel> state = stateOf(session);
    Text unclaimed;
    // Adds the reward of each box that is open but unclaimed, for example "|1170;3".
    for (const Ref<BoxRewardNode>& box : state->list)
        if (box->nState == 1)
            unclaimed += fmt::format("|{};{}", boxOf(box->nId)[1], boxOf(box->nId)[2]);
    part<MailServer>().sendUnclaimed(*session.role, "幸运转盘", unclaimed);
    // Clears the draws and the claimed boxes, so that the boxes can be earned again the next day.
    play = {.sinceGrand = play.sinceGrand};
}

Ref<OpenPanel> DiamondTurntableServer::stateOf(const Session& session) const
{
    const Play& play = session.role->state<Play>();
    const auto state = make<OpenPanel>();
    state->nSurplusTime = eventSecondsLeft(1);
    state->nDrawNum = play.draws;
    state->nCanDrawNum = JsonDB::Get_DiamondTurnTableDB(1)->_draw_num;
    state->nExp = play.sinceGrand;
    state->nPoolNum = common().pool;
    state->nPoolId = shownPool;
    state->history = common().history;
    for (int32_t number = 1; !boxOf(number).empty(); ++number) {
        const auto box = make<BoxRewardNode>();
        box->nId = number;
        // 2 means claimed, 1 ready to open and 0 not yet reached; the last two come from the bool
        // of canOpenBox().
        box->nState = play.claimedBoxes.contains(number) ? 2 : canOpenBox(play, number);
        state->list.add(box);
    }
    return state;
}

bool DiamondTurntableServer::hasWork(const Role& role)
{
    const Play& play = role.state<Play>();
    // A player who hasn't drawn today is passed over without reading the boxes from the table.
    for (int32_t number = 1; play.draws > 0 && !boxOf(number).empty(); ++number)
        if (canOpenBox(play, number))
            return true;
    return false;
}

void DiamondTurntableServer::tellState(Session& session)
{
    session.replyToWindow(turntableWindow, 1, stateOf(session));
}

void DiamondTurntableServer::draw(Session& session, const C_S_ReqDrawReward& request)
{
    constexpr int32_t draws[] = {1, 10, 50}, longestHistory = 30;
    if (!isWithin(request.nType, 1, 3))
        return;
    const DiamondTurnTableDB& row = *JsonDB::Get_DiamondTurnTableDB(1);
    const int32_t count = draws[request.nType - 1];
    const Text costs[] = {row._consume1, row._consume2, row._consume3};
    const List<Text> cost = TableText::entries(costs[request.nType - 1], ';');
    Play& play = session.role->state<Play>();
    // The limit applies to the whole batch: with 100 a day and 95 used, a draw of 10 is refused
    // and not cut to 5. This comes before the payment, so a refusal costs nothing.
    if (play.draws + count > row._draw_num)
        return NoticeServer::notice(session, "今日抽奖次数不足");
    // Field 0 of the cost is the type to pay with and field 2 the amount.
    if (!take(session, BQUtil::ParseInt(cost[0]), BQUtil::ParseInt(cost[2])))
        return NoticeServer::notice(session, "钻石不足");

    auto& [pool, history] = common();
    // Each draw adds 5, so ten add 50. The pool grows before the wheel turns, so a grand prize in
    // this batch includes the player's own share.
    pool += count * 5;
    List<int32_t> won, counts;
    const std::vector<TurntableSlot> wheel = turntableSlots();
    for (int32_t i = 0; i < count; ++i) {
        const int32_t slot = winSlot(play, wheel);
        // The client counts slots from 1, the wheel here from 0.
        won.add(slot + 1);
        counts.add(wheel[size_t(slot)].count);
        part<BelongingsServer>().add(session, wheel[size_t(slot)].type, wheel[size_t(slot)].count,
                                     false);
        // The winner gets the whole pool by mail, besides the slot's own prize, and the pool
        // starts again from firstPool. A second grand prize in the same batch would bring just
        // that starting amount.
        if (wheel[size_t(slot)].isGrand)
            part<MailServer>().send(
                session,  // A notice would tell of the prize before the light stops.
                {.title = "幸运转盘",
                 .content = "恭喜你抽中大奖，幸运奖池归你所有！",
                 .items = {{ItemType::diamonds, std::exchange(pool, firstPool)}}});
        const auto line = make<DrawNode>();
        line->sName = session.role->name;
        line->nItemId = wheel[size_t(slot)].type;
        history.add(line);
    }
    // Drops the oldest lines from the front. After 50 draws, just the last 30 of them remain.
    while (history.size() > longestHistory)
        history.removeAt(0);
    // The reply is the usual state with the won slots and counts added, made after the draws so
    // that the counts and boxes are up to date.
    const Ref<OpenPanel> state = stateOf(session);
    state->nGetId = won;
    state->nGetNum = counts;
    session.replyToWindow(turntableWindow, 1, state);
}

void DiamondTurntableServer::claim(Session& session, const C_S_ReceiveReward& request)
{
    Play& play = session.role->state<Play>();
    const List<Text> box = boxOf(request.nId);
    // A box needs three fields, as 1 and 2 are read below. An unknown number gives an empty list
    // and ends here too.
    if (box.size() < 3 || !canOpenBox(play, request.nId))
        return;
    // Marks the box as claimed, so that a repeated request fails in canOpenBox() and endDay()
    // doesn't mail the reward again.
    play.claimedBoxes.insert(request.nId);
    give(session, BQUtil::ParseInt(box[1]), BQUtil::ParseInt(box[2]));
    const auto reply = make<S_C_ReceiveReward>();
    reply->node = make<BoxRewardNode>();
    reply->node->nId = request.nId;
    reply->node->nState = 2;
    session.replyToWindow(turntableWindow, 2, reply);
}

}
