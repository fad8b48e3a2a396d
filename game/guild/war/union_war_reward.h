#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"

struct guild_war_awardDB;

// One row of the rewards: for the winners, for the losers, or for a title in the winning guild.
class UnionWarRewardItemData : public Component {
public:
    void SetData(const Ref<guild_war_awardDB>& award);

    Ref<Sprite> nameBg_spr;
    Ref<Label> titleName_lbl;
    Ref<Grid> item_grid;
};

// The rewards of the guild war. Those for all winners stand above the others.
class UnionWarRewardPanelData : public CustomBehavior {
public:
    void Close();

    Ref<UnionWarRewardItemData> special;
    Ref<Grid> item_grid;
    Ref<UnionWarRewardItemData> unionWarRewardItem_pref;

protected:
    void onCreate() override;
};
