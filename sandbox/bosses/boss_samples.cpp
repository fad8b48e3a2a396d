#include "sandbox/bosses/boss_samples.h"

#include "bosses/map_lists/boss_left_panel.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/WorldBoss.h"
#include "sandbox/samples/windows.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

namespace {

// Every second one has fallen.
template<class Record>
void describe(const List<Ref<Record>>& news, const auto& table, int32_t Record::* id)
{
    for (const auto& row : table) {
        const auto record = make<Record>();
        (*record).*id = row.key;
        record->nIsRefresh = row.key % 2 == 0;
        record->nReliveTime = record->nIsRefresh * (60 + 1200 * row.key);
        news.add(record);
    }
}

void enterAsVeteran()
{
    WindowSamples::enterAs(300);
    Sample::learnItems();
}

void tellOfWorldBosses()
{
    const auto news = make<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>();
    describe(news->WorldBossInfo, JsonDB::WorldBossDBDict,
             &WorldBoss::sWorldBossInfo::nWorldBossID);
    news->wearyValue = Text("3/5");
    MsgDispatch::SendMsg(NewBossLogic::World_Boss_Data, news, true);
}

}

void BossSamples::thisserverbosspanel()
{
    enterAsVeteran();
    openPanel("thisserverbosspanel");
    tellOfWorldBosses();
}

void BossSamples::worldbosspanel()
{
    enterAsVeteran();
    openPanel("worldbosspanel");
    tellOfWorldBosses();
}

void BossSamples::secretbosspanel()
{
    enterAsVeteran();
    openPanel("secretbosspanel");
    const auto news = make<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>();
    describe(news->secretBossInfo, JsonDB::SecretBossDBDict,
             &SecretBoss::sSecretBossInfo::nSecretBossID);
    MsgDispatch::SendMsg(NewBossLogic::Secret_Boss_Data, news, true);
}

void BossSamples::powerbosspanel()
{
    enterAsVeteran();
    openPanel("powerbosspanel");
    const auto news = make<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>();
    describe(news->PowerBossInfo, JsonDB::powerbossDBDict,
             &PowerBoss::sPowerBossInfo::nPowerBossID);
    MsgDispatch::SendMsg(NewBossLogic::Power_Boss_Data, news, true);
}

void BossSamples::secretbossleftpanel()
{
    enterAsVeteran();
    const auto news = make<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>();
    describe(news->leadPanleInfo, JsonDB::WorldBossDBDict,
             &WorldBoss::sWorldBossInfo::nWorldBossID);
    news->wearyValue = Text("3/5");
    open<SecretBossLeftPanelData>("secretbossleftpanel")->FreshPanel(news);
}
