/*
 * Shows the world bosses and the player's fatigue, and leads him to the boss he picks. Its data
 * comes through two events of NewBossLogic: one message brings the bosses together with the
 * fatigue, the other the fatigue alone. Entry is checked here against the map's row and the
 * player's level before the request goes to leaveFor.
 */
#include "bosses/pages/world_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/Bosswindow.h"
#include "messages/WorldBoss.h"
#include "tables/mapinfoDB.h"

using LogicLibrary::NewBossLogic;

const BossPanelData::Kind& WorldBossPanelData::kind() const
{
    static constexpr Kind kind{"WorldBoss", NewBossLogic::TYPE_WorldBoss,
                               GuideIdentify::GuideWorldBoss,
                               GuideIdentify::GuideWorldBossChallengeBtn};
    return kind;
}

void WorldBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    // Blank until a reply comes, since showFatigue leaves the label as it is when
    // BossFatigue::from gets nothing out of the text.
    fatigue_lbl->setText({});
    listen(NewBossLogic::World_Boss_Data, &WorldBossPanelData::UpdateWorldBossData);
    listen(NewBossLogic::World_Boss_Fatigue_Msg, &WorldBossPanelData::UpdateWorldFatigueData);
}

void WorldBossPanelData::UpdateWorldBossData(
    const Ref<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>& news)
{
    showFatigue(news->wearyValue);
    showBosses(fieldBosses(news->WorldBossInfo));
}

void WorldBossPanelData::UpdateWorldFatigueData(
    const Ref<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>& news)
{
    showFatigue(news->nWearyValue);
}

void WorldBossPanelData::showFatigue(const Text& wearyValue)
{
    if (const auto fatigue = BossFatigue::from(wearyValue))
        fatigue_lbl->setText(fatigue->inColour());
}

void WorldBossPanelData::enter(const FieldBoss& boss)
{
    // The map's row is needed first, because the refusal for a low level takes _need_level from
    // it.
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(boss.map);
    if (!map)
        return Global::Alert("W_B_P_D_11598", true);
    if (!admits(boss))
        return Global::Alert("W_B_P_D_11597", true, Global::GetTotalLevelString(map->_need_level));
    // Both refusals have returned by now, so no request is made for a boss the player can't enter.
    const auto request = make<WorldBoss::Msg_C2S_WorldBoss_Notify_EnterScene>();
    request->nWorldBossID = boss.monster;
    leaveFor(boss, request);
}
