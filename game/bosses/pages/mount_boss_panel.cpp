/*
 * Shows the bosses of one mirage at a time and sends the player to the one he picks. SendPanelMsg
 * fixes the mirage in curType, and from then on this value decides which news is accepted, which
 * widgets are visible and whether god power counts. The god power figures belong to another model,
 * whose events refresh the labels between two boss lists. One test, hasGodPowerFor, serves the
 * open layers, the colour of the requirement and the entry, so the three agree.
 */
#include "bosses/pages/mount_boss_panel.h"

#include "bosses/god_power_energy.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "messages/GodPowerEquip.h"
#include "messages/MountBoss.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodPowerEquipPublicDB.h"
#include "tables/MountBossDB.h"
#include "ui/color_format_helper.h"

using LogicLibrary::NewBossLogic;

namespace {

constexpr int32_t godPowers = 8;  // the mirage whose bosses ask for god power

// May be null, so the callers test it before they read from it.
Ref<GodPowerEquip::S_C_EnterGameSendData> godPower()
{
    return ModelManager::Get<LogicLibrary::GodPowerEquipPanelLogic>()->godPowerEquipData;
}

// Needs a boss with a row in MountBossDB, as the row is used untested.
int32_t godPowerFor(const FieldBoss& boss)
{
    return JsonDB::Get_MountBossDB(boss.id)->_needGodPowerValue;
}

}

const BossPanelData::Kind& MountBossPanelData::kind() const
{
    static constexpr Kind kind{.system = "MountBoss",
                               .followType = NewBossLogic::TYPE_MountBoss,
                               .beginsWithTheHighest = true,
                               .dropsTellPhases = true};
    return kind;
}

void MountBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    listen(NewBossLogic::Mount_Boss_Data, &MountBossPanelData::UpdateMountBossData);
    listen("GodPowerEquipPanelLogic_UpdateEnergyData", &MountBossPanelData::UpdateEnergy);
    listen("GodPowerEquipPanelLogic_UpdateAwardsCountData", &MountBossPanelData::UpdateAwardCount);
    // Hidden until the first accepted news shows which mirage this is.
    godPowerBossUI_go->setActive(false);
}

void MountBossPanelData::SendPanelMsg(int32_t type, int32_t openLayer)
{
    // Set before the request goes out, because UpdateMountBossData compares the answer with it.
    curType = type;
    SetLayer(openLayer);
    const auto request = make<MountBoss::Msg_C2S_Get_Base_Info>();
    request->type = type;
    askForList([this, request] { Global::SendLuaMsg(kind().system, 100, request); });
}

void MountBossPanelData::UpdateMountBossData(
    const Ref<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>& news)
{
    // Drops news of another mirage, such as a late answer after the player has switched.
    if (news->type != curType)
        return;
    // God power and strength exclude each other: one of the two displays is on, the other off.
    godPowerBossUI_go->setActive(curType == godPowers);
    fatigue_lbl->node()->setActive(curType != godPowers);
    // strWeary separates its numbers by a semicolon, so "50;100" is shown as "50/100".
    fatigue_lbl->setText("[FF862D]" + Global::GetTip("M_B_P_D_11594") + "[-]" +
                         replaceAll(news->strWeary, ";", "/"));
    UpdateEnergy();
    UpdateAwardCount();
    showBosses(fieldBosses(news->MountBossInfoList));
}

void MountBossPanelData::UpdateEnergy()
{
    constexpr int32_t onlyRow = 1;
    const auto state = godPower();
    // The label keeps its text while either the player's state or the table row is missing.
    if (const auto rules = JsonDB::GodPowerEquipPublicDBDict.get(onlyRow); state && rules)
        energyNum_lbl->setText(
            Global::GetTip("P&M_B_P&3", ColorFormatHelper::GetEnoughColorHex(state->nEnergy > 0),
                           state->nEnergy, rules->_energyMax));
}

void MountBossPanelData::UpdateAwardCount()
{
    if (const auto state = godPower())
        getAwardTimes_lbl->setText(Global::GetTip(
            "P&M_B_P&2", ColorFormatHelper::GetEnoughColorHex(state->nPartInAwardsCnt > 0),
            state->nPartInAwardsCnt));
}

void MountBossPanelData::FreshPanel()
{
    // The base goes first. The times are then read for the boss that chosen() returns.
    BossPanelData::FreshPanel();
    SetDoubleTimesTips();
}

// Shows the times of doubled drops, which the table has as "12:00;13:00|20:00;21:00".
void MountBossPanelData::SetDoubleTimesTips()
{
    const List<Text> times;
    for (const Text& range :
         TableText::entries(JsonDB::Get_MountBossDB(chosen()->id)->_double_times))
        if (const List<Text> ends = TableText::entries(range, ';'); ends.size() == 2)
            times.add(ends[0] + "~" + ends[1]);
    // The tip has room for exactly two ranges. With one or three the label is hidden rather than
    // half filled.
    doubleTimeTip_lbl->node()->setActive(times.size() == 2);
    if (times.size() == 2)
        doubleTimeTip_lbl->setText(
            Global::GetTip("TIP_BOSSWINDOW_MOUNTBOSSDOUBLETIME", times[0], times[1]));
}

bool MountBossPanelData::hasGodPowerFor(const FieldBoss& boss) const
{
    const auto state = godPower();
    // Outside the god power mirage this is true without a look at the table. Inside it, missing
    // state counts as 0: a boss who needs 100 is refused, one who needs 0 is not.
    return curType != godPowers || (state ? state->nGodPowerValue : 0) >= godPowerFor(boss);
}

bool MountBossPanelData::admits(const FieldBoss& boss) const
{
    return BossPanelData::admits(boss) && hasGodPowerFor(boss);
}

Text MountBossPanelData::requirement(const FieldBoss& boss) const
{
    if (curType != godPowers)
        return BossPanelData::requirement(boss);
    return Global::GetTip("P&G_P_E_U_P_P&12",
                          ColorFormatHelper::GetEnoughColorHex(hasGodPowerFor(boss)) +
                              std::to_string(godPowerFor(boss)));
}

void MountBossPanelData::enter(const FieldBoss& boss)
{
    // The page stays open after this refusal, and the alert names the power needed.
    if (!hasGodPowerFor(boss))
        return Global::Alert("G_P_S_P_1", true, godPowerFor(boss));
    mLogic->bossId = boss.id;  // another page may have set this to its own boss
    mLogic->Send_MountBoss_Notify_EnterScene(boss.id);
    closeWindow();
}

void MountBossPanelData::AddEnergyClick()
{
    offerGodPowerEnergy();
}

void MountBossPanelData::GodPowerShopClick()
{
    constexpr int32_t shop = 2215, roomForModel = 2000;
    SystemOpenUtil::OpenPanel(shop, {}, false, {}, roomForModel);
}
