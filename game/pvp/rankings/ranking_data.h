#pragma once

#include "core/custom_behavior.h"
#include "pvp/rankings/chart.h"

namespace engine {
class Grid;
class ScrollView;
}

// A row of the plain ranking.
class RankData : public BQBaseData {
public:
    void init(const Ref<Node>& target);  // taps on the row call the target's Select(row)
    void show(int32_t place, const RankedPlayer& ranked);
    void Select();
    void UnSelect();
    void OnClick();

    Ref<Label> rankOrder, playerName, playerClasses, level;
    Ref<Node> BG1;  // marks the chosen row
    int32_t place = 0;

private:
    Ref<Node> mtarget;
};

// The plain ranking: the levels of all players or of one job, with ways to get in touch.
class RankingData : public CustomBehavior {
public:
    static constexpr int32_t QYRANK = 100, ZSRANK = 101, FSRANK = 102, DZRANK = 103, TTRANK = 109,
                             ZLRANK = 106;

    void RankingName_Click(const Ref<Node>& tab);  // the tab's node is named after its chart
    void Select(const Ref<Node>& row);
    void PrivateChat();
    void ClickAddFriend();
    void AddFriend();
    static void AddFriend(const Text& name);
    void Close();

    Ref<RankData> rankPref;
    Ref<ScrollView> rows_sv;
    Ref<Grid> grid;
    Ref<Label> MyPoint;
    Ref<Node> OperatePanel;  // the buttons for the chosen player
    List<Ref<Sprite>> tabs;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void ask(int32_t type);
    void ShowPage(const List<ValueMap>& page);
    void choose(int32_t place);

    int32_t chart = 0, chosenPlace = 0;
    std::vector<RankedPlayer> players;
};
