#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/tips/result_panel.h"
#include "ui/kit/effect_slot.h"

// A line of the result: how one player fared in the battle.
class MatchAccountItemData : public Component {
public:
    void Init(int32_t rank, const Text& playerName, int32_t kill, int32_t death, int32_t score,
              bool isMyRank);

    Ref<Sprite> bg_spr, honor_spr;
    Ref<Label> ranking_lbl, name_lbl, killNum_lbl, deathNum_lbl, score_lbl;
};

// The result of a battle. It lists all who fought, the player himself once more below them, and
// what he has won. When its time is up, it leads him out of the battle.
class MatchAccountPanelData : public ResultPanel {
public:
    // Takes "matchType", and the result of that battle as "msg".
    void Init(const Value& param) override;
    void ExitClick();
    void SetTitle(bool win);

    Ref<ScrollView> ranks_sv;
    Ref<Grid> rank_grid, award_grid;
    Ref<Node> ownRank_tf;
    Ref<MatchAccountItemData> rankItem_pref;
    Ref<Label> exitTime_lbl;
    Ref<Sprite> effect_spr;
    Ref<TextureWidget> title_tex;  // empty until SetTitle is called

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
