#pragma once

#include "core/custom_behavior.h"
#include "items/cells/held/swipe.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
struct shop_itemDB;

// An offer of a shop whose list has pages. A swipe over the offer turns the page of the equipment
// shop.
class ShopItemData : public CustomBehavior {
public:
    void InitGood(const Ref<shop_itemDB>& good);

    void On_Click();
    void On_DragStart();
    void On_DragEnd();

    Ref<Sprite> mQuaBG, mQuaEffect, mValueType;
    Ref<TextureWidget> mIcon;
    Ref<Node> mLevelObj, NumObj;
    Ref<Label> mLevelLabel, mNameLabel, mValueLabel, NumLabel;

protected:
    void onCreate() override;

private:
    Ref<shop_itemDB> mGood;
    Swipe swipe;
};

// The panel of a gift at a low price, which the server offers.
class DiscountShopping : public CustomBehavior {
public:
    void Buy();
    void Close();

    Ref<Grid> mItemPanel;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void ShowGift(const ValueMap& talk);
};
