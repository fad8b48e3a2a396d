#pragma once

#include "core/custom_behavior.h"

class PageTab;
class TokenPurse;
class UI3DModel;
namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace GMFirstRecharge {
struct S_C_BuyRecharge;
struct S_C_OpenGMFirstRechargePanel;
}
struct GMFirstRechgDB;

// One of the large rewards of an offer, with its name.
class GMFirstChargeItemData : public CustomBehavior {
public:
    // Takes type, count, a number that isn't read, and name, such as "1170;5;0;强化石".
    void InitData(const Text& award);

    Ref<Label> itemName_lbl;
    Ref<Node> itemtf_tf;

    // For scripts whose layout has grounds of several heights.
    void ChangeBg2Length();
    List<int32_t> sprLengths_list;
    int32_t itemIndex = 0;
    Ref<Sprite> bg1_spr;
};

// The first recharge of the premium tier: a few offers, each of which can be bought once.
class GMFirstChargePanelData : public CustomBehavior {
public:
    void ClickBuyBtn();
    void SetHaveNum(int32_t tokens);

    Ref<TokenPurse> purse;
    Ref<Grid> tab_grid, itemGrid_grid, itemawardGrid_grid;
    Ref<PageTab> tab_pref;
    Ref<GMFirstChargeItemData> GMFirstChargeItem_pre;
    Ref<Sprite> model_spr;
    Ref<Node> getBtn_go;
    Ref<Label> getbtn_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void InitPanelData(const Ref<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>& offers);
    void ChangeGetBtnType_Buy(const Ref<GMFirstRecharge::S_C_BuyRecharge>& bought);
    void GetAward(const Ref<GMFirstRechgDB>& offer);
    void ShowModel(int32_t model);
    void ChangeGetBtnType();
    void InitGuide();
    void GuideClose();

    Ref<GMFirstRechgDB> offer;                                     // the offer that is shown
    Ref<GMFirstRecharge::S_C_OpenGMFirstRechargePanel> panelInfo;  // none before the first reply
    Ref<UI3DModel> ui3DModel;
};
