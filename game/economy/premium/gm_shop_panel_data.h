#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

class PageTab;
class TokenPurse;
namespace engine {
class Grid;
class Label;
class ScrollView;
class TextureWidget;
}
namespace GMShop {
struct S_C_BuyItem;
struct S_C_OpenGmShopPanel;
struct SpeicalItem;
}
struct tokenShopDB;
struct tokenShop_itemDB;

// What the token shop sells: for how many tokens, and how often.
class GMShopItemData : public CustomBehavior {
public:
    void InitData(const Ref<tokenShop_itemDB>& goods, const Ref<GMShop::SpeicalItem>& record);
    void SetSelectItem(bool isChosen);  // what can't be bought in one go stays without a tick
    void clickItemIcon();               // leads to the dialog in which it is bought

    bool isChosen() const;
    int32_t left() const;  // purchases
    const Ref<tokenShop_itemDB>& goods() const { return GMShopDb; }

    Ref<Label> itemName_lbl, buyPice_lbl;
    Ref<Label> xiangouName_lbl, itemNum_lbl;  // by what time it is limited, and how many are left
    Ref<Label> canBuyDayNum_lbl;
    Ref<Node> itempre_tf, Select_go;
    Ref<Node> yishouqing_go, kegoumai_go;  // "sold out", and "not for sale yet"

private:
    bool isLimited() const;

    Ref<tokenShop_itemDB> GMShopDb;
    Ref<GMShop::SpeicalItem> speicalItem;  // his purchases; none before the first
};

// The token shop. Its pages are tabs of the premium window, and each has shops of its own.
class GMShopPanelData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;

    void CheckAll();
    void OneKeyBuyBtn();  // all that is ticked

    Ref<TokenPurse> purse;
    Ref<Node> duihao_spr;  // all are ticked
    Ref<Grid> shopItemGrid_grid, btnType_grid;
    Ref<ScrollView> shopItemSV_sv;
    Ref<TextureWidget> upPanel_tex;  // above the goods, on a page without tabs
    Ref<GMShopItemData> shopItemData_pre;
    Ref<PageTab> GMShopBtnType_pre;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void PanelData(const Ref<GMShop::S_C_OpenGmShopPanel>& shop);
    void BuyItem_Result(const Ref<GMShop::S_C_BuyItem>& bought);
    void showShops();
    void ClickClassify(const Ref<tokenShopDB>& shop);
    void showGoods();
    void fill(GMShopItemData& cell, const Ref<tokenShop_itemDB>& goods) const;

    int32_t panelType = 1;                                   // of tokenShopDB
    Map<int32_t, Ref<GMShop::SpeicalItem>> SpeicalItem_dic;  // his purchases, by item
    List<int32_t> ShopIds;                                   // whose goods are shown
    std::map<int32_t, DeedSlot> orders;                      // by item
};
