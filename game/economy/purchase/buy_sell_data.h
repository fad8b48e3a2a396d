#pragma once

#include "core/custom_behavior.h"
#include "economy/purchase/goods_offer.h"

class CountPicker;
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// The dialog in which the player buys the goods of any shop. He chooses how many, and sees the
// total price. The event BUYSELLITEM opens it, with a parameter that GoodsOffer reads.
class BuySellData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    void Buy_Click();
    void Resource_Click();

    Ref<Node> mBG, mICON;  // parents of the frame and of the icon
    Ref<Label> mName, mDesp, mPrice, BtnName_lbl;
    Ref<Sprite> mPriceType;
    Ref<TextureWidget> mPriceTypeTex;  // shows the money if the atlas has no sprite for it
    Ref<CountPicker> mNumInput;
    Ref<Node> sale;  // count, price and button; hidden for an item that isn't sold here

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Close();
    void ShowName();
    void SetNumPrice(int32_t count);
    void SetShenHunBlueprint(const Ref<Node>& blueprint);

    Value goods;  // the parameter that GoodsOffer reads
    GoodsOffer offer;
    Ref<Node> mShenhunItem;  // the model of a god soul, in the place of its icon
};
