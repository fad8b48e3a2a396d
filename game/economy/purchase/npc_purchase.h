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

// Money by its kind in the lists of NPCs, with a lock where it is bound.
struct MoneyKindIcon {
    void show(int32_t kind) const;
    void showOf(const InterMsg::InterGoods& goods) const;

    Ref<Sprite> money;
    Ref<Node> lock;
};

// One item that an NPC offers. He names it when he is talked to, and its price comes with his list.
class BuyPlugs : public Component, public Listener {
public:
    void SetID(const Text& msg);  // the type id, behind which "?" or "," begins what isn't read
    void SetData(const ValueMap& shop);

    void Buy_Click();
    void Close_Click();

    static inline int32_t BuyItemID = 0;  // the last item that was bought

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
    Ref<InterMsg::InterGoods> mGood;  // none until the list has come
    RefreshSlot nameComes{this, &BuyPlugs::SetName};
};

// An answer to an NPC that is a count of one item. Scripts fill its fields and show it.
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
