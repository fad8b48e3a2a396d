#pragma once

#include "activities/window/activity_group.h"
#include "economy/payment/paid_offer.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}

// The base of the windows for investments. It finds the entry by which an investment is bought.
class InvestmentGroupData : public ActivityGroupData {
protected:
    static constexpr int32_t canBeBought = 15;

    Goal purchase() const;  // the last goal with number 0; none on some pages
};

// The window 投资计划: plans that cost once, and then pay back step by step.
class InvestmentPanelData : public InvestmentGroupData {
public:
    void Init(const Value& param) override;
    void ClickInvestBtn();
    void ShowHelp();
    void Close_Click() override;

    Ref<ActivityGoal> awardItem_pref;
    Ref<ScrollView> awardItem_sv;
    Ref<Grid> awardItem_grid;
    Ref<TextureWidget> desp_tex;
    Ref<Node> investBtn_spr;
    Ref<Label> btnName_lbl;
    Ref<Sprite> effectParent_tf;

protected:
    void showPage(bool isAnother) override;
    void showChange(const GameActivity::NotifyActivityChange& change) override;
    Text system() const override;

private:
    void showSteps();

    EffectSlot glow{this};
};

// The window 超级投资: investments for real money. Each has a page of its own, whose template a
// setting names.
class SuperInvestPanelData : public InvestmentGroupData {
public:
    void Init(const Value& param) override;
    void BuyClick();
    void Close_Click() override;

    Ref<TextureWidget> tip_tex;
    Ref<Node> paneParent_tf, buy_btn;
    Ref<Label> buyBtn_lbl;
    Ref<Sprite> effect_tf;

protected:
    void onStart() override;
    void showPage(bool isAnother) override;
    void showChange(const GameActivity::NotifyActivityChange& change) override;

private:
    void openPage(const Text& name);
    void showSale(bool isForSale);

    Text openPage_;  // the template of the open page
    PaidOffer offer{this};
    EffectSlot glitter{this};
};
