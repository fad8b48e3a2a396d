#pragma once

#include "core/time/answer_slot.h"
#include "pvp/rankings/chart.h"
#include "pvp/rankings/rank_item.h"
#include "ui/kit/effect_slot.h"

class NewRanking3DItemData;
class ShowMoney;
class UI3DModel;
namespace engine {
class Grid;
class ScrollBar;
class ScrollView;
class Table;
}

// The window with all charts of the server, by their categories. It shows the figure of the chosen
// player, pet or couple.
class Ranking3DPanelData : public CustomBehavior {
public:
    // Takes a category as "UID", and one of its charts as "subID".
    void Init(const Value& param) override;

    void ClickLook();   // shows the chosen player's details
    void ClickLook2();  // shows the wife's details
    void ClickClose();

    Ref<Table> rankTable;
    Ref<ScrollView> topScrollView, rows_sv;
    Ref<ScrollBar> scrollBar_sbar;
    Ref<RankItem> RankItem_pref;
    Ref<NewRanking3DItemData> NewRanking3DItem_pre;
    Ref<Grid> grid_itemParent_grid, looks_grid;
    Ref<Node> showMoney_pref, money_tf, hide_Content_go, None_tf;
    Ref<Label> label_noRankTip_lbl, label_myParam1, label_myRank_lbl;
    List<Ref<Label>> titles;  // the headings of the three columns
    Ref<Sprite> bgEffect_spr, modelParent_tf, modelParent2_tf;
    Ref<Node> pubNameObjs_go, mateNames_go, btn_look2_spr, label_rebornLevelBg;
    Ref<Label> label_name_lbl, label_rebornLevel_lbl;
    Ref<Label> mateName1_lbl, mateName2_lbl, mateLevel1_lbl, mateLevel2_lbl;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void openCategory(int32_t category, int32_t chart);
    void chooseChart(int32_t type);
    void ask(int32_t page);
    void ShowPage(const List<ValueMap>& page);
    void choose(int32_t place);
    void showSingle(const RankedPlayer& player);
    void showCouple(const RankedPlayer& couple);
    void ShowLooks(const ValueMap& looks);
    void showDetails(const Person& player) const;
    const RankedPlayer* chosen() const;

    int32_t openedCategory = 0, chart = 0;
    std::vector<RankedPlayer> players;  // the players on all pages that have come
    int32_t chosenPlace = 0;
    bool haveMoreData = false;
    AnswerSlot asking;
    EffectSlot glow{this};
    Ref<UI3DModel> ui3DModel, ui3DModel2;
};
