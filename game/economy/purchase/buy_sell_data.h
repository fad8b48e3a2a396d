#pragma once

#include "core/custom_behavior.h"
#include "economy/purchase/goods_offer.h"

class CountPicker;
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
struct itemdefDB;

// The dialog in which all shops sell: how many, for how much. The event BUYSELLITEM opens it, with
// what GoodsOffer reads.
class BuySellData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    void Buy_Click();
    void Resource_Click();

    Ref<Node> mBG, mICON;  // parents of the frame and of the icon
    Ref<Label> mName, mDesp, mPrice, BtnName_lbl;
    Ref<Sprite> mPriceType;
    Ref<TextureWidget> mPriceTypeTex;  // for money that the atlas lacks
    Ref<CountPicker> mNumInput;
    Ref<Node> sale;  // what is there only for goods that somebody sells

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Close();
    void ShowName(const itemdefDB& row);
    void SetNumPrice(int32_t count);
    void SetShenHunBlueprint(const Ref<Node>& blueprint);

    Value goods;  // as GoodsOffer reads them
    GoodsOffer offer;
    Ref<Node> mShenhunItem;  // a god soul's model, in the place of its icon
};
