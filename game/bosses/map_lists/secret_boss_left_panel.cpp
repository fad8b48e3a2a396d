/*
 * Passes the messages about four kinds of bosses to the common list, after turning their records
 * into `FieldBoss`. The overload is chosen by the message's type, and a full message rebuilds the
 * list while a single one refreshes a row. Strength is read from the full message about world
 * bosses and from a separate event, and the last readable value decides what a tap on it does.
 */
#include "bosses/map_lists/boss_left_panel.h"
#include "bosses/relay/new_boss_logic.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/Bosswindow.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"
#include "net/inter_client.h"

using LogicLibrary::NewBossLogic;

void SecretBossLeftPanelData::onCreate()
{
    BossLeftPanelData::onCreate();
    // Keeps the strength current between full lists, since the messages about single bosses don't
    // update it here.
    listen(NewBossLogic::World_Boss_Fatigue_Msg, &SecretBossLeftPanelData::UpdateWorldFatigueData);
}

// Asks for the bosses again, since the list may have been hidden for long. The server answers this
// request for bosses of all kinds.
void SecretBossLeftPanelData::onEnable()
{
    // Still false before the first list has come, and false again on a map of shared bosses, so
    // neither case sends a request.
    if (isInBossScene)
        Global::SendLuaMsg("SecretBoss", 200, nullptr);
}

// clang-format off
void SecretBossLeftPanelData::FreshPanel(const Ref<WorldBoss::Msg_S2C_WorldBoss_LeadPanleInfo>& news) { showFatigue(news->wearyValue); showBosses(fieldBosses(news->leadPanleInfo)); }
// This and the next two leave the strength label as it was.
void SecretBossLeftPanelData::FreshPanel(const Ref<SecretBoss::Msg_S2C_SecretBoss_LeadPanleInfo>& news) { showBosses(fieldBosses(news->leadPanleInfo)); }
void SecretBossLeftPanelData::FreshPanel(const Ref<PowerBoss::Msg_S2C_PowerBoss_LeadPanleInfo>& news) { showBosses(fieldBosses(news->leadPanleInfo)); }
void SecretBossLeftPanelData::FreshPanel(const Ref<SupremeBoss::s_c_supremeBoss_leadPanleInfo>& news) { showBosses(fieldBosses(news->leadPanleInfo)); }
void SecretBossLeftPanelData::FreshSingleBossInfo(const Ref<WorldBoss::Msg_S2C_WorldBoss_SingleLeadPanleInfo>& news) { showBoss(fieldBosses({news->singleleadPanleInfo})); }
// The braces make a list of the one record, so that the same conversion serves. If the boss has no
// table row, that list comes back empty and no row changes.
void SecretBossLeftPanelData::FreshSingleBossInfo(const Ref<SecretBoss::Msg_S2C_SecretBoss_SingleLeadPanleInfo>& news) { showBoss(fieldBosses({news->singleleadPanleInfo})); }
void SecretBossLeftPanelData::FreshSingleBossInfo(const Ref<PowerBoss::Msg_S2C_PowerBoss_SingleLeadPanleInfo>& news) { showBoss(fieldBosses({news->singleleadPanleInfo})); }
void SecretBossLeftPanelData::FreshSingleBossInfo(const Ref<SupremeBoss::s_c_supremeBoss_singleLeadPanleInfo>& news) { showBoss(fieldBosses({news->singleleadPanleInfo})); }
// clang-format on

void SecretBossLeftPanelData::UpdateWorldFatigueData(
    const Ref<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>& news)
{
    showFatigue(news->nWearyValue);
}

void SecretBossLeftPanelData::showFatigue(const Text& wearyValue)
{
    // The parts are split at '/' here, not at ';' as in the mirages. An unreadable text changes
    // neither the label nor `isMaxFatigue`.
    const auto fatigue = BossFatigue::from(wearyValue);
    if (!fatigue)
        return;
    // "5/5" is full and a tap only brings a message; at "3/5" it offers the item.
    isMaxFatigue = fatigue->left >= fatigue->most;
    fatigue_lbl->node()->setActive(true);
    fatigue_lbl->setText(fatigue->inColour());
}

void SecretBossLeftPanelData::ClickFatigue()
{
    if (isMaxFatigue)
        Global::Alert("TIP_MOUNTBOSSLEFTPANEL_MAXFATIGUE", true);
    else
        offerItem(NewBossLogic::BOSS_CHALLGE_ITEMID);
}
