#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

class ChosenPiece;
class CountPicker;
struct ChangedItem;
namespace engine {
class Grid;
}
namespace InterMsg {
struct InterGoods;
struct InterItem;
}

// A row of the pedlar's shop: something that he sells, or one of the player's things that he would
// buy.
class PortableShopItem : public BQBaseData {
public:
    void Init(const Ref<InterMsg::InterGoods>& offer);
    void Offer(const Ref<InterMsg::InterItem>& thing);
    void showChosen(bool isChosen) const;

    Ref<InterMsg::InterGoods> mInterGoods;  // none for the player's own things
    Ref<InterMsg::InterItem> mThing;
    Ref<Label> mItemName, mItemPrice;
    Ref<Node> mItemIcon, chosen_go;
    Ref<Sprite> ground;
};

// The panel 随身商店, the shop of a pedlar. He sells goods, buys what the player doesn't need, and
// repairs his equipment.
class PortableShopData : public CustomBehavior {
public:
    void Init(const Value& shop) override;  // takes the shop as the server has listed it

    void Tab_BuyPanel();
    void Tab_SellPanel();
    void ChooseFilter(const Ref<Node>& filter);  // drugToggle, equipToggle or unEquipToggle
    void Buy();
    void Sell();  // offers the pedlar all things that are shown
    void Repair();
    void Close();

    Ref<Grid> mBuyItemPanel;
    Ref<PortableShopItem> Res_BuyItem;
    Ref<Sprite> mBuyPanelButton, mSellPanelButton, drugToggle, equipToggle, unEquipToggle;
    Ref<Node> mBuyNumPanel, mSellPanel;
    Ref<Label> mBuyItemName, mBuyItemTotal;
    Ref<Sprite> mMoneyType;
    Ref<Node> mBuyItemIcon, mMoneyLock;
    Ref<CountPicker> mBuyItemNum;

protected:
    void onCreate() override;

private:
    bool isSelling() const;
    void OnItem(const ChangedItem& change);
    void showThings();
    void BuyPanel(const Ref<PortableShopItem>& entry);

    void askToSell(const Ref<InterMsg::InterItem>& thing);
    void sell(const ChosenPiece& piece) const;

    uint32_t seller = 0;
    int32_t page = 0;
    List<Ref<InterMsg::InterGoods>> goods;
    Ref<InterMsg::InterGoods> chosen;
    Ref<Sprite> filter;
    DeedSlot buying;
    int32_t boughtType = 0;
};
