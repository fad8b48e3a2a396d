#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"
#include "tables/DBVector3.h"

namespace engine {
class Grid;
class Label;
class TextureWidget;
}

// What a draw has won, and the button for another one like it.
class treasureHuntGetItemPanelData : public CustomBehavior {
public:
    // A map with "priceInfo", "nGetItem", "nType" and "nTreasureHuntType"; each may be missing.
    void Init(const Value& param) override;

    void AgainClick();
    void OnClickShowTip();  // of what a draw costs
    void ExitClick();
    void MaskClick();
    void CloseClick();

    Ref<TextureWidget> icon_tex;
    Ref<Label> price_lbl;
    Ref<Grid> item_tf;

private:
    void SetPriceIcon();
    void CreateItem(const List<int32_t>& types);

    DBVector3 priceInfo;  // draws, the type of the cost, its count
    int32_t nType = 0;    // the button of the draw
    int32_t nTreasureHuntType = 0;
};

// One of the rewards that a hunt shows.
class treasureHuntItemData : public Component {
public:
    void SetDB(const DBVector2& db, bool isBetter);  // type and count
    void CreateItem(int32_t typeId, int32_t num);

    Ref<Node> item_tf, highest_go;
};
