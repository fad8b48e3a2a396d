#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"
#include "tables/DBVector3.h"

namespace engine {
class Grid;
class Label;
class TextureWidget;
}

// The panel that shows what a draw has won. Its button draws once more in the same way.
class treasureHuntGetItemPanelData : public CustomBehavior {
public:
    // The parameter is a map with "priceInfo", "nGetItem", "nType" and "nTreasureHuntType". Each
    // may be missing.
    void Init(const Value& param) override;

    void AgainClick();
    void OnClickShowTip();  // shows the tip of the item that a draw costs
    void ExitClick();
    void MaskClick();
    void CloseClick();

    Ref<TextureWidget> icon_tex;
    Ref<Label> price_lbl;
    Ref<Grid> item_tf;

private:
    void SetPriceIcon();
    void CreateItem(const List<int32_t>& types);

    DBVector3 priceInfo;  // number of draws, type and count of the item that they cost
    int32_t nType = 0;    // the button that was pressed, 1 to 3
    int32_t nTreasureHuntType = 0;
};

// One of the rewards that a hunt shows.
class treasureHuntItemData : public Component {
public:
    void SetDB(const DBVector2& db, bool isBetter);  // db: item type and count
    void CreateItem(int32_t typeId, int32_t num);

    Ref<Node> item_tf, highest_go;
};
