/*
 * Fills the boss page from server messages and, when the player enters, asks for his transfer to
 * the boss's place. Two kinds of news feed it separately: the server list is merely kept until
 * crusadeTo needs it, while the boss states become rows at once. The window closes only after
 * crusadeTo has sent its request.
 */
#include "bosses/pages/cross_server_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "tables/bosswindowDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

bool crusadeTo(const Text& place,
               const List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>>& servers)
{
    // Also the case before the first server list has come, as the list starts empty.
    if (servers.empty()) {
        Global::Alert("TIP_BOSSWINDOW_SERVERTIP", true);
        return false;
    }
    Global::mInterClient->LuaMsg("ClientOperThroughServer", 2000, place);
    // A map id that contains "kfzc" counts as being there already. The place is still sent, but no
    // change of server is asked for.
    const bool isThere = world::mapId().find("kfzc") != Text::npos;
    if (!isThere)
        Global::mInterClient->ReqCrossPlay(servers[0]->iMasterServerID, servers[0]->iServerID);
    return true;
}

const BossPanelData::Kind& CrossServerBossPanelData::kind() const
{
    // Static, because the caller gets a reference that must outlive this call.
    static constexpr Kind kind{.system = "bosswindow",
                               .followType = NewBossLogic::TYPE_CrossServerBoss,
                               .isOneList = true,
                               .list = "3000",
                               .hasPrivilege = false};
    return kind;
}

void CrossServerBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    listen(NewBossLogic::CrossServer_List_Data, &CrossServerBossPanelData::UpdateServerList);
    listen(NewBossLogic::CrossServer_Boss_Data,
           &CrossServerBossPanelData::UpdateCrossServerBossData);
}

void CrossServerBossPanelData::SendPanelMsg()
{
    Global::mInterClient->LuaMsg("cross_play", 400, "");
    BossPanelData::SendPanelMsg();
}

void CrossServerBossPanelData::UpdateServerList(const Ref<ServerInfoProto::SC_ServerInfos>& news)
{
    ServerList = news->SimpleNodes;
}

void CrossServerBossPanelData::UpdateCrossServerBossData(
    const Ref<ServerInfoProto::SC_BossStateWindow>& news)
{
    constexpr int32_t present = 1;
    const List<Ref<FieldBoss>> bosses;
    for (const auto& info : news->aPanelInfo)
        if (const Ref<bosswindowDB> row = JsonDB::Get_bosswindowDB(info->iBossIndex)) {
            const Ref<FieldBoss> boss = bossOfWindow(*row);
            boss->state = info->iState == present ? FieldBoss::Alive : FieldBoss::Fallen;
            // The message counts seconds from now, the row keeps a point in time: at 1000 with 90
            // seconds to go, it is 1090.
            boss->returnTime = Clock::realTime() + info->iReliveSec;
            bosses.add(boss);
        }
    // Makes the order of the rows independent of the order in the message.
    bosses.sort([](const auto& a, const auto& b) { return a->id < b->id; });
    showBosses(bosses);
}

void CrossServerBossPanelData::enter(const FieldBoss& boss)
{
    if (!crusadeTo(JsonDB::Get_bosswindowDB(boss.id)->_pos, ServerList))
        return;
    UIManager::Close("bqmenu");
    closeWindow();
}
