/*
 * Starts two fights that have fixed hours and pays each once a day. Both requests fill a Fight and
 * pass it to begin, which asks DailyServer for the hours and Won for an earlier victory, then
 * leaves the fight itself to TrialServer. The trial calls back with progress and at a victory,
 * where win records the event and pays.
 */
#include "sandbox/activities/daily/appointed_fight_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "messages/CommonSpace.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/bigdealDB.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

namespace sandbox {

void AppointedFightServer::onOpen()
{
    answer("sparring", 100, &AppointedFightServer::spar);
    answer("mwmk", 100, &AppointedFightServer::enterBeastRealm);
    part<CalendarServer>().renew<Won>(eachDay);
}

void AppointedFightServer::spar(Session& session)
{
    begin(session, {.event = 12, .map = "sparring", .monster = 2009, .count = 1});
}

void AppointedFightServer::enterBeastRealm(Session& session)
{
    begin(session, {.event = 8, .map = "mwmk", .monster = 2008, .count = 5});
}

// The refusals come before the trial, so a player who may not fight stays where he is.
void AppointedFightServer::begin(Session& session, const Fight& fight)
{
    const Text& name = JsonDB::Get_bigdealDB(fight.event)->_name;
    if (!part<DailyServer>().isOpen(fight.event))
        return NoticeServer::notice(session, name + "尚未开启，请留意活动时间");
    if (session.role->state<Won>().events.contains(fight.event))
        return NoticeServer::notice(session, "今天已经参加过了");
    part<TrialServer>().begin(
        session,
        {.map = fight.map,
         .monsterKind = fight.monster,
         .count = fight.count,
         .progress =
             [fight](Session& fighter, int32_t slain) {
                 // The lambda holds its own copy of the fight, because the one in begin is a
                 // temporary that is gone when the trial reports.
                 const Text& foe = JsonDB::Get_mondefDB(fight.monster)->_name;
                 DungeonServer::tellAims(fighter,
                                         {fmt::format("击败{} {}/{}", foe, slain, fight.count)});
             },
         .won = [this, event = fight.event](Session& winner, double) { win(winner, event); },
         .lost = part<DungeonServer>().tellsLoss()});
}

// Only a victory is recorded, so a player who has lost may try again while the event is open. The
// items in the result are built from the same pairs that are given, so the panel shows what he has
// received.
void AppointedFightServer::win(Session& winner, int32_t event)
{
    winner.role->state<Won>().events.insert(event);
    DungeonServer::Items items;
    for (const DBVector2& reward : TableText::pairs(JsonDB::Get_bigdealDB(event)->_reward)) {
        give(winner, reward._key, reward._value);
        items.add(make<CommonSpace::ItemNode>());
        items.back()->nItemID = reward._key;
        items.back()->nCount = reward._value;
    }
    part<DungeonServer>().tellResult(winner, {DungeonServer::Result::ActivityOver, 0, 0, items});
}

}
