#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"

namespace engine {
class Grid;
class Label;
}
struct ItemParam;

// What a mount eats, with the experience that one of it gives.
class mountItemData : public Component {
public:
    void SetInfo(const DBVector2& food);
    void UseClick();

    Ref<Label> addExp_lbl;
    Ref<Node> item_tf;

private:
    Ref<ItemParam> itemParam;
};

// The food, over the mount's page: a tap feeds all of one kind, the button all of every kind.
class mountUseTipData : public BQBaseData {
public:
    void SetInfo(const Text& foods);  // pairs of an item and its experience
    void UseAllClick();
    void CloseClick();

    Ref<Grid> item_grid;
    Ref<mountItemData> item_pref;
    Callback<> callback;  // feeds all

protected:
    void onEnable() override;
    void onDisable() override;
};
