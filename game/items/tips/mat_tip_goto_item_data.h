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
    void SetData(const Ref<system_openDB>& db, const Text& entry);      // as ItemSource reads it
    void SetIconInfo(const Ref<system_openDB>& db, const Text& entry);  // for scripts to fill
    void OnBgClick();
    int32_t GetBuyLimit(const Text& buyData);

    Ref<Label> name_lbl;
    Ref<Sprite> iconSpr;
    Ref<TextureWidget> iconTex;

    Text btName, param, buydate;
    int32_t uid = 0;
    int32_t itemID = 0;      // what is bought where the entry names only a shop
    bool closesAll = false;  // before it leads there
};

// Its function exists, and the hero has come as far.
bool isSourceShown(int32_t itemType, const Text& entry);

// A row for each place where the item can be had, as far as the hero has come.
List<Ref<MatTipGotoItemData>> showItemSources(const AnyNode& grid,
                                              const Ref<MatTipGotoItemData>& blueprint,
                                              const itemdefDB& item);
