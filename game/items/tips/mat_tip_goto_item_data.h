#pragma once

#include "engine/names.h"
#include "ui/kit/any_node.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
struct itemdefDB;
struct system_openDB;

// A row beside an item's tip, which leads to a place where the item can be had.
class MatTipGotoItemData : public Component {
public:
    // `entry` has the form that ItemSource reads.
    void SetData(const Ref<system_openDB>& db, const Text& entry);
    void SetIconInfo(const Ref<system_openDB>& db, const Text& entry);  // for scripts to fill
    void OnBgClick();
    int32_t GetBuyLimit(const Text& buyData);

    Ref<Label> name_lbl;
    Ref<Sprite> iconSpr;
    Ref<TextureWidget> iconTex;

    Text btName, param, buydate;
    int32_t uid = 0;
    int32_t itemID = 0;      // the type to buy if the entry names only a shop
    bool closesAll = false;  // whether a tap closes all panels first
};

// Returns whether the source's function exists, and whether the hero has reached the source.
bool isSourceShown(int32_t itemType, const Text& entry);

// Shows a row for each place where the item can be had, as far as the hero has come.
List<Ref<MatTipGotoItemData>> showItemSources(const AnyNode& grid,
                                              const Ref<MatTipGotoItemData>& blueprint,
                                              const itemdefDB& item);
