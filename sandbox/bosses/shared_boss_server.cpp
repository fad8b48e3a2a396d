/*
 * Answers requests about the bosses of the cross-server kind: which server takes part, how each
 * boss fares, and how to reach one. The bosses are filtered from the common list of lairs, and
 * MonsterServer supplies the seconds until each returns, from which both the state and the
 * countdown are derived. The page and the map's side window get separate messages built from the
 * same data, so a change to the states must be made in tellAll and tellMap alike.
 */
#include "sandbox/bosses/shared_boss_server.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "messages/ServerInfoProto.h"
#include "sandbox/bosses/lairs.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/world/map_server.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t sharedWindow = 41, present = 1, fallen = 2;

static std::vector<Lair> sharedLairs()
{
    std::vector<Lair> all = lairs();
    std::erase_if(all, [](const Lair& lair) {
        return lair.kind->followType != LogicLibrary::NewBossLogic::TYPE_CrossServerBoss;
    });
    return all;
}

void SharedBossServer::onOpen()
{
    answer("cross_play", 400, &SharedBossServer::tellServers);
    answer("bosswindow", 100, &SharedBossServer::tellAll);
    answer("ClientOperThroughServer", 2000, &SharedBossServer::crusade);
}

void SharedBossServer::tellServers(Session& session)
{
    const auto servers = make<ServerInfoProto::SC_ServerInfos>();
    const auto only = make<ServerInfoProto::SC_ServerInfoNodeSimple>();
    // One id fills both fields, so the only server in the list appears as its own master.
    only->iMasterServerID = only->iServerID = part<RealmServer>().serverOf(session);
    only->strServerName = Text("云海争锋");
    only->iIndex = only->iBelongFlag = 1;
    servers->SimpleNodes.add(only);
    session.replyToWindow(sharedWindow, 2, servers);
}

void SharedBossServer::tellAll(Session& session, const Text& list)
{
    // The request names a list as text. Any other list gets no reply from here.
    if (list != "3000")
        return;
    const auto all = make<ServerInfoProto::SC_BossStateWindow>();
    for (const Lair& lair : sharedLairs()) {
        const double absence = part<MonsterServer>().secondsToReturn(lair.map, lair.monster);
        all->aPanelInfo.add(make<ServerInfoProto::SC_PanelBossInfo>());
        all->aPanelInfo.back()->iBossIndex = lair.id;
        all->aPanelInfo.back()->iState = absence > 0 ? fallen : present;
        // Rounded up so that a fallen boss never shows 0 seconds: 0.4 is sent as 1, together with
        // the fallen state.
        all->aPanelInfo.back()->iReliveSec = int32_t(std::ceil(absence));
    }
    session.replyToWindow(sharedWindow, 4, all);
}

// Leads the player to the bosses' map, and from there on to the boss.
void SharedBossServer::crusade(Session& session, const Text& place)
{
    constexpr int32_t sharedLine = 1, onFoot = 1;
    for (const Lair& lair : sharedLairs()) {
        // The client names the boss by his place, so the same text is rebuilt for each lair: map
        // "kfzc" with x 40 and y 55 matches "kfzc_40_55". A place that matches no lair ends the
        // loop without a reply.
        if (place != fmt::format("{}_{}_{}", lair.map, lair.x, lair.y))
            continue;
        // A player already on the map skips both checks. Otherwise he must be admitted before he
        // enters, and if either step fails he gets no directions.
        if (!part<DungeonServer>().isInside(session, lair.map) &&
            (!part<MapServer>().admits(session, lair.map) ||
             !part<DungeonServer>().enter(session, lair.map, sharedLine)))
            return;
        // Sent only once the player is on the map, since the coordinates belong to it.
        return session.reply(Id::cNotifyFindRoadGotoNotify, lair.map, lair.x, lair.y,
                             Text("anymonster"), onFoot);
    }
}

void SharedBossServer::tellMap(Session& session)
{
    const auto here = make<ServerInfoProto::SC_LeftBossWindow>();
    // Fallen bosses are listed too, with their countdown. Unlike the page, which gets only a row
    // number, this window is sent the name, level and position of each boss.
    for (const Lair& lair : sharedLairs()) {
        const Ref<mondefDB> monster = JsonDB::Get_mondefDB(lair.monster);
        const double absence = part<MonsterServer>().secondsToReturn(lair.map, lair.monster);
        const auto boss = make<ServerInfoProto::LeftBossInfo>();
        boss->sBossName = monster->_name;
        boss->iState = absence > 0 ? fallen : present;
        boss->iReliveSec = int32_t(std::ceil(absence));
        boss->iX = lair.x;
        boss->iY = lair.y;
        boss->iLevel = monster->_lvl;
        boss->bossDefId = lair.monster;
        here->LeftBossInfoList.add(boss);
    }
    session.replyToWindow(sharedWindow, 5, here);
}

}
