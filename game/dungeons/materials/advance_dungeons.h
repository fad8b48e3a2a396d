#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "ui/kit/effect_slot.h"

namespace JinJieProto {
struct CloseWindowFlag;
struct Panel_info;
}
struct jinjie_fb_configDB;

// What the server says of one advance dungeon.
struct JinJieFuBenServerInfo : Object {
    int32_t mConsume = 0;
    Text mButton;
    int32_t mTipWindId = 0, mDouble = 0;
    Text strLable;  // how often it is free today
    bool bNeedDisPrice = false;

    // The values of mTipWindId, which tell what the player lacks to enter. With a higher number the
    // dungeon is over for today.
    enum Lack { Nothing, SecondVip, RechargeFirst, PayForReset, FirstVip, ThirdVip };

    bool isFree() const;
};

class JinJiePanelData;

class JinJieItemData : public Component {
public:
    void GetData(const Ref<jinjie_fb_configDB>& data, const Ref<JinJiePanelData>& target);
    void showDemands();  // those that the hero meets are green
    void SetHasTimes();  // shows whether the player can enter for free
    void SetSelect(bool isSelected);

    Ref<jinjie_fb_configDB> data;
    Ref<JinJieFuBenServerInfo> info;  // none before the first reply
    bool isLevelEnough = false, isPowerEnough = false;

    Ref<Node> ground_btn;
    Ref<TextureWidget> icon_tex;
    Ref<Label> mName, level_lbl, power_lbl;
    Ref<Node> redPoint;
    Ref<Sprite> select, effect_spr;

private:
    EffectSlot shine{this}, frame{this};
    int32_t index = 0;
};

// The page of the advance dungeons. Each of them gives some materials a day, and more for diamonds.
class JinJiePanelData : public CustomBehavior {
public:
    void ComeIn();

    Ref<ScrollView> mListList;
    Ref<ScrollBar> ItemLists_srollBar;
    Ref<Grid> mItemParent;
    Ref<JinJieItemData> mItem;

    Ref<TextureWidget> scene_tex;
    Ref<ScrollView> mItemList;
    Ref<Grid> mItemRewardParent;
    Ref<Node> CostTip;
    Ref<Label> mNum, mMianFei_Time;
    // The marks for a first recharge, for a recharge, and for a discount.
    Ref<Node> shouChong_go, chongZhi_go, mShowTip;
    Ref<Node> TiaoZhan_Button, buttonRed_point;
    Ref<Label> Button_Label;
    Ref<Node> ChongZhi_Panel;  // replaces TiaoZhan_Button if the player lacks something
    Ref<Label> mChongZhiButton_Label;
    Ref<Sprite> effect_spr;

protected:
    void onCreate() override;
    void onStart() override;
    void onEnable() override;

private:
    void Ask();
    void OnLevel();
    void showDemands();
    void showDungeons();
    void takeInfo(const Ref<JinJieProto::Panel_info>& panel);
    void takeEntry(const Ref<JinJieProto::CloseWindowFlag>& answer);
    void InitGuide();

    void RefreshDownUI(const Ref<JinJieItemData>& row);
    void GetServerData(const Ref<JinJieFuBenServerInfo>& info);
    void offerVip(int32_t level);
    void offerRecharge();
    void offerReset();
    void Sure(int32_t id);  // enters the dungeon

    Ref<JinJieItemData> selected;
    int32_t reqId = -1;  // the dungeon chosen since the page was opened, or -1
    bool isFirst = true;
    DeedSlot entering;
    EffectSlot glitter{this};
};
