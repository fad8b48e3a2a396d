#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Grid;
}
struct ranking_baseDB;

// The button that chooses a chart.
class Ranking3DTypeItemData : public BQBaseData {
public:
    void InitDefault(int32_t id);
    void SetViewState(bool isChosen);

    int32_t mID = 0;
    Ref<Sprite> sprite_icon_spr;
    Ref<Label> label_name_lbl;
};

// A category of charts. It unfolds the buttons of its charts.
class RankItem : public BQBaseData {
public:
    void SetData(const Ref<ranking_baseDB>& category, const Callback<int32_t>& chooseChart);
    void OnChangeBtnSelectState(bool isOpen);
    void markChart(int32_t chart) const;
    static List<int32_t> chartsOf(const ranking_baseDB& category);

    Ref<ranking_baseDB> config;
    Ref<Sprite> rankItemBG_spr, rankItemArrow_spr;
    Ref<Label> rankItemName_label;
    Ref<Grid> subRankItem_grid;
    Ref<Ranking3DTypeItemData> SubRankItem_pref;
};
