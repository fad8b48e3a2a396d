#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Grid;
}

// What the places of a ranking are rewarded with.
class RankAwardItemData : public BQBaseData {
public:
    void Init(const Text& rankName, int32_t awardId);

    Ref<Sprite> rank_spr;
    Ref<Label> rank_lbl;
    Ref<Grid> itemGrid_grid;
};

// Opened with the places as "rankNameList" and the keys of common_front_award_showDB as
// "rankAwardList".
class RankAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void Close();

    Ref<Grid> rankGrid_grid;
    Ref<RankAwardItemData> rankAwardItem_pref;
};
