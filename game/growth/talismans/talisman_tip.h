#pragma once

#include "core/custom_behavior.h"
#include "growth/talismans/talisman.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class Table;
}
class ItemTipsGotoBtnData;
class MatTipButtonData;
struct ChangedItem;

// The parameter with which the tip opens.
struct LlingItemTipPanelData : Object {
    Ref<LianLingItemData> itemData;
    bool showIsRightBtn = false;  // whether the tip has buttons to wear, fuse and so on
};

// A row with one attribute. An auxiliary attribute also shows its trigram.
class LlItemTipAttrItemData : public Component {
public:
    void InitInfoShow(int32_t code, int64_t value, const Text& guaId);  // "" for no trigram

    Ref<Label> llItemTipAttr_lbl;
    Ref<Sprite> guaIcon_spr;
};

// The tip of a talisman. Its buttons wear, fuse, remodel or decompose the talisman.
class LLingItemTipPanelData : public CustomBehavior {
public:
    static void open(const Ref<LianLingItemData>& talisman, bool showRightBtn);

    void Init(const Value& param) override;
    void ClosePanel();

    Ref<Node> itemIcon_tf;
    List<Ref<Sprite>> stars;
    Ref<Label> itemName_lbl, typeDesc_lbl, condition_lbl, rolename_lbl;
    Ref<Table> sections_table;
    Ref<Grid> baseAttr_grid, fuJiaAttr_grid;
    Ref<Node> fuJiaAttr_go;
    Ref<Label> guaDesc_lbl;  // describes the chain with another trigram
    Ref<Sprite> guaIcon_spr, bg_spr;
    Ref<Grid> eventDownBtn_grid, gotoBtn_grid;
    Ref<MatTipButtonData> ItemTipsEventBtnPref;
    Ref<ItemTipsGotoBtnData> ItemTipsGotoBtnPref;
    Ref<LlItemTipAttrItemData> attrItemPre;

protected:
    void onCreate() override;

private:
    void itemChanged(const ChangedItem& change);
    void showHead();
    void showAttributes(const Ref<Grid>& grid, List<LianLingItemData::Attribute> attributes);
    void showChain();
    void showButtons();
    void ShowGoToPanelInfo(int32_t typeId);
    void layOut();

    Ref<LianLingItemData> talisman;
};
