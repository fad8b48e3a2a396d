#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "economy/payment/paid_offer.h"

namespace GameActivity2 {
struct S_C_ClickButton;
struct S_C_PerferpDirectPurchasingPanel;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
class UI3DModel;

// The offer 绝代华裳: a fashion suit and other goods, sold once for money. Beside it stands a free
// box.
class ZzzgPanelData : public CustomBehavior {
public:
    void BuyClick();
    void BoxClick();
    void CloseClick();

    Ref<Sprite> playerModel_spr, model_spr;  // the hero in the suit, and its mount
    Ref<Node> buy_btn, buyBtnRP_go;
    Ref<Label> buyBtn_lbl, time_lbl, desp_lbl;
    Ref<Node> boxClick_btn, boxRP_go, boxHasGet_go;
    Ref<ScrollView> award_sv;
    Ref<Grid> award_grid;

protected:
    void onCreate() override;

private:
    using Offer = GameActivity2::S_C_PerferpDirectPurchasingPanel;
    enum Part : int32_t { Suit = 1, Box };

    void Ask();
    void RefreshPanel(const Ref<Offer>& offer);
    void RefreshBtnState(const Ref<GameActivity2::S_C_ClickButton>& change);
    void CheckBuyBtnState();
    void ShowModel();
    void claim(Part part);

    Ref<Offer> panelData;
    int32_t suitId = 0;
    Ref<UI3DModel> uiRoleModel, uiModel;
    PaidOffer payment{this, &ZzzgPanelData::Ask};
    DeedSlot claims[Box + 1];
    CountdownSlot timeLeft{this, CountdownSlot::KeepsLastSecond};
};
