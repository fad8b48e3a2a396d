#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"

namespace engine {
class Grid;
class Label;
}
struct ItemParam;

// A row for a kind of food, with the experience that one piece gives.
class mountItemData : public Component {
public:
    void SetInfo(const DBVector2& food);
    void UseClick();

    Ref<Label> addExp_lbl;
    Ref<Node> item_tf;

private:
    Ref<ItemParam> itemParam;
};

// The choice of food, over the mount's page. A tap on a row feeds all food of that kind, the button
// all food of every kind.
class mountUseTipData : public BQBaseData {
public:
    void SetInfo(const Text& foods);  // pairs of an item and its experience
    void UseAllClick();
    void CloseClick();

    Ref<Grid> item_grid;
    Ref<mountItemData> item_pref;
    Callback<> callback;  // feeds all food of every kind

protected:
    void onEnable() override;
    void onDisable() override;
};
