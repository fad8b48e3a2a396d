/*
 * Shows the bosses of a mirage and what the player has left to fight them, both taken from the
 * same messages. The map's id decides whether that is energy, which is bought, or strength, which
 * an item restores. `showFatigue` must have read a message before a tap can tell that the strength
 * is full.
 */
#include "bosses/map_lists/mount_boss_left_panel.h"

#include "bosses/god_power_energy.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/MountBoss.h"
#include "tables/MountBossDB.h"
#include "world/map/current_map.h"

static bool isOfGodPowers()
{
    return world::mapId().find("shenliboss") != Text::npos;
}

// Returns the item that gives strength back in this mirage.
static int32_t remedyHere()
{
    // The first row of this map decides; a map without a row gets the usual item.
    for (const auto& row : JsonDB::MountBossDBDict)
        if (row.value->_map_id == world::mapId())
            return row.value->_fatigue_itemid;
    return LogicLibrary::NewBossLogic::MOUNTBOSS_CHALLGE_ITEMID;
}

void MountBossLeftPanelData::onCreate()
{
    constexpr float heightWithEnergy = 58;
    BossLeftPanelData::onCreate();
    if (isOfGodPowers())
        itemsParent_grid->cellHeight = heightWithEnergy;
}

void MountBossLeftPanelData::FreshPanel(const Ref<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>& news)
{
    showFatigue(news->strWeary);
    // `Without` keeps the ordinary monsters out of this list.
    showBosses(fieldBosses(news->leadPanleInfo), Without);
}

void MountBossLeftPanelData::FreshSingleBossInfo(
    const Ref<MountBoss::Msg_S2C_MountBoss_SingleLeadPanleInfo>& news)
{
    showFatigue(news->strWeary);
    showBoss(fieldBosses({news->singleleadPanleInfo}));
}

void MountBossLeftPanelData::showFatigue(const Text& strWeary)
{
    const auto fatigue = BossFatigue::from(strWeary, ';');
    // "5;5" is full, "3;5" is not, and neither is "0;0", because at least 1 must be left. An
    // unreadable text counts as not full, while the label keeps its last words.
    isMaxFatigue = fatigue && fatigue->left >= 1 && fatigue->left >= fatigue->most;
    if (!fatigue)
        return;
    const char* ofGodPowers = fatigue->left < 1 ? "M_B_L_P_D_2" : "M_B_L_P_D_1";
    const char* ofOthers = fatigue->left < 1 ? "TIP_MOUNTBOSSLEFTPANEL_FATIGUEZERO"
                                             : "TIP_MOUNTBOSSLEFTPANEL_FATIGUEDEFAULT";
    fatigue_lbl->setText(
        Global::GetTip(isOfGodPowers() ? ofGodPowers : ofOthers, fatigue->left, fatigue->most));
}

void MountBossLeftPanelData::ClickFatigue()
{
    // Comes first because full strength has no bearing on energy: there the limit is the number of
    // purchases left.
    if (isOfGodPowers())
        offerGodPowerEnergy();
    else if (isMaxFatigue)
        Global::Alert("TIP_MOUNTBOSSLEFTPANEL_MAXFATIGUE", true);
    else
        offerItem(remedyHere());
}
