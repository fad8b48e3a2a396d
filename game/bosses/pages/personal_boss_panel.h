#pragma once

#include "bosses/pages/boss_panel.h"

namespace Bosswindow {
struct BossCopyInfo;
struct S_C_Private_Boss_List;
}
class PubSweepPanelData;

// The page of the bosses whom the player fights alone. Each can be fought a few times a day, or all
// are swept at once.
class PersonalBossPanelData : public BossPanelData {
public:
    const Kind& kind() const override;
    void ClickOneKey();

    Ref<Node> sweepPanelTrans_tf;
    Ref<PubSweepPanelData> pubSweepPanel_pref;

protected:
    void onCreate() override;
    void enter(const FieldBoss& boss) override;
    Ref<FieldBoss> usualBoss(const List<Ref<FieldBoss>>& ofLayer) const override;

private:
    void UpdatePersonalBossData(const Ref<Bosswindow::S_C_Private_Boss_List>& news);
    const Bosswindow::BossCopyInfo& copyOf(const FieldBoss& boss) const;
    bool canFight(const FieldBoss& boss) const;
    int64_t entriesInTotal() const;  // of all bosses whom he may fight
    void ShowSweepPanel();

    Ref<Bosswindow::S_C_Private_Boss_List> told;
    Ref<PubSweepPanelData> mSweepPanel;
    DeedSlot entering;
};
