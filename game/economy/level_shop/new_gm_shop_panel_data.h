#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

class PageTab;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
namespace NewGMShop {
struct GoodsNode;
struct LeftLabelNode;
struct S_C_BuyResult;
struct S_C_GMExpOrGMLevelChange;
struct S_C_PanelLeftLabelData;
struct S_C_ShopData;
}
struct NewGMShopCfgDB;
struct NewGMShopItemCfgDB;

// An item of a premium-level shop.
class NewGMShopItemData : public CustomBehavior {
public:
    // `told` says how often each of the goods can still be bought, as far as the server has told
    // it.
    void InitData(const Ref<NewGMShopItemCfgDB>& goods, const Map<int32_t, int32_t>& told);
    void ItemClick();  // opens the dialog in which the item is bought

    int32_t left() const { return left_; }
    const Ref<NewGMShopItemCfgDB>& ShopItemDB() const;

    Ref<Node> itemParent_tf, hasSallOut_go;
    Ref<Label> itemName_lbl, zipCount_lbl, needMoney_lbl;
    Ref<Sprite> needMoney_spr;

private:
    Ref<NewGMShopItemCfgDB> shopItemDB;
    int32_t left_ = 0;
    bool isSoldOut_ = false;
};

// The shops that open with the player's premium level, which rises with what he pays. Each has two
// types of goods.
class NewGMShopPanelData : public CustomBehavior {
public:
    void CloseClick();
    void GotoShenyuShopClick();  // opens the recharge window, where the level is raised
    void Type1Click();
    void Type2Click();
    void OnekeyBuyClick();  // buys all that is left of the type that is shown

    int32_t premiumLevel() const;

    Ref<Label> xianyuNum_lbl, yuanbaoNum_lbl;  // diamonds and bound diamonds
    Ref<Label> gmLevel_lbl, progress_lbl;
    Ref<Sprite> progress_spr;
    Ref<Grid> tagItem_grid, shopItem_grid;
    Ref<ScrollView> tagItem_sv, shopItem_sv;
    Ref<PageTab> NewGMShopTag_pref;
    Ref<NewGMShopItemData> NewGMShopItem_pref;
    Ref<Sprite> type1_btn, type2_btn;
    Ref<Label> helpDesp_lbl, lockDesp_lbl;
    Ref<Node> onekeyBuy_btn;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void GameMoneyChange();
    void ParseLeftPanelData(const Ref<NewGMShop::S_C_PanelLeftLabelData>& shops);
    void UpdateGMLevel(const Ref<NewGMShop::S_C_GMExpOrGMLevelChange>& change);
    void showLevel();
    void showLock();
    void ClickTag(const Ref<NewGMShop::LeftLabelNode>& shop);
    void ParseShopData(const Ref<NewGMShop::S_C_ShopData>& shop);
    void UpdateShopItem(const Ref<NewGMShop::S_C_BuyResult>& bought);
    void chooseType(int32_t type);
    void ShowGoodItem();
    Text costOfAll() const;  // "" when nothing is left
    void OnekeyBuy(int32_t shop, int32_t type);

    Ref<NewGMShop::S_C_PanelLeftLabelData> panelData;  // none before the first reply
    Ref<NewGMShopCfgDB> curShop;                       // the chosen shop
    int32_t shownShop = 0;                             // the shop whose goods are shown
    int32_t curSelectType = 1;
    Map<int32_t, int32_t> goodNodeDic;  // purchases left, by goods
    DeedSlot buying;
};
