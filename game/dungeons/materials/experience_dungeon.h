#pragma once

#include "dungeons/layers/climb_page.h"
#include "engine/widgets/controls.h"
#include "ui/kit/award_button.h"

namespace JingYanFuBen {
struct AwardRecode;
struct Jyfb;
struct SaoDang;
struct listSaoDangInfo;
}
struct jyfb_configDB;

// The reward for reaching a floor. It can be claimed once.
struct FloorReward {
    Text floor;
    Rewards content;
    Award state = Award::NotYet;
};

class RewardItemData : public Component {
public:
    void show(const FloorReward& reward);

    Ref<Node> ground_btn;
    Ref<Label> mNum;
    Ref<Sprite> mBaoxiang;
    Ref<Node> get_go, stateBg_go;  // the marks for "can be claimed" and "claimed"
};

// A page of ten floors on the strip that the player moves.
class JingYanItemData : public Component {
public:
    void SetData(int32_t page, int32_t passed, int32_t state);  // the state of the page's box
    void ChangeSize(bool isCurrent);

    Ref<Label> mTitle_lbl, level_lbl;
    Ref<TextureWidget> bg_tex;
    Ref<Node> mGongGuanIcon_go, level_go;
};

// The experience dungeon: floors without an end, and a box of rewards for every ten of them.
class JingYanPanelData : public ClimbPage {
public:
    void Init(const Value& param) override;
    void HelpClick();
    void LeftButtonClick();
    void RightButtonClick();
    void On_DragStart();
    void On_DragEnd();

    void ReceiveClick();  // claims what is in the open box
    void CloseTipPanel();
    void GoRecharge();

    Ref<Label> highestSectionLabel, challengeTip_lbl;
    Ref<Node> mItemParent;  // slides, so that the current ten floors stand in the middle
    Ref<JingYanItemData> mItem;
    Ref<Node> left_btn, right_btn;
    Ref<ScrollView> mRewardList;
    Ref<ScrollBar> rewardScrollBar;
    Ref<Grid> mRewardParent;
    Ref<RewardItemData> mRewardItem;

    Ref<Node> RewaerdPanel;  // the dialog that shows what is in a box
    Ref<Label> boxTitle_lbl;
    Ref<ScrollView> boxItems_sv;
    Ref<Grid> boxItems_grid;
    Ref<Node> receive_btn, receiveRedPoint_go, yilingqu_go;

protected:
    void onCreate() override;
    void onStart() override;
    bool isSweepUnlocked(bool needAlert) const override;
    void offerSweep() override;
    void enter() override;

private:
    void askAgain();
    void showInfo(const Ref<JingYanFuBen::Jyfb>& info);
    void updateBoxes(const Ref<JingYanFuBen::AwardRecode>& record);
    void SetSweepPanel(const Ref<JingYanFuBen::listSaoDangInfo>& options);

    void showChallengeTip();
    void showBoxes(const List<int32_t>& states);
    void showPages(const List<int32_t>& states);
    void turnTo(int32_t page);
    void ShowTipPanel(int32_t box);

    List<FloorReward> boxes;
    int32_t openBox = -1;
    int32_t mNowPage = 0;
    float StartDragPosX = 0;
    DeedSlot claiming;
};
