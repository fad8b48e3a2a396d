/*
 * Shows the boss panels with invented replies. Four of the functions open their panel, build a
 * message with one entry for each matching row of a config table, and dispatch it under the id
 * that belongs to that panel. The bosses therefore come from the tables, while their states,
 * counts and times are made up here, partly from the row number so that entries differ. The panel
 * for a revival needs no message, only a monster.
 */
#include "sandbox/bosses/rare_boss_samples.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "messages/Bosswindow.h"
#include "messages/ServerInfoProto.h"
#include "messages/SupremeBoss.h"
#include "sandbox/samples/windows.h"
#include "tables/bosswindowDB.h"
#include "tables/supreme_bossDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::NewBossLogic;

static void openPage(const Text& name)
{
    WindowSamples::enterAs(300);
    Sample::learnItems();
    Sample::openPanel(name);
}

// Several kinds of bosses share this table and are told apart by their key. The callers ask for
// the 5000s for the VIP page, the 7000s for the personal page and the 3000s for the cross-server
// page.
static List<Ref<bosswindowDB>> windowBosses(int32_t first, int32_t last)
{
    const List<Ref<bosswindowDB>> bosses;
    for (const auto& row : JsonDB::bosswindowDBDict)
        if (isWithin(row.key, first, last))
            bosses.add(row.value);
    return bosses;
}

void RareBossSamples::supremebosspanel()
{
    openPage("supremebosspanel");
    const auto all = make<SupremeBoss::s_c_supremeBoss_bossInfo>();
    for (const auto& row : JsonDB::supreme_bossDBDict) {
        all->bossInfo.add(make<SupremeBoss::SupremeBossInfo>());
        all->bossInfo.back()->key = row.key;
        // Even rows are refreshed and odd ones are not, so a table with both shows both states.
        all->bossInfo.back()->isRefresh = row.key % 2 == 0;
        all->bossInfo.back()->reliveTime = 1234;
    }
    all->titleList.add(1001);
    MsgDispatch::SendMsg(NewBossLogic::Supreme_Boss_Data, all, true);
}

void RareBossSamples::vipbosspanel()
{
    openPage("vipbosspanel");
    const auto all = make<Bosswindow::S_C_VipBoss_List>();
    for (const auto& row : windowBosses(5000, 5999)) {
        all->list.add(make<Bosswindow::VipBossInfo>());
        all->list.back()->nBossID = row->_id;
        all->list.back()->bNeedCost = true;
        all->list.back()->nRedPoint = 1;
    }
    MsgDispatch::SendMsg(NewBossLogic::VIP_Boss_Data, all, true);
}

void RareBossSamples::personalbosspanel()
{
    openPage("personalbosspanel");
    const auto all = make<Bosswindow::S_C_Private_Boss_List>();
    for (const auto& row : windowBosses(7000, 7999)) {
        all->list.add(make<Bosswindow::BossCopyInfo>());
        // This list identifies a boss by his monster, whereas the VIP and cross-server lists use
        // the row of the table.
        all->list.back()->nBossID = row->_mondefId;
        all->list.back()->nEnterCountSum = 3;
        // The remainder keeps the count below the sum of 3: row 7001 gets 2, and row 7002 gets 0.
        all->list.back()->nEnterCount = row->_id % 3;
    }
    MsgDispatch::SendMsg(NewBossLogic::Personal_Boss_Data, all, true);
}

void RareBossSamples::crossserverbosspanel()
{
    openPage("crossserverbosspanel");
    const auto all = make<ServerInfoProto::SC_BossStateWindow>();
    for (const auto& row : windowBosses(3000, 3999)) {
        all->aPanelInfo.add(make<ServerInfoProto::SC_PanelBossInfo>());
        all->aPanelInfo.back()->iBossIndex = row->_id;
        // Gives 1 for even rows and 2 for odd ones, the values that SharedBossServer sends for a
        // boss who is present or fallen.
        all->aPanelInfo.back()->iState = 1 + row->_id % 2;
        all->aPanelInfo.back()->iReliveSec = 754;
    }
    MsgDispatch::SendMsg(NewBossLogic::CrossServer_Boss_Data, all, true);
}

void RareBossSamples::resurgencebosspanel()
{
    constexpr int32_t general = 2551;
    WindowSamples::enterAs(300);
    learnItems();
    // The monster is handed over as an argument of the opening, which the local openPage has no
    // room for, so its preparations are repeated here.
    UIManager::Open("resurgencebosspanel", general);
}
