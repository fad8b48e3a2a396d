/*
 * Lists the power bosses and opens them by the player's fight power. The comparison in admits
 * decides the colour of the requirement and the entry alike. Because fight power can change while
 * the page is open, a change of attributes refreshes the open layers without a new boss list.
 */
#include "bosses/pages/power_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/PowerBoss.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/powerbossDB.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

const BossPanelData::Kind& PowerBossPanelData::kind() const
{
    static constexpr Kind kind{"PowerBoss", NewBossLogic::TYPE_PowerBoss};
    return kind;
}

void PowerBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    listen(NewBossLogic::Power_Boss_Data, &PowerBossPanelData::UpdatePowerBossData);
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &PowerBossPanelData::attributesChanged);
}

void PowerBossPanelData::UpdatePowerBossData(
    const Ref<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>& news)
{
    showBosses(fieldBosses(news->PowerBossInfo));
}

// Many changes, such as those by a buff, leave the fight power as it is.
void PowerBossPanelData::attributesChanged(const ValueMap& change)
{
    // Equal values mean that no layer can have opened or closed through fight power.
    if (change.get("oldAllce") != change.get("newAllce"))
        showOpenLayers();
}

bool PowerBossPanelData::admits(const FieldBoss& boss) const
{
    // Reaching the limit exactly is enough: 5000 against 5000 admits.
    return world::self()->mAllce >= JsonDB::Get_powerbossDB(boss.id)->_power_limit;
}

Text PowerBossPanelData::requirement(const FieldBoss& boss) const
{
    return Global::GetTip(
        "W_B_P_D_11600", admits(boss) ? "[43BA27FF]" : "[FF0909]",
        StringHelper::GetShortNum(JsonDB::Get_powerbossDB(boss.id)->_power_limit));
}

void PowerBossPanelData::enter(const FieldBoss& boss)
{
    if (!admits(boss))
        return Global::Alert("P_B_P_D_1", true);
    const auto request = make<PowerBoss::Msg_C2S_PowerBoss_Notify_EnterScene>();
    // The table is looked up by boss.id, but the server is told the monster. Don't swap the two.
    request->nPowerBossID = boss.monster;
    leaveFor(boss, request);
}
