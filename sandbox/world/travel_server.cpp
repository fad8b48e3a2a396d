#include "sandbox/world/travel_server.h"

#include "config/json_db.h"
#include "messages/BossStateDis.h"
#include "messages/ServerOperBackClientSpace.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/map_server.h"
#include "tables/mapinfoDB.h"

namespace sandbox {

static constexpr int32_t consentWindow = 998;

// Tells the client whether it may go on. It expects a bare text here, not a message.
static void tellConsent(Session& session, int32_t talk, bool isGiven)
{
    const Text verdict = isGiven ? "0" : "-1";
    InterMsg::ByteArray whole;
    whole.write(int16_t(Id::cResCommonLuaMsg), consentWindow, talk, int32_t(verdict.size()));
    whole.writeBytes(Bytes(verdict.begin(), verdict.end()));
    session.sendMessages(finish(whole));
}

void TravelServer::onOpen()
{
    answer("ClientOperThroughServer", 300, &TravelServer::checkFirst);
    answer("ClientOperThroughServer", 301, &TravelServer::checkAgain);
    answer("ClientOperThroughServer", 200, &TravelServer::grantChosenMap);
    answer("ClientOperThroughServer", 400, &TravelServer::checkLink);
    answer(Id::cReqFly, &TravelServer::fly);
    answer("BossStateDis", 100, &TravelServer::tellBosses);
}

bool TravelServer::isOpenToAll(const Text& map)
{
    constexpr int32_t field = 0;
    const Ref<mapinfoDB> row = JsonDB::mapinfoDBDict.get(map);
    return row && (row->_scene_type == field || std::ranges::any_of(lairs(), [&](const Lair& lair) {
                       return lair.map == map &&
                              std::string_view(lair.kind->system) != "SecretBoss";
                   }));
}

void TravelServer::checkFirst(Session& session, const Text& map)
{
    const Ref<mapinfoDB> row = JsonDB::mapinfoDBDict.get(map);
    tellConsent(session, 2, row && session.role->level >= row->_need_level);
}

void TravelServer::checkAgain(Session& session)
{
    tellConsent(session, 3, true);
}

void TravelServer::grantChosenMap(Session& session)
{
    const auto consent = make<ServerOperBackClientSpace::ServerOperBack>();
    consent->nFunc = consent->nSure = 1;
    session.replyToWindow(consentWindow, 1, consent);
}

// Checks a link that leads to a place, which another player has sent as "MAP#X#Y".
void TravelServer::checkLink(Session& session, const Text& place)
{
    const Text map = place.substr(0, place.find('#'));
    if (map != part<MapServer>().landOf(session).map && !isOpenToAll(map))
        return session.refuse("那里不能直接前往");
    session.replyToWindow(consentWindow, 4, make<ServerOperBackClientSpace::ServerOperBack>());
}

// The button that leads out of a dungeon or cave asks for a flight to "any" map.
void TravelServer::fly(Session& session, const Text& map)
{
    if (map == "any")
        leave(session);
}

// Leads the player out of a cave or dungeon. If he taps twice, he is already outside the second
// time, and stays there. In a cave he no longer follows his leader, who would fetch him back; after
// a dungeon he goes on following.
void TravelServer::leave(Session& session)
{
    constexpr int32_t dungeonButton = 2, beforeCaveX = 72, beforeCaveY = 18;
    const Text& map = part<MapServer>().landOf(session).map;
    if (JsonDB::Get_mapinfoDB(map)->_leavebtn_type != dungeonButton)
        return;
    if (!part<DungeonServer>().isInside(session))
        part<TeamServer>().partFromLeader(session);
    if (map == "cave")
        part<MapServer>().travel(session, "field", beforeCaveX, beforeCaveY);
    else
        part<DungeonServer>().goHome(session);
}

void TravelServer::tellBosses(Session& session)
{
    constexpr int32_t alive = 1;
    const auto bosses = make<BossStateDis::MapBoss>();
    for (const auto& [id, thing] : part<MapServer>().landOf(session).things)
        if ((thing.effects & 1) && thing.health > 0) {
            bosses->listInfo.add(make<BossStateDis::BossReliveInfo>());
            bosses->listInfo.back()->strBossName = thing.name;
            bosses->listInfo.back()->nReliveState = alive;
        }
    session.replyToWindow(64, 1, bosses);
}

}
