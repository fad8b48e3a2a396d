/*
 * Declares a boss page that replaces the base's test for admission and its wording together.
 */
#pragma once

#include "bosses/pages/boss_panel.h"

namespace PowerBoss {
struct Msg_S2C_PowerBoss_Notify_PowerBossInfo;
}

// Power bosses ask for fight power, not for a level.
class PowerBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;

protected:
    void onCreate() override;
    // Change this together with requirement(), which colours its text by the result, and enter(),
    // which refuses by it.
    bool admits(const FieldBoss& boss) const override;
    Text requirement(const FieldBoss& boss) const override;
    void enter(const FieldBoss& boss) override;

private:
    void UpdatePowerBossData(const Ref<PowerBoss::Msg_S2C_PowerBoss_Notify_PowerBossInfo>& news);
    void attributesChanged(const ValueMap& change);
};
