#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Grid;
class ScrollView;
}

// A row that shows the reward for some places of a ranking.
class RankAwardItemData : public BQBaseData {
public:
    void Init(const Text& rankName, int32_t awardId, const Ref<engine::ScrollView>& sv);

    Ref<Sprite> rank_spr;
    Ref<Label> rank_lbl;
    Ref<Grid> itemGrid_grid;
};

// The rewards for the places of a ranking. The panel takes the places as "rankNameList", and the
// keys of common_front_award_showDB as "rankAwardList".
class RankAwardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void Close();

    Ref<engine::ScrollView> awardScrollView_sv;
    Ref<Grid> rankGrid_grid;
    Ref<RankAwardItemData> rankAwardItem_pref;
};
