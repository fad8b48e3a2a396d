#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

class GuildBossStand;
namespace FuBenDisplayInfo {
struct RankInfos;
struct otherReward;
}
namespace GuildHunt {
struct Guildboss;
}

// The page of the guild's boss in the match window.
class GuildBossPanelData : public CustomBehavior {
public:
    void HelpClick();
    void ShopClick();
    void GotoBoss();

    Ref<Label> activityTime_lbl, killNum_lbl;
    Ref<GuildBossStand> boss;

protected:
    void onCreate() override;

private:
    void UpdateBossData(const Ref<GuildHunt::Guildboss>& state);
};

// The page of the side panel while the hero is on the boss's map.
class GuildBossLeftPanelData : public Component {
public:
    void InitMain(const Ref<FuBenDisplayInfo::RankInfos>& progress);
    void RankShopClick();

    Ref<Label> hurtNum_lbl, target_lbl, tip_lbl;
    Ref<Grid> reward_grid;

private:
    void CreateRewards(const Ref<FuBenDisplayInfo::otherReward>& group);

    bool isCreateReward = false;
};
