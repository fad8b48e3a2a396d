#pragma once

#include "bosses/pages/boss_panel.h"

namespace Bosswindow {
struct Msg_S2C_WorldBoss_PanelListInfo;
}
namespace WorldBoss {
struct Msg_S2C_WorldBoss_Notify_WorldBossInfo;
}

// World bosses are open to all who have the level; fighting them tires the player.
class WorldBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;

    Ref<Label> fatigue_lbl;

protected:
    void onCreate() override;
    void enter(const FieldBoss& boss) override;

private:
    void UpdateWorldBossData(const Ref<WorldBoss::Msg_S2C_WorldBoss_Notify_WorldBossInfo>& news);
    void UpdateWorldFatigueData(const Ref<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>& news);
    void showFatigue(const Text& wearyValue);
};
