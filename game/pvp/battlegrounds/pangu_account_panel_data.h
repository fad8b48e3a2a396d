#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/tips/result_panel.h"
#include "ui/kit/effect_slot.h"

class PanguAccountItemData : public Component {
public:
    static constexpr int32_t ownRow = -1;  // the index that stands for the player's own row

    void Init(int32_t rank, const Text& name, int32_t score, int32_t index);

    Ref<Sprite> bg_spr, honor_spr;
    Ref<Label> rank_lbl, name_lbl, score_lbl;
};

// The result of 盘古之巅: the best players, and the player's own rank and reward. When its time is
// up, it leads him out.
class PanguAccountPanelData : public ResultPanel {
public:
    void Init(const Value& param) override;  // takes a lxmk::AwardPanel
    void ExitClick();

    Ref<Grid> rank_grid, award_grid;
    Ref<Node> ownRank_tf;
    Ref<PanguAccountItemData> rankItem_pref;
    Ref<Label> exitTime_lbl;
    Ref<Sprite> effect_spr;

protected:
    void onStart() override;

private:
    void showAward(int32_t rank);

    bool hasLeft = false;
    EffectSlot shine{this};
};
