#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

class SDTButtonData;
namespace engine {
class Label;
class Panel;
class ScrollBar;
class Sprite;
class TextureWidget;
}

// Scripts fill and drive these classes: the goals of the first seven days, and the rows of a
// recharge list.

class SevenDayTargetData : public Component {
public:
    void Click_LButton(const Ref<SDTButtonData>& button);
    void Click_TButton(const Ref<SDTButtonData>& button);

    Ref<Panel> mLButtonClip, mDragClip;
    Ref<Label> mTitleLabel, mTimeLabel, mProGressLabel;
    Ref<Node> mBoxBlueprint, mDragBlueprint, mLButtonBlueprint, mTButtonBlueprint;
    Ref<Node> mProGressObj;
    Ref<Sprite> mProGressSprite;
    Ref<Node> mLButtonTran, mTButtonTran, mDragTran, mBoxTran;

protected:
    void onCreate() override;
    void onDestroy() override;
};

// An item cell among those goals. It passes all calls on to its own logic object.
class SevenDayItemData : public Component {
public:
    void init(const Ref<Node>& target, int32_t pos);
    void OnClick();
    void Selected();
    void PlaySound();
    void ClearItemObj();

    Ref<Object> typeObj;
    Ref<Label> Name, Num, UpGradeCount, Day;
    Ref<Sprite> ItemBG, ItemEffect, Tips;
    Ref<TextureWidget> ItemTex;
    Ref<Node> Loading, DianJiLabel, Suo, ZheZhao, Gou, Double, HideSelect, spriteX;
    List<Ref<Sprite>> mItemSprite;
    int32_t TypeID = 0, Pos = std::numeric_limits<int32_t>::max(), mEffectID = 0, mDay = 0;
    bool StartLoading = false, OpenEffect = false;
    Text EffectColor, CallBackMeth;
    float mItemEffectTime = 0, LoadingTime = 0;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    void call(const char* method, const Value& param = {});
};

// Keeps the knob of a scroll bar at one size.
class SevenDayScroll : public Component {
public:
    Ref<ScrollBar> Scroll;

protected:
    void onStart() override;
};

// The row of one day in the recharge list: what it brings, and whether that can be claimed.
class SevenDayCzObj : public Component {
public:
    // `msg` is "4001*5_4002*1_4_claim key": the rewards, then the state and the key.
    void SetData(const Text& msg, int32_t index, const Text& day);
    void LingQu();
    void SuccessLq();

    Ref<Node> m_ItemTransform;
    Ref<Sprite> m_DaySp, m_DaySpRight, m_LqStateSp;

    int32_t mIndex = 0;
    Text mLqStr, mDay;
    DeedSlot claiming;
};
