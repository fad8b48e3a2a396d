#pragma once

#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"

// One of the eight places in the list of the purifying page.
class SpiritEquipLeftItemData : public Component, public Listener {
public:
    using Item = Ref<InterMsg::InterItem>;

    void InitPos(int32_t pos);
    void CheckPos();                                // shows what is worn there now
    void InitSelectTrans(const Ref<Node>& select);  // the marker, which all rows share
    void ChangePurifyLevel(int32_t level);
    void showChosen();
    bool IsSelected() const;
    // Returns the worn piece, or for an empty place the least piece that belongs there.
    Item GetInterItem() const;

    void IconClick();
    void LeftItemClick();

    Ref<Sprite> bg_spr, iconBg_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> itemName_lbl, upgrade_lbl;
    Ref<Label> lockCondition_lbl;  // why the piece can't be purified
    Ref<Node> lock_go, redPoint_go;

    int32_t mPosition = 0;
    bool hasEquip = false, canRefine = false;

protected:
    void onCreate() override;

private:
    void RefreshRedPoint(const ChangedItem& change);
    void SetRedPoint();
    Text obstacle() const;

    Item mInterItem;
    Ref<Node> select;
};
