#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class ScrollBar;
class ScrollView;
class Sprite;
class TextureWidget;
}
namespace qrhl {
struct OneStateInfo;
struct SevenStateInfo;
}
struct seven_days_rewardDB;

// One day in the calendar of gifts.
class QiRiHaoLiUpItemData : public CustomBehavior {
public:
    void SetInfo(const Ref<seven_days_rewardDB>& day);
    void SetSelect(bool isSelected);
    void SetYiLingQu(bool isClaimed);
    void OnItemClick();

    const Ref<seven_days_rewardDB>& day() const { return day_; }

    Ref<Label> labelUp, labelDown;
    Ref<Node> objYiLingQu;
    Ref<TextureWidget> icon;
    Ref<Sprite> bgsize;

private:
    Ref<seven_days_rewardDB> day_;
};

// The page 登录豪礼 with the gifts of the first days in the game. It shows a gift that can be
// claimed, or else the next one to come.
class QiRiHaoLiData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // "to_day": the day to begin with
    void Ask();
    void choose(const Ref<seven_days_rewardDB>& day);
    void Button_Click();

    Ref<Node> objContent;
    Ref<QiRiHaoLiUpItemData> mUpItemBlueprint;
    Ref<Grid> itemGrid, rewardGrid;
    Ref<ScrollView> m_ScrollView;
    Ref<ScrollBar> m_ScrollBar;
    Ref<Label> rewardname;
    Ref<Sprite> quanEffTrans, textureEff;  // a light behind the gift, and the effect of its day
    Ref<Sprite> buttonBG, ylq_spr;
    Ref<Node> redPoint_go;

protected:
    void onCreate() override;

private:
    void TellAll(const Ref<qrhl::SevenStateInfo>& states);
    void TellOne(const Ref<qrhl::OneStateInfo>& state);
    void chooseNext();
    Ref<seven_days_rewardDB> firstDay(int32_t state) const;  // none if no day is in that state
    void showEffect(const Text& name);
    void fresh();
    void RefreshUpItemYiLingQu();  // marks the days whose gifts are claimed
    void FreshButton();

    Map<int32_t, int32_t> idStateDic;  // by day
    Ref<seven_days_rewardDB> chosen;
    int32_t askedDay = 0;
    std::map<int32_t, DeedSlot> claims;  // by day
    EffectSlot light{this};
    std::map<Text, EffectSlot> dayEffects;
};
