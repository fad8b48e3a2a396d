#pragma once

#include "bosses/pages/boss_panel.h"

namespace MountBoss {
struct Msg_S2C_MountBoss_Notify_MountBossInfo;
}

// The bosses of one mirage. Most tire the player; those of the god powers ask for such power, and
// for energy, which he can buy.
class MountBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;
    void SendPanelMsg(int32_t type,
                      int32_t openLayer);  // a mirage from 1 on; layers as in SetLayer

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
