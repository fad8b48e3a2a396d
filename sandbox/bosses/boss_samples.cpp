/*
 * Shows the boss windows with messages built from the local tables instead of received from a
 * server. Each sample first enters as a veteran. The four main panels are then opened and get
 * their news through MsgDispatch, under the id that NewBossLogic has for their kind. The two left
 * panels are handed their message directly through FreshPanel. All of them fill their lists with
 * describe, which turns table rows into boss records.
 */
#include "sandbox/bosses/boss_samples.h"

#include "bosses/map_lists/mount_boss_left_panel.h"
#include "bosses/pages/mount_boss_panel.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "messages/GodPowerEquip.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/WorldBoss.h"
#include "sandbox/samples/windows.h"
#include "tables/MountBossDB.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

namespace {

// Adds a record for each row of the table. Every second boss has fallen.
template<class Record>
void describe(const List<Ref<Record>>& news, const auto& table, int32_t Record::* id)
{
    for (const auto& row : table) {
        // The id field has another name in each message's record, so the caller passes a pointer
        // to that member.
        const auto record = make<Record>();
        (*record).*id = row.key;
        record->nIsRefresh = row.key % 2 == 0;
        // The flag serves as a factor of 0 or 1: key 3 gets 0 seconds, and key 4 gets 60 + 1200 *
        // 4 = 4860, so the countdowns differ from row to row.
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

// Describes the whole table first and then removes the bosses of other types, since describe has
// no filter.
static void tellOfMirage(int32_t type)
{
    const auto news = make<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>();
    describe(news->MountBossInfoList, JsonDB::MountBossDBDict,
             &MountBoss::sMountBossInfo::nMountBossID);
    news->MountBossInfoList.removeIf([type](const auto& boss) {
        return JsonDB::MountBossDBDict.at(boss->nMountBossID)->_type != type;
    });
    news->type = type;
    news->strWeary = Text("3;5");
    MsgDispatch::SendMsg(NewBossLogic::Mount_Boss_Data, news, true);
}

void BossSamples::mountbosspanel()
{
    constexpr int32_t godPowers = 8;
    enterAsVeteran();
    const auto state = make<GodPowerEquip::S_C_EnterGameSendData>();
    state->nGodPowerValue = 500;
    state->nEnergy = 60;
    state->nPartInAwardsCnt = 3;
    // The logic gets its values before the window opens, so that a page which reads them while
    // opening finds them.
    ModelManager::Get<LogicLibrary::GodPowerEquipPanelLogic>()->UpdateEnterGameSendData(state);
    // The same type goes to the panel and to tellOfMirage, so the listed bosses belong to the page
    // that is shown.
    open<MountBossPanelData>("mountbosspanel")->SendPanelMsg(godPowers, 0);
    tellOfMirage(godPowers);
}

void BossSamples::mountbossleftpanel()
{
    enterAsVeteran();
    const auto news = make<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>();
    describe(news->leadPanleInfo, JsonDB::MountBossDBDict,
             &MountBoss::sMountBossInfo::nMountBossID);
    news->strWeary = Text("3;5");
    open<MountBossLeftPanelData>("mountbossleftpanel")->FreshPanel(news);
}

void BossSamples::secretbossleftpanel()
{
    enterAsVeteran();
    // This panel takes the message of the world bosses, so the records come from their table and
    // not from that of the secret bosses.
    const auto news = make<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>();
    describe(news->leadPanleInfo, JsonDB::WorldBossDBDict,
             &WorldBoss::sWorldBossInfo::nWorldBossID);
    news->wearyValue = Text("3/5");
    open<SecretBossLeftPanelData>("secretbossleftpanel")->FreshPanel(news);
}
