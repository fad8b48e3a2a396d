#pragma once

#include "bosses/pages/boss_panel.h"

namespace SecretBoss {
struct Msg_S2C_SecretBoss_Notify_SecretBossInfo;
}

// The page of the secret bosses. They ask for a VIP rank, and for a fee from players below a higher
// rank.
class SecretBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;
    void ClickOperateBtn() override;

    Ref<Label> btnOperate_lbl, enterLimitTip_lbl;
    Ref<Node> limitLblTipBg_go;

protected:
    void onCreate() override;
    void FreshPanel() override;
    void enter(const FieldBoss& boss) override;

private:
    void
    UpdateSecretBossData(const Ref<SecretBoss::Msg_S2C_SecretBoss_Notify_SecretBossInfo>& news);
};
