#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "growth/god_powers/god_power_part.h"

namespace GodPowerEquip {
struct S_C_GodPowerPanelData;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class Table;
}
namespace LogicLibrary {
class GodPowerEquipPanelLogic;
}
class AttributeRow;
class PubPowerData;
struct ChangedItem;
struct GodPowerSubSystemDB;

// The tab of a god power.
class GodPowerEquipTypeItemData : public BQBaseData {
public:
    void show(const Ref<GodPowerSubSystemDB>& power, bool isOpen, bool isChosen);
    void ItemClick();

    Ref<Sprite> bg_spr;
    Ref<Label> typeName_lbl;
    Ref<Node> lock_go, redPoint_go;
    Callback<Ref<GodPowerSubSystemDB>> choose;

private:
    Ref<GodPowerSubSystemDB> power_;
};

// A place for one of the ten pieces of a god power.
class GodPowerEquipPosData : public BQBaseData {
public:
    void show(const GodPowerPart& part);
    void ClickNameToGetEquip();
    void ClickQuickDressEquip();

    Ref<Node> item_tf, dressBtn, betterBtn;
    Ref<Label> posName, strLv;

private:
    GodPowerPart::Piece better_;
};

// A suit, with the pieces that are worn of it, and what it gives.
class GodPowerEquipSuitItemData : public BQBaseData {
public:
    void show(int32_t system, bool isSpecial);

    Ref<Label> suitName_lbl, members_lbl, bonus_lbl;
    Ref<Grid> attr_grid;
    Ref<AttributeRow> attr_pref;
};

// The page 神力. It shows the pieces that are worn of the chosen god power, its suits, and all that
// it gives.
class GodPowerEquipPanelData : public CustomBehavior {
public:
    void UpgradeClick();
    void UpPhaseClick();
    void HelpClick();
    // For scripts: returns the part of the piece that is worn at a position.
    static int32_t GetEquipPosInUI(int32_t pos);

    Ref<Grid> typeItem_grid;
    Ref<GodPowerEquipTypeItemData> typeItem_pref;
    List<Ref<GodPowerEquipPosData>> equipPos;
    Ref<Label> score_lbl;
    Ref<Node> power_tf, upgradeRP_go, upPhaseRP_go;
    Ref<ScrollView> attrAll_sv;
    Ref<Table> attrAll_tb;
    Ref<Grid> attrItem_grid;
    Ref<AttributeRow> attr_pref;
    Ref<Node> basicAttrNoTips_tf;
    Ref<GodPowerEquipSuitItemData> twoSuit, eightSuit;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void choose(const Ref<GodPowerSubSystemDB>& power);
    void changed();
    void itemsChanged(const ChangedItem& change);
    void refresh();
    void showPower();
    void askTotals();
    void showTotals(const Ref<GodPowerEquip::S_C_GodPowerPanelData>& totals);
    void openUpPhasePanel(int32_t page);

    Ref<LogicLibrary::GodPowerEquipPanelLogic> logic_;
    int32_t system_ = 0;  // the chosen god power, or 0 while none is open
    Ref<PubPowerData> power_;
    RefreshSlot redraw_{this, &GodPowerEquipPanelData::refresh};
};
