/*
 * Serves the jar's talk window: talk answers an opening message with the list of wines and hands a
 * chosen wine to drink. The two paths meet in the role's Thirst, where drink writes the end of the
 * wait and buttonOf reads it for both replies.
 */
#include "sandbox/activities/bonfire/wine_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "sandbox/tasks/npc_server.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t wineWindow = 4;

// The place of a wine in this table is its number in commands, in nextDrink and in replies.
static constexpr struct {
    int32_t type, experience;
    bool isDrunkByThree;
} wines[] = {{8031, 2000, true},
             {8032, 5000, true},
             {8033, 10000, false},
             {8034, 20000, false},
             {8035, 50000, false}};

void WineServer::onOpen()
{
    part<NpcServer>().leaveTo(jar, std::bind_front(&WineServer::talk, this));
}

// The thousands choose the cups and the rest chooses the wine: 4001 is three cups of wine 1, which
// give 5000 * 3 = 15000 experience. A wine beyond the table is ignored.
void WineServer::talk(Session& session, uint32_t npc, const Text& command)
{
    constexpr int32_t one = 3000, three = 4000;
    const int32_t number = BQUtil::ParseInt(command), wine = number % 1000;
    if (number < one)
        tellWines(session, npc);
    else if (wine < int32_t(std::size(wines)))
        drink(session, npc, wine, number >= three ? 3 : 1);
}

void WineServer::drink(Session& session, uint32_t npc, int32_t wine, int32_t cups)
{
    constexpr int32_t experience = 19001, button = 1;
    constexpr double rest = 60;
    // A wine that was not drunk before starts at 0 here, so its first cup needs no wait.
    double& next = session.role->state<Thirst>().nextDrink[wine];
    if (next > Clock::realTime())
        session.refuse("酒要慢慢喝，稍后再来");
    else if (!take(session, wines[wine].type, cups))
        session.refuse("你没有这么多酒");
    else {
        give(session, experience, wines[wine].experience * cups);
        next = Clock::realTime() + rest;
    }
    session.reply(Id::cResNPCTalkWindow, npc, wineWindow, button,
                  fmt::format("{}?{}", wine, buttonOf(session, wine)));
}

Text WineServer::buttonOf(const Session& session, int32_t wine)
{
    const double left = session.role->state<Thirst>().nextDrink[wine] - Clock::realTime();
    // Rounding up keeps the last part of a second from showing as 0 while drink still refuses.
    return left > 0 ? fmt::format("{},1", int32_t(std::ceil(left))) : "饮酒,0";
}

void WineServer::tellWines(Session& session, uint32_t npc)
{
    constexpr int32_t offer = 0;
    Text list;
    for (int32_t i = 0; i < int32_t(std::size(wines)); ++i) {
        const itemdefDB& item = *JsonDB::Get_itemdefDB(wines[i].type);
        list +=
            fmt::format("{}{}|{}|{}|{}{}", i ? "#" : "", item._name, wines[i].experience,
                        item._desp, buttonOf(session, i), wines[i].isDrunkByThree ? "|豪饮" : "");
    }
    session.reply(Id::cResNPCTalkWindow, npc, wineWindow, offer, list);
}

}
