#pragma once

#include "bosses/map_lists/boss_left_panel.h"

namespace MountBoss {
struct Msg_S2C_MountBoss_LeadPanleInfo;
struct Msg_S2C_MountBoss_SingleLeadPanleInfo;
}

// The list in a mirage: its bosses, and how much strength or energy the player has left for them.
// The ordinary monsters have a tab of their own there.
class MountBossLeftPanelData : public BossLeftPanelData {
public:
    void FreshPanel(const Ref<MountBoss::Msg_S2C_MountBoss_LeadPanleInfo>& news);
    void FreshSingleBossInfo(const Ref<MountBoss::Msg_S2C_MountBoss_SingleLeadPanleInfo>& news);
    void ClickFatigue();

    Ref<Label> fatigue_lbl;

protected:
    void onCreate() override;

private:
    void showFatigue(const Text& strWeary);

    bool isMaxFatigue = false;
};
