#pragma once

#include "core/custom_behavior.h"

class TokenPurse;
namespace engine {
class Grid;
class Label;
class TextureWidget;
}
namespace GMRecharge {
struct RechargePanelNode;
struct S_C_BuyRecharge;
struct S_C_OpenGMRechargePanel;
}
struct GMRechargeDB;

// A pack of diamonds that is sold for tokens.
class GMMoneyItemData : public CustomBehavior {
public:
    void InitData(const Ref<GMRechargeDB>& pack);
    void RefreshLimitNum(int32_t left);  // how many the player can still buy today
    void ClickBuy();                     // asks the player how he wants to pay

    const Ref<GMRechargeDB>& RechargeDB() const;

    Ref<Label> itemName_lbl, itemPrice_lbl, limitNum_lbl;
    Ref<TextureWidget> icon_tex;

private:
    Ref<GMRechargeDB> rechargeDB;
};

// A tab of the premium window that sells packs of one kind of diamonds.
class GMMoneyBuyPanelData : public CustomBehavior {
public:
    // The packs hold the usual diamonds, or coloured ones (彩钻).
    enum UIType { Recharge = 1, Diamond = 2 };

    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;

    Ref<TokenPurse> purse;
    Ref<Grid> moneyItemGrid_grid;
    Ref<GMMoneyItemData> GMMoneyItemData_pre;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void GameMoneyChange();
    void InitPanel(const Ref<GMRecharge::S_C_OpenGMRechargePanel>& packs);
    void GMMoneyPanelBuyRes(const Ref<GMRecharge::S_C_BuyRecharge>& bought);
    void showLeft(const GMRecharge::RechargePanelNode& pack);
    void InitGuide();
    void GuideClose();

    int32_t uiType = 0;
};
