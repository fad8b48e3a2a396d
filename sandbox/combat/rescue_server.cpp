/*
 * Spreads a player's call for help to the others, and sends the first helper who can reach him to
 * his side. A call arrives at call, which confirms it and leaves the rest to passOn. That keeps a
 * copy of the caller in callers_ under his object's number, and sends this number out as nIndex. A
 * helper's answer brings the number back to help, which rewards him and removes the entry before
 * he travels.
 */
#include "sandbox/combat/rescue_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "messages/DeadHelpSysSpace.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/travel_server.h"
#include "tables/DeadHelpSysDB.h"

namespace sandbox {

void RescueServer::onOpen()
{
    answer("DeadHelpSys", 100, &RescueServer::call);
    answer("DeadHelpSys", 101, &RescueServer::help);
    part<CalendarServer>().renew<Helper>(eachDay);
}

void RescueServer::passOn(const Role& caller)
{
    const auto call = make<DeadHelpSysSpace::DeadHelpData>();
    call->nIndex = int32_t(caller.object());
    call->playerInfo = make<DeadHelpSysSpace::HelpPlayerData>();
    call->playerInfo->strContent = caller.name + "：" + JsonDB::Get_DeadHelpSysDB(1)->_content;
    call->playerInfo->nJob = caller.job;
    call->playerInfo->nGender = caller.gender;
    call->playerInfo->nLevel = caller.level;
    call->playerInfo->nHeadIcon = caller.state<Looks>().shown(Looks::Portrait);
    call->playerInfo->nHeadBackgroundID = caller.state<Looks>().shown(Looks::Frame);
    // A second call by the same object replaces the first, so a caller never waits twice.
    callers_[call->nIndex] = caller;
    for (Session* const player : server().players())
        if (player->role->id != caller.id)
            player->replyToWindow(81, 2, call);
}

void RescueServer::call(Session& session)
{
    const auto result = make<DeadHelpSysSpace::DeadHelpResult>();
    result->nSucess = 1;
    session.replyToWindow(81, 1, result);
    passOn(*session.role);
}

// Rewards a helper, but only for his first helps of the day. Otherwise two players could reward
// each other without end.
void RescueServer::thank(Session& helper)
{
    const DeadHelpSysDB& rules = *JsonDB::Get_DeadHelpSysDB(1);
    // With a limit of 3, the count rises to 1, 2 and 3 for rewarded helps. The fourth makes it 4
    // and earns nothing.
    if (++helper.role->state<Helper>().thanked > rules._tohelptimes)
        return;
    for (const int32_t gift : TableText::numbers(rules._tohelpgift))
        give(helper, gift, 1);
}

void RescueServer::help(Session& session, const Text& index)
{
    // When this is true, detains has already told the player why.
    if (part<DungeonServer>().detains(session))
        return;
    const auto result = make<DeadHelpSysSpace::ToHelpResult>();
    result->nIndex = BQUtil::ParseInt(index);
    const auto call = callers_.find(result->nIndex);
    const bool isWaiting = call != callers_.end();
    const bool isInReach =
        isWaiting && TravelServer::isOpenToAll(call->second.state<Whereabouts>().map);
    result->nSucess = isInReach;
    session.replyToWindow(81, 3, result);
    if (!isInReach)
        return session.refuse(isWaiting ? "对方已经离开险地" : "已经有人前去救援了");
    thank(session);
    // Taking the entry out makes later helpers hear that someone has gone already. The role is
    // kept here because caller may refer to it below.
    const Role called = callers_.extract(call).mapped();
    const Session* waiting = part<PeopleServer>().sessionOf(called.id);
    // A caller who is still online may have moved since his call, so his live role comes before
    // the copy.
    const Role& caller = waiting ? *waiting->role : called;
    const Whereabouts& where = caller.state<Whereabouts>();
    part<MapServer>().travel(session, where.map, caller.x, caller.y, where.line);
}

}
