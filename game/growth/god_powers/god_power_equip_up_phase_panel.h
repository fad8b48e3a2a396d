#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "growth/god_powers/god_power_part.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
class AttributeRow;
class PubPowerData;
struct ChangedItem;

// A row for one of the ten parts, with the piece that is worn there, or could be.
class GodPowerEquipUpItemData : public BQBaseData {
public:
    void InitData(int32_t partNumber, int32_t position, int32_t system);
    void ItemClick();
    void DressEquipClick();

    Ref<Node> item_tf, dress_btn, select_go, redPoint_go;
    Ref<Label> partName_lbl, equipName_lbl;
    Callback<int32_t> choose;

private:
    int32_t part_ = 0;
    GodPowerPart::Piece offered_;
};

// The dialog 神力装备, which strengthens the pieces of a god power and raises them to their next
// phases.
class GodPowerEquipUpPhasePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a map of "systemID", and "tag" for the page
    void StrengthenTagClick();
    void UpPhaseTagClick();
    void StrengthenClick();
    void UpPhaseClick();
    void Close();

    Ref<Grid> part_grid;
    Ref<GodPowerEquipUpItemData> part_pref;
    Ref<Sprite> strengthenTag_spr, upPhaseTag_spr;
    Ref<Node> strengthenRp_go, upPhaseRp_go;
    Ref<Node> noEquip_tf, strengthen_go, upPhase_go;
    Ref<AttributeRow> attr_pref;

    Ref<Node> power_tf, strItem_tf, strengthen_btn, topLevel_go;
    Ref<Label> level_lbl, milestone_lbl, phaseTip_lbl;
    Ref<Grid> strAttr_grid, strCost_grid;

    Ref<Node> wornItem_tf, nextItem_tf, upPhase_btn, topPhase_go;
    Ref<Grid> wornAttr_grid, nextAttr_grid, upCost_grid;
    Ref<Label> need_lbl, topPhase_lbl;

protected:
    void onCreate() override;

private:
    enum Page { Strengthening = 1, Raising };

    void showPage(Page page);
    void choose(int32_t part);
    void redrawSoon();
    void itemsChanged(const ChangedItem& change);
    void refresh();
    void showStrengthenData();
    void showUpPhaseData();
    GodPowerPart chosen() const { return {system_, part_}; }

    int32_t system_ = 0, part_ = 1;
    Page page_ = Strengthening;
    Ref<PubPowerData> power_;
    RefreshSlot redraw_{this, &GodPowerEquipUpPhasePanelData::refresh};
};
