#pragma once

#include "core/custom_behavior.h"
#include "economy/auction/market/auction_category.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}

// A kind of goods in the tree at the left, below the button that unfolds it.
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

// A button of the tree at the left. A tap on it unfolds its kinds of goods.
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

// A kind of goods as a tile with a picture. Announced goods can be listed only one kind at a time,
// so their page shows such tiles until the player has chosen a kind.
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
