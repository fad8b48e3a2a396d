#pragma once

#include "dungeons/team/team_page.h"
#include "engine/widgets/controls.h"

namespace Bosswindow {
struct JiXian;
}
struct bosswindowDB;

class JiXianItemData : public Component {
public:
    void SetJsonData(const Ref<bosswindowDB>& boss, bool isBeaten);

    Ref<bosswindowDB> boss;

    Ref<Node> itemButton_btn;
    Ref<Label> mName, mLevel;
    Ref<Sprite> bossHeadIcon_spr, state_spr, selectBg;
};

// The page of the sword pool. It lists its bosses in their order, up to the first one for whom the
// player's level is too low.
class JiXianBossData : public TeamPage {
public:
    void Init(const Value& param) override;
    void TeamButtonClick() override;
    void ChallengeButtonClick() override;
    void HelpClick();

    Ref<ScrollView> itemPanel_sv;
    Ref<ScrollBar> itemSbar_sbar;
    Ref<Grid> itemGrid_grid;
    Ref<JiXianItemData> bossItem;
    Ref<Sprite> modelTrans_spr;
    Ref<Label> type_lbl, power_lbl;

protected:
    void onCreate() override;

private:
    void LoadJson();
    void askAgain();
    void takeBosses(const Ref<Bosswindow::JiXian>& news);
    void select(const Ref<JiXianItemData>& row);

    Ref<JiXianItemData> selected;
    bool hasChosen = false;  // the player has chosen a boss since the page was opened
};
