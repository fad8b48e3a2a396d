#pragma once

#include "items/bag/item_store_view.h"

namespace engine {
class ScrollView;
}

// The bag: the right half of its window. Depot and decomposition open beside it.
class EquipBagData : public ItemStoreView {
public:
    void Click_Depot();
    void Click_DepotInDecompose();
    void Click_Shop();  // decomposition, or by a setting recycling
    void Open_Break();
    void Close_Depot();
    void Close_Shop();
    void OnClickGoStronger(const Ref<Node>& button);

    Ref<Label> shop_lbl;
    Ref<Sprite> rightBg_spr;
    Ref<Node> mButtonAnim;  // three rows of buttons, of which one is in sight
    Ref<Node> stronger_btn;
    Ref<ScrollView> scrollView;

    DataCallLogic LogicClick_Depot, LogicClick_DepotInDecompose, LogicClick_Shop, LogicClose_Depot,
        LogicClose_Shop;
    Callback<ValueMap> LogicClick_GoStronger;

protected:
    void onCreate() override;
};
