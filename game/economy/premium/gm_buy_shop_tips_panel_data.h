#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}

// Asks how an offer of the premium tier is to be paid: with tokens, or by a recharge.
class GMBuyShopTipsPanelData : public CustomBehavior {
public:
    // Takes "panelid", the page that asks, "buyId", the offer, and "daibiNum", its price in tokens.
    // A pack of diamonds also has "getNum", the number of diamonds, and "moneyNum", its price in
    // money.
    void Init(const Value& param) override;

    void ClickDaiBi();
    void ClickChongZhi();
    void Click_Close();

    Ref<Sprite> icon_bg;
    Ref<Node> Downobj;  // shows what a pack gives
    Ref<Label> getName_lbl, getNum_lbl, moneyNum_lbl;
    Ref<Node> changZhi_btn, daiBi_btn;
    Ref<Label> changZhiBtnName_lbl, daiBiBtnName_lbl;

private:
    void showPack(const ValueMap& offer);
    void buy() const;
    void InitGuide();

    int32_t panelid = 0, buyId = 0, daibiNum = 0;
};
