#pragma once

#include "dungeons/team/team_page.h"
#include "engine/widgets/controls.h"

namespace Zdfb {
struct Teamfuben;
}
class ZuDuiPanelData;
struct zdfb_configDB;

// A team dungeon in the list, with what the server says of it.
class ZuDuiItemData : public Component {
public:
    void GetData(const Ref<zdfb_configDB>& data, const Ref<ZuDuiPanelData>& page, int32_t index);
    void BuyPanel();  // offers to buy another entry

    Ref<zdfb_configDB> data;
    int32_t mfreetime = 0;
    int32_t mheaptime = 0;  // how often helping others is still rewarded
    int32_t mPrice = 0;     // the price of another entry

    Ref<TextureWidget> bg_tex;
    Ref<Node> itemButton_btn, mRedPoint_go, LevelTip, select;
    Ref<Label> needlevel_lbl, mName, mPower;
};

// The page of the team dungeons, which begin with the easiest. When the player has passed one, a
// red point invites him to the next.
class ZuDuiPanelData : public TeamPage {
public:
    void Init(const Value& param) override;
    void TeamButtonClick() override;
    void ChallengeButtonClick() override;
    void HelpClick();
    void LeftButtonClick();
    void RightButtonClick();

    Ref<ScrollView> list_sv;
    Ref<ScrollBar> list_sbar;
    Ref<Grid> fuBenParent_grid;
    Ref<ZuDuiItemData> mFuBenItem;
    Ref<Node> left_btn, right_btn, challengeButton_btn;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Ask();
    void takeDungeons(const Ref<Zdfb::Teamfuben>& news);
    void ItemSelectClick(const Ref<ZuDuiItemData>& row);
    void selectBeside(int32_t step);
    void selectInSight(const Ref<ZuDuiItemData>& row);

    Ref<ZuDuiItemData> selected;
    bool hasChosen = false;  // the player has chosen one since the page was opened
    int32_t assists = 0;
};
