#pragma once

#include "core/custom_behavior.h"
#include "pvp/rankings/chart.h"

namespace engine {
class Grid;
}

// A row of an activity's ranking. A tap opens the player's card.
class ActRanktiaoData : public BQBaseData {
public:
    void SetInfo(int32_t chart, int32_t place, const RankedPlayer& ranked);
    void ClickT();

    Ref<Sprite> bgcolor_spr, top3_spr, s_headIconBg_spr, s_headIcon_spr;
    Ref<Label> label_toprank_lbl, juesename_lbl, label_fighting_lbl;

private:
    Person player;
};

// The first twenty players in the chart that an activity goes by.
class ActRankPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the type of the chart
    void CloseRankPanel();

    Ref<Label> fightingname_lbl, label_myRank_lbl;
    Ref<Sprite> sprite_headIconBg_spr, sprite_headIcon_spr;
    Ref<Grid> grid_grid;
    Ref<ActRanktiaoData> ActRanktiao;

protected:
    void onCreate() override;

private:
    void ShowPage(const List<ValueMap>& page);

    int32_t chart = 0;
    List<ValueMap> rows;
};
