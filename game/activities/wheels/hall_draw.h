#pragma once

#include "activities/wheels/draw_price.h"
#include "activities/wheels/prize_ring.h"
#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace GameActivity2 {
struct S_C_WanXianShengDianGetCntAwards;
struct S_C_WanXianShengDianLotteryResult;
struct S_C_WanXianShengDianPanel;
struct WanXianShengDianCountAwards;
}

// A reward for a certain number of draws.
class WXSDAwardItemData : public Component {
public:
    void InitData(const Ref<GameActivity2::WanXianShengDianCountAwards>& rung);
    void ShowItemType(int32_t state);
    int32_t GetNId() const;

    Callback<int32_t> claimed;             // hears the reward's number
    Ref<Node> item_tf, get_go, canget_go;  // the marks: claimed, and to be claimed
    Ref<Label> num_lbl;

private:
    void ClickItemBg();

    int32_t nId = 0, itemId = 0;
};

// The draw 万仙盛典: a ring of prizes, and rewards for the number of draws.
class wsjdpanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the activity's id

    void Btn1Click();
    void Btn10Click();
    void OnClickDontPlayAnim();
    void Close_Click();

    List<Ref<Node>> GoList, SelectList;
    Ref<Node> select_Light_spr, tickSpr;
    List<Ref<Label>> drawLabels, priceLabels;
    List<Ref<Sprite>> priceIcons;
    Ref<Sprite> coin;  // the icon of the money that the draw costs
    Ref<Label> mXianyuLab, chouNum_lbl;
    Ref<Grid> itemNumGrid_grid;
    Ref<WXSDAwardItemData> WXSDAwardItem;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    using Rung = Ref<GameActivity2::WanXianShengDianCountAwards>;

    void askForPanel();
    void ShowPanel(const Ref<GameActivity2::S_C_WanXianShengDianPanel>& state);
    void ShowResult(const Ref<GameActivity2::S_C_WanXianShengDianLotteryResult>& result);
    void ShowRung(const Ref<GameActivity2::S_C_WanXianShengDianGetCntAwards>& rung);
    void showLadder(const List<Rung>& rungs, int32_t draws);
    void showHeld();
    void ClickButton(int32_t button);  // from 1
    void tellWon();
    void claim(int32_t rung);

    int32_t iconId = 0;
    Ref<GameActivity2::S_C_WanXianShengDianPanel> panel;
    bool dontPlayAnim = false;
    Rewards won;  // the prizes, until the chat has told of them
    DeedSlot drawing;
    std::map<int32_t, DeedSlot> claims;  // by rung
    PrizeRing ring{this, {.slowSteps = 6, .slow = 0.5}};
};
