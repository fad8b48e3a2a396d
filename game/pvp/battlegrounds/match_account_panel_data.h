#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/tips/result_panel.h"
#include "ui/kit/effect_slot.h"

// How one player fared in a battle.
class MatchAccountItemData : public Component {
public:
    void Init(int32_t rank, const Text& playerName, int32_t kill, int32_t death, int32_t score,
              bool isMyRank);

    Ref<Sprite> bg_spr, honor_spr;
    Ref<Label> ranking_lbl, name_lbl, killNum_lbl, deathNum_lbl, score_lbl;
};

// The end of a battle: all who fought, himself once more below, and what he has won. It leads him
// out by itself.
class MatchAccountPanelData : public ResultPanel {
public:
    void Init(const Value& param) override;  // "matchType" and "msg", the end of that battle
    void ExitClick();
    void SetTitle(bool win);

    Ref<ScrollView> ranks_sv;
    Ref<Grid> rank_grid, award_grid;
    Ref<Node> ownRank_tf;
    Ref<MatchAccountItemData> rankItem_pref;
    Ref<Label> exitTime_lbl;
    Ref<Sprite> effect_spr;
    Ref<TextureWidget> title_tex;  // filled by SetTitle alone

protected:
    void onStart() override;

private:
    enum Match { PeakFight, FlagWar };

    template<class Result>
    void show(const Result& result);

    int32_t matchType = PeakFight;
    bool hasLeft = false;
    EffectSlot shine{this};
};
