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

// What the server says of one dungeon.
struct JinJieFuBenServerInfo : Object {
    int32_t mConsume = 0;
    Text mButton;
    int32_t mTipWindId = 0, mDouble = 0;
    Text strLable;  // how often it is free today
    bool bNeedDisPrice = false;

    // What mTipWindId says that he lacks. Any higher number says that it is over for today.
    enum Lack { Nothing, SecondVip, RechargeFirst, PayForReset, FirstVip, ThirdVip };

    bool isFree() const;
};

class JinJieItemData : public Component {
public:
    void GetData(const Ref<jinjie_fb_configDB>& data, int32_t index);
    void SetHasTimes();  // whether it can be entered for nothing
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

// The advance dungeons: each day some materials from each, and more for diamonds.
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
    Ref<Node> shouChong_go, chongZhi_go, mShowTip;  // first recharge, recharge, discount
    Ref<Node> TiaoZhan_Button, buttonRed_point;
    Ref<Label> Button_Label;
    Ref<Node> ChongZhi_Panel;  // in its place, where something is lacking
    Ref<Label> mChongZhiButton_Label;
    Ref<Sprite> effect_spr;

protected:
    void onCreate() override;
    void onStart() override;
    void onEnable() override;

private:
    void Ask();
    void OnLevel();
    void showDungeons();
    void takeInfo(const Ref<JinJieProto::Panel_info>& panel);
    void takeEntry(const Ref<JinJieProto::CloseWindowFlag>& answer);
    void InitGuide();

    void RefreshDownUI(const Ref<JinJieItemData>& row);
    void GetServerData();
    void offerVip(int32_t level);
    void offerRecharge();
    void offerReset();
    void Sure(int32_t id);  // enters it

    Ref<JinJieItemData> selected;
    int32_t reqId = -1;  // the dungeon that he has chosen since the page was opened
    bool isFirst = true;
    DeedSlot entering;
    EffectSlot glitter{this};
};
