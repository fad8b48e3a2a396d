#pragma once

#include "bosses/pages/boss_panel.h"

namespace MountBoss {
struct Msg_S2C_MountBoss_Notify_MountBossInfo;
}

// The page of the bosses of one mirage. Most of them cost the player strength. Those of the last
// mirage (神力幻境) ask for god power, and for energy, which he can buy.
class MountBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;
    // `type` is the mirage, from 1 on. `openLayer` is a layer, from 0 on; with -1 the page chooses.
    void SendPanelMsg(int32_t type, int32_t openLayer);

    void AddEnergyClick();
    void GodPowerShopClick();

    Ref<Label> fatigue_lbl, doubleTimeTip_lbl, energyNum_lbl, getAwardTimes_lbl;
    Ref<Node> godPowerBossUI_go;

protected:
    void onCreate() override;
    bool admits(const FieldBoss& boss) const override;
    Text requirement(const FieldBoss& boss) const override;
    void FreshPanel() override;
    void enter(const FieldBoss& boss) override;

private:
    void UpdateMountBossData(const Ref<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>& news);
    void UpdateEnergy();
    void UpdateAwardCount();
    void SetDoubleTimesTips();
    bool hasGodPowerFor(const FieldBoss& boss) const;

    int32_t curType = 0;
};
