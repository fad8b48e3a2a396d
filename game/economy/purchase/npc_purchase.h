#pragma once

#include "core/events/event_bus.h"
#include "core/time/slots.h"

class CountPicker;
namespace engine {
class Sprite;
class TextureWidget;
}
namespace InterMsg {
struct InterGoods;
}

// The icon of a price in an NPC's shop. It shows the kind of money, and a lock if the money is
// bound.
struct MoneyKindIcon {
    void show(int32_t kind) const;
    void showOf(const InterMsg::InterGoods& goods) const;

    Ref<Sprite> money;
    Ref<Node> lock;
};

// The dialog that sells one item of an NPC. The NPC names the item when the player talks to him,
// and its price comes with the list of a shop.
class BuyPlugs : public Component, public Listener {
public:
    void SetID(const Text& msg);  // the text begins with the item's type; "?" or "," ends it
    void SetData(const ValueMap& shop);

    void Buy_Click();
    void Close_Click();

    static inline int32_t BuyItemID = 0;  // the type of the item that was bought last

    Ref<Node> ItemTran;
    Ref<Label> mNameLabel, TipsLabel, mPriceLabel, mTotalPriceLabel;
    Ref<Sprite> mPriceTypeSprite;
    Ref<Node> LockSuo;
    Ref<CountPicker> CountInput;

protected:
    void onCreate() override;

private:
    void SetName();

    int32_t mType_ID = 0;
    uint32_t ShopID = 0;
    Ref<InterMsg::InterGoods> mGood;  // none until the shop's list has come
    RefreshSlot nameComes{this, &BuyPlugs::SetName};
};

// A dialog in which the player answers an NPC with the number of pieces that he buys. Scripts fill
// its fields and show it.
class BuyPanel : public Component {
public:
    void InitializeBuy();

    void SureButton_Click();
    void CancleButton_Click();

    Text mname, price;
    int32_t talkid = 0, npcid = 0, moneyType = 0;

    Ref<TextureWidget> icon;
    Ref<Label> namelabel, priceLabel, totalLabel;
    Ref<Sprite> money;
    Ref<Node> suo;
    Ref<CountPicker> numLabel;

private:
    void NumChange(int32_t num);
};
