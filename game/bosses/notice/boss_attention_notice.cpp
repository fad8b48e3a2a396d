/*
 * Announces a boss's return with a notice that slides in, and takes the hero to him if the player
 * agrees. `SetInfo` stores the message, requests data for some kinds and shows the notice;
 * `GotoClick` then picks the way by the kind of boss. `mInfo` is set exactly while a notice stands
 * open. `chosen` outlives the notice: the list beside the boss's map reads it after the hero has
 * arrived and leads him on.
 */
#include "bosses/notice/boss_attention_notice.h"

#include "boot/login/login_controller.h"
#include "bosses/pages/cross_server_boss_panel.h"
#include "bosses/relay/new_boss_logic.h"
#include "bosses/secret_boss_entry.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "messages/BossAttention.h"
#include "messages/ServerInfoProto.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/WorldBossDB.h"
#include "tables/bosswindowDB.h"
#include "tables/mapinfoDB.h"
#include "tables/mondefDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::NewBossLogic;

static constexpr Vec3 outside{110, 405, 0}, inSight{-279, 405, 0};

void BossAttertionNoticeTipData::onCreate()
{
    // The side list reaches `chosen` through this pointer.
    Instance = this;
    listen(NewBossLogic::Boss_Refresh_Notice, &BossAttertionNoticeTipData::SetInfo);
    listen(NewBossLogic::CrossServer_List_Data, &BossAttertionNoticeTipData::UpdateServers);
    listen(LocalMsgType::ResetGameData, &BossAttertionNoticeTipData::endSession);
    mObj_go->setActive(false);
}

void BossAttertionNoticeTipData::SetInfo(
    const Ref<BossAttention::Msg_S_C_Boss_Refresh_Notice>& notice)
{
    // A new notice replaces the one before it, and a boss chosen earlier is given up.
    mInfo = notice;
    chosen = 0;
    // World bosses and shared bosses need a request now, so that the data can arrive before the
    // player taps.
    if (notice->nType == NewBossLogic::TYPE_WorldBoss)
        Global::mInterClient->LuaMsg("bosswindow", 100, "1000");
    else if (notice->nType == NewBossLogic::TYPE_CrossServerBoss)
        Global::mInterClient->LuaMsg("cross_play", 400, "");
    else
        LuaCall();
    FreshUI();
}

void BossAttertionNoticeTipData::UpdateServers(const Ref<ServerInfoProto::SC_ServerInfos>& servers)
{
    // Servers are kept only for an open notice; a list that comes without one empties the old
    // list.
    ServerList =
        mInfo ? servers->SimpleNodes : List<Ref<ServerInfoProto::SC_ServerInfoNodeSimple>>();
}

void BossAttertionNoticeTipData::FreshUI()
{
    constexpr float slide = 0.2f;
    const auto relay = ModelManager::Get<NewBossLogic>();
    const Ref<mondefDB> monster = JsonDB::Get_mondefDB(mInfo->nBossID);
    title_lbl->setText(
        Global::GetTip("TIP_BOSSFRESH_NOTICE_TITLE", relay->GetBossTypeName(mInfo->nType)));
    bossInfo_lbl->setText(monster ? monster->_name : "");
    bosslv_lbl->setText(monster ? Global::GetTotalLevelString(monster->_lvl, true) : "");
    // A monster without a table row leaves name and level blank and passes -1 as his portrait.
    bossIcon_spr->setSpriteName(
        relay->GetBossHeadIconSpriteName(monster ? monster->_head_icon : -1, mInfo->nType));
    // The former notice may still be shrinking. Its tween has to stop and the scale has to return
    // to 1, or the new notice would slide in shrunken.
    Tweens::kill(mObj_go);
    mObj_go->setActive(true);
    mObj_go->setLocalScale({1, 1, 1});
    mObj_go->setLocalPosition(outside);
    Tweens::moveLocal(mObj_go, inSight, slide);
}

void BossAttertionNoticeTipData::HideObj()
{
    constexpr float shrink = 0.1f;
    // Cleared at once, not after the shrinking, so a second tap on the vanishing notice leads
    // nowhere.
    mInfo = nullptr;
    Tweens::kill(mObj_go);
    Tweens::scale(mObj_go, {}, shrink)->onComplete({this, [this] { mObj_go->setActive(false); }});
}

// Hides the notice and forgets the chosen boss, unless the hero comes back after a lost connection
// or on another server.
void BossAttertionNoticeTipData::endSession()
{
    // A hero who goes on may still be on his way to the chosen boss, so both the choice and the
    // notice stay.
    if (LoginController::doesHeroGoOn())
        return;
    chosen = 0;
    HideObj();
}

void BossAttertionNoticeTipData::CloseClick()
{
    HideObj();
}

void BossAttertionNoticeTipData::GotoClick()
{
    // Must precede `HideObj`, which clears `mInfo`. The notice closes even if the hero can't go.
    if (mInfo)
        goTo(mInfo->nType, mInfo->nBossID);
    HideObj();
}

// The tables are keyed by their own ids, so a boss is sought by the column that holds his monster.
// The first match wins, and null means that there is none.
template<class Row>
static Ref<Row> rowOf(const Map<int32_t, Ref<Row>>& table, int32_t Row::* column, int32_t monster)
{
    for (const auto& row : table)
        if ((*row.value).*column == monster)
            return row.value;
    return nullptr;
}

void BossAttertionNoticeTipData::goTo(int32_t kind, int32_t monster)
{
    if (kind == NewBossLogic::TYPE_WorldBoss) {
        walkToWorldBoss(monster);
    } else if (kind == NewBossLogic::TYPE_CrossServerBoss) {
        // Uses the servers that have arrived by now; the list may still be empty if the player
        // taps quickly.
        if (const auto row = rowOf(JsonDB::bosswindowDBDict, &bosswindowDB::_mondefId, monster))
            crusadeTo(row->_pos, ServerList);
    } else if (kind == NewBossLogic::TYPE_SecretBoss) {
        if (const auto row = rowOf(JsonDB::SecretBossDBDict, &SecretBossDB::_bossname, monster))
            enterSecretBoss(*row);
    } else if (kind == NewBossLogic::TYPE_MountBoss) {
        const auto relay = ModelManager::Get<NewBossLogic>();
        if (const auto row = rowOf(JsonDB::MountBossDBDict, &MountBossDB::_boss_id, monster)) {
            relay->bossId = row->_id;  // a page may have set this to its own boss
            relay->Send_MountBoss_Notify_EnterScene(row->_id);
        }
    } else
        LuaGotoFunc();
}

// Sends the hero to a world boss, or tells the player why he can't go there.
void BossAttertionNoticeTipData::walkToWorldBoss(int32_t monster)
{
    const auto boss = rowOf(JsonDB::WorldBossDBDict, &WorldBossDB::_boss_id, monster);
    const Ref<mapinfoDB> map = boss ? JsonDB::Get_mapinfoDB(boss->_mapid) : nullptr;
    const bool isElsewhere = Global::IsInCrossServer();
    // The needed level itself is enough: for a map from level 50 on, 49 is refused and 50 passes.
    const bool isTooHigh = map && world::self()->mLevel < map->_need_level;
    if (isElsewhere)
        Global::Alert("TIP_WORLDBOSS_CANNOTCRUSADE", true);
    else if (isTooHigh)
        Global::Alert("W_B_P_D_11597", true, Global::GetTotalLevelString(map->_need_level));
    // The test of `map` comes first because `boss` may be null, and a map is found only with a
    // boss. A position with fewer than three parts ends the attempt without a message.
    if (!map || isElsewhere || isTooHigh || TableText::entries(boss->_pos, '_').size() < 3)
        return;
    // Only for another map, where the new list will pick the choice up. On this map the link below
    // is enough, and a remembered boss would pull the hero back when the list is next filled.
    if (boss->_mapid != world::mapId())
        chosen = monster;
    Game::runLink(fmt::format("event:local_goto_{}_{}", boss->_pos, boss->_name));
}

void BossAttertionNoticeTipData::LuaCall() {}

void BossAttertionNoticeTipData::LuaGotoFunc() {}
