#pragma once

#include "core/custom_behavior.h"
#include "economy/auction/market/auction_category.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}

// One kind of goods, below its button in the tree.
class SmallTagItemData : public CustomBehavior {
public:
    void show(const AuctionCategory& category);
    void markChosen(bool isChosen);
    void SetRedPoint(bool isOn);
    void SetNum(int32_t goods);
    void SmallTagItemOnClick();

    Callback<> chosen;
    int32_t code = 0;

    Ref<Sprite> ground_btn;
    Ref<Label> lab_lbl, mOnSaleNumLab;
    Ref<Node> redPoint_spr;
};

// A button of the tree, which unfolds its kinds of goods.
class AuctionTagItemData : public CustomBehavior {
public:
    using Chosen = Callback<AuctionCategory>;

    void InitData(const auction_tag_defDB& row, const Chosen& chooseOne);
    void markChosen(bool isChosen);
    void unfold(bool isUnfolded);
    bool isUnfolded() const;
    void UpdateRedPoint(const List<int32_t>& codes);
    void ClickBtnEvent();

    Callback<> chosen;
    Text name;
    std::vector<AuctionCategory> categories;

    Ref<Sprite> ground_btn, arrow_spr;
    Ref<Label> mBtnTextLab;
    Ref<Grid> grid_grid;
    Ref<SmallTagItemData> small_pref;
    Ref<Node> redpoint_go;
};

// The same kind in the middle of the page, with its picture, where no goods are listed for all
// kinds together.
class AuctionTagChildItemData : public CustomBehavior {
public:
    void InitData(const AuctionCategory& category);
    void SetNum(int32_t goods);
    void ClickEvent();

    Callback<> chosen;
    int32_t code = 0;

    Ref<Label> mTagNameLab, mOnSaleNumLab;
    Ref<TextureWidget> mIteTex;
    Ref<Sprite> mQuaBg;
};
