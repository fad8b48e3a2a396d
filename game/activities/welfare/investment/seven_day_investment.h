#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace GameActivity {
struct NotifyActivityChange;
struct NotifyPanelInfo;
struct NotifyRewardInfo;
}
namespace engine {
class Grid;
class Label;
class Sprite;
}

// The card of one day, with what it pays back.
class InvestItemData : public CustomBehavior {
public:
    void SetData(const Ref<GameActivity::NotifyRewardInfo>& step);
    void RefreshState(const Ref<GameActivity::NotifyActivityChange>& change);
    void setHeight(int32_t height);
    void BgClick();

    int32_t step() const { return step_; }

    Ref<Sprite> bg_spr;
    Ref<Node> bg_btn, end_go, redPoint_go;
    Ref<Label> name_lbl, money_lbl;
    Ref<Node> awardItem_tf;

private:
    int32_t step_ = 0;
};

// The page of an investment that pays back on seven days.
class SevenDayInvestPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the NotifyPanelInfo of the activity
    void claim(int32_t step);

    Ref<InvestItemData> item_pref;
    Ref<Grid> itemParent_grid;
    Ref<Sprite> effect_spr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void RefreshState(const Ref<GameActivity::NotifyActivityChange>& change);

    Ref<GameActivity::NotifyPanelInfo> panelInfo;
    std::map<int32_t, DeedSlot> claims;  // by step
    EffectSlot glow{this};
};
