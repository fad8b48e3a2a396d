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

// An item of the token shop. It shows the price in tokens, and how often the player can buy the
// item.
class GMShopItemData : public CustomBehavior {
public:
    void InitData(const Ref<tokenShop_itemDB>& goods, const Ref<GMShop::SpeicalItem>& record);
    void SetSelectItem(bool isChosen);  // only limited goods that can still be bought get a tick
    void clickItemIcon();               // opens the dialog in which the item is bought

    bool isChosen() const;
    int32_t left() const;  // how often the player can still buy the item
    const Ref<tokenShop_itemDB>& goods() const { return GMShopDb; }

    Ref<Label> itemName_lbl, buyPice_lbl;
    // The kind of limit, such as daily, and how many are left.
    Ref<Label> xiangouName_lbl, itemNum_lbl;
    Ref<Label> canBuyDayNum_lbl;
    Ref<Node> itempre_tf, Select_go;
    Ref<Node> yishouqing_go, kegoumai_go;  // "sold out", and "not for sale yet"

private:
    bool isLimited() const;

    Ref<tokenShop_itemDB> GMShopDb;
    // The player's purchases of the item. There is none before the first.
    Ref<GMShop::SpeicalItem> speicalItem;
};

// The token shop. Its pages are tabs of the premium window, and each has shops of its own.
class GMShopPanelData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;

    void CheckAll();
    void OneKeyBuyBtn();  // buys all that is ticked

    Ref<TokenPurse> purse;
    Ref<Node> duihao_spr;  // the tick that stands for all limited goods
    Ref<Grid> shopItemGrid_grid, btnType_grid;
    Ref<ScrollView> shopItemSV_sv;
    Ref<TextureWidget> upPanel_tex;  // a picture above the goods, on a page without tabs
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

    int32_t panelType = 1;                                   // the page, as tokenShopDB numbers it
    Map<int32_t, Ref<GMShop::SpeicalItem>> SpeicalItem_dic;  // the player's purchases, by item
    List<int32_t> ShopIds;                                   // the shops whose goods are shown
    std::map<int32_t, DeedSlot> orders;                      // by item
};
