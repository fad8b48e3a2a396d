#pragma once

#include "bosses/pages/boss_panel.h"

namespace SupremeBoss {
struct s_c_supremeBoss_bossInfo;
}

// Supreme bosses ask for a VIP tier and for a title, beside the level of their map.
class SupremeBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;
    void ClickOperateBtn() override;

    Ref<Label> condition_lbl;

protected:
    void onCreate() override;
    void FreshPanel() override;
    void enter(const FieldBoss& boss) override;

private:
    void UpdateSupremeBossData(const Ref<SupremeBoss::s_c_supremeBoss_bossInfo>& news);
    void SetCondition();

    List<int32_t> myTitleList;
};
