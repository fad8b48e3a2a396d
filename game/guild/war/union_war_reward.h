#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"

struct guild_war_awardDB;

// What the war pays those of one guild title.
class UnionWarRewardItemData : public Component {
public:
    void SetData(const Ref<guild_war_awardDB>& award);

    Ref<Sprite> nameBg_spr;
    Ref<Label> titleName_lbl;
    Ref<Grid> item_grid;
};

// What the war pays: the winners' leader above, and below him all others.
class UnionWarRewardPanelData : public CustomBehavior {
public:
    void Close();

    Ref<UnionWarRewardItemData> special;
    Ref<Grid> item_grid;
    Ref<UnionWarRewardItemData> unionWarRewardItem_pref;

protected:
    void onCreate() override;
};
