#pragma once

#include "items/bag/item_store_view.h"

namespace engine {
class ScrollView;
}

// The bag (背包), in the right half of its window.
class EquipBagData : public ItemStoreView {
public:
    void Click_Depot();
    void Click_DepotInDecompose();
    // Opens the page for decomposing, or the recycling window if a setting says so.
    void Click_Shop();
    void Open_Break();
    void Close_Depot();
    void Close_Shop();
    void OnClickGoStronger(const Ref<Node>& button);

    Ref<Label> shop_lbl;
    Ref<Sprite> rightBg_spr;
    Ref<Node> mButtonAnim;  // has three rows of buttons, of which one is in sight
    Ref<Node> stronger_btn;
    Ref<ScrollView> scrollView;

    DataCallLogic LogicClick_Depot, LogicClick_DepotInDecompose, LogicClick_Shop, LogicClose_Depot,
        LogicClose_Shop;
    Callback<ValueMap> LogicClick_GoStronger;

protected:
    void onCreate() override;
};
