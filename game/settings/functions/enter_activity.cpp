/*
 * Takes the player to an activity by its id. EnterActivity checks that it is open, and then a
 * switch sends a request, follows a link, starts a repeated task or passes the id on to
 * EnterHotluaActivity. Links that must be followed on the first line of a map may have to wait for
 * the change of line, which ChnageMapLineDoneGoToNPC watches from LineWait's slot.
 */
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "net/inter_client.h"
#include "protocol/records/map.h"
#include "settings/functions/first_task.h"
#include "settings/functions/line_wait.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/ActivitywindowDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/guild_util.h"

#include <fmt/format.h>

namespace {

constexpr int32_t firstLine = 1;

InterMsg::InterMap& heroMap()
{
    return *Global::mInterClient->mMap;
}

void closeWindow()
{
    UIManager::Close("bqmenu");
}

void followLink(const Text& link)
{
    Game::runLink(link);
    closeWindow();
}

void followOnFirstLine(const Text& link)
{
    if (heroMap().mLine == firstLine)
        return followLink(link);
    Global::mInterClient->ReqChangeMapLine(firstLine);
    // The window stays open while the line changes, as followLink closes it on arrival. LineWait
    // keeps the routine so that Dipsose can stop it.
    ModelManager::Get<LineWait>()->routine.start(SystemOpenUtil::ChnageMapLineDoneGoToNPC(link));
}

void followToGuildWar(const Text& link)
{
    if (heroMap().mMap_ID.find("ghz") != Text::npos)
        Global::Alert("TIP_DAILYPANEL_INSCENE", true);
    else
        followLink(link);
}

void followToCapital(const Text& link, const char* question)
{
    // The player is asked only outside "zc". The lambda copies the link, as the answer may come
    // after this call has returned.
    if (heroMap().mMap_ID == "zc")
        followLink(link);
    else
        ask(Global::GetTip(question), [link] { followLink(link); });
}

void join(const char* system, int32_t request)
{
    Global::SendLuaMsg(system, request);
}

void joinAndClose(const char* system, int32_t request, const Ref<Object>& message = {})
{
    if (message)
        Global::SendLuaMsg(system, request, message);
    else
        join(system, request);
    closeWindow();
}

void startTaskAndClose(RepeatedTask kind)
{
    // Tested before anything starts, so a player without a guild keeps the window open.
    if (kind == RepeatedTask::Guild && !GuildUtil::IsInGuild())
        return Global::Alert("TIP_DAILYPANEL_NOGUILD", true);
    startFirstTask(kind);
    closeWindow();
}

}

void SystemOpenUtil::EnterActivity(int32_t uid, const Value& param)
{
    if (!CheckActivityOpen(uid))
        return EnterHotluaActivityError(uid, param);
    // A param that isn't a text counts as no link, and then 19 and 20 do nothing.
    const bool hasLink = param.is<Text>();
    const Text link = hasLink ? param.exact<Text>() : Text();

    // clang-format off
    switch (uid) {
    case 2: case 4:     return followOnFirstLine(link);
    case 3:             return;
    case 5: case 1023:  return joinAndClose("lxmk", 100);
    case 6: case 1018:  return join("mwmk", 100);
    case 8: case 1020:  return joinAndClose("peakedness_fight", 103, make<PeakednessFight::Msg_C2S_Enter>());
    case 9: case 1019:  return joinAndClose("grab_flag_war", 103, make<GrabFlagWar::Msg_C2S_Enter>());
    case 12:            return followToGuildWar(link);
    case 14: case 1198: return join("sauna", 100);
    case 18:            return Global::SendLuaMsg("WeddingParty", 100, nullptr);
    case 19:
        if (hasLink) {
            join("zdfb", 700);
            followToCapital(link, "TIP_DAILYPANEL_KEY411");
        }
        return;
    case 20:            return hasLink ? followToCapital(link, "TIP_DAILYPANEL_KEY210") : void();
    case 21:            return startTaskAndClose(RepeatedTask::Reward);
    case 22:            return startTaskAndClose(RepeatedTask::Guild);
    case 23:            return startTaskAndClose(RepeatedTask::Border);
    case 26:            return joinAndClose("crossfightwar", 400);
    case 1021:          return join("mjdb", 100);
    default:            return EnterHotluaActivity(uid, param);
    }
    // clang-format on
}

bool SystemOpenUtil::CheckActivityOpen(int32_t uid)
{
    constexpr int32_t firstFunction = 1001;
    // Ids from 1001 on are function ids too and are checked; smaller ones pass. So 5 always
    // enters, while 1023 sends the same request only if that function is open.
    if (uid < firstFunction || (CheckSystemOpen(uid) && isFunctionOpen(uid)))
        return true;
    tellWhyClosed(uid);
    return false;
}

Text SystemOpenUtil::GetNPCPos(int32_t key)
{
    if (const Ref<ActivitywindowDB> activity = JsonDB::Get_ActivitywindowDB(key))
        return activity->_npc;
    // The empty text tells startTask to open a page instead.
    LoggerHelper::Error(fmt::format("Activitywindow.json Error\nthere is no row {}", key));
    return {};
}

Routine SystemOpenUtil::ChnageMapLineDoneGoToNPC(Text NPC)
{
    // Client and map are tested again in each round, since either may be missing during the
    // change. NPC is a copy because the routine outlives the call that started it.
    while (!Global::mInterClient || !Global::mInterClient->mMap || heroMap().mLine != firstLine)
        co_await seconds(0.1);
    if (!NPC.empty())
        followLink(NPC);
}

void SystemOpenUtil::EnterHotluaActivity(int32_t, const Value&) {}

void SystemOpenUtil::EnterHotluaActivityError(int32_t, const Value&) {}

void LineWait::Dipsose()
{
    routine.stop();
}
