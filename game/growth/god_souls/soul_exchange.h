#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
}
namespace godhoodsystem {
struct panelInfo_duihun;
}
namespace shopsystem {
struct shopitem;
}
struct shop_itemDB;

// A soul that the chosen shop sells.
class ShenHunChangeItemData : public BQBaseData {
public:
    void show(const Ref<shop_itemDB>& goods, int32_t left, int32_t most);
    void ShowTips();  // opens the dialog that sells the soul

    Ref<Node> item_tf;
    Ref<Label> mNameLab, mDespLab, mPriceLab;
    Ref<TextureWidget> mPriceIcon;
    Callback<Ref<shop_itemDB>> buy;

private:
    Ref<shop_itemDB> goods_;
};

// The page 兑魂 with three shops that sell souls, each for a money of its own.
class ShenHunChangeData : public CustomBehavior {
public:
    void ClickTag(const Ref<Node>& tab);
    void ClickGetBtn();  // leads to where the money of the chosen shop comes from

    List<Ref<Sprite>> mTagBtnList;
    List<Ref<Node>> mRedPointList;
    Ref<ScrollView> mItemScrollView;
    Ref<Grid> mItemGrid;
    Ref<ShenHunChangeItemData> mItemBlueprint;
    Ref<Label> tips_lbl, mMoneyLab, mMaterialName;
    Ref<TextureWidget> mMaterialIcon;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showMoney(const Ref<godhoodsystem::panelInfo_duihun>& state);
    void showCounts(const Ref<shopsystem::shopitem>& counts);
    void showShop(int32_t tab);
    void showRedPoints();
    void refresh();
    void buy(const Ref<shop_itemDB>& goods);

    int32_t tab_ = 0, room_ = 0;
    // How many are left, and of how many, by the goods' ids.
    std::map<int32_t, std::pair<int32_t, int32_t>> counts_;
};
