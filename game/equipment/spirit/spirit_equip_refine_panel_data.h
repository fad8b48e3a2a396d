#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "ui/kit/effect_slot.h"

class PubPowerData;
class SpiritEquipItemData;
class SpiritEquipLeftItemData;
struct spirit_equip_purifyDB;

// The page on which worn spirit equipment is purified, and spirit pieces in the bag are decomposed.
// Purifying can repeat by itself each second.
class SpiritEquipRefinePanelData : public Component, public Listener {
public:
    void RefineOnceClick();
    void RefineAutoClick();  // starts or stops the repeated purifying
    void GoBossClick();

    void BlueQuaSelectClick();
    void PurpleQuaSelectClick();
    void OrangeQuaSelectClick();
    void AllQuaSelectClick();
    void DecomposeClick();

    void Close();

    Ref<Grid> leftEquipGrid_grid;
    Ref<SpiritEquipLeftItemData> spiritEquipLeftItem_pref;
    Ref<Node> selected_tf;

    Ref<SpiritEquipItemData> spiritEquipItem_pref;
    Ref<Node> selectItemTrans_tf, previewTrans_tf, materialTrans_tf;
    Ref<Label> previewLabel_lbl;
    Ref<Node> successRate_go;
    Ref<Label> rate_lbl, putInTip_lbl;
    Ref<Node> attr_go;
    Ref<Grid> attrLines_grid;
    Ref<Label> selectAttrFirLabel_lbl, selectAttrSecLabel_lbl, selectAttrThiLabel_lbl,
        selectAttrPecLabel_lbl;
    // The values at the next level.
    Ref<Label> firAddAttr_lbl, secAddAttr_lbl, thiAddAttr_lbl, pecAddAttr_lbl;
    Ref<Node> fullLv_go;
    Ref<Node> powerTrans_tf, pubPower_pref;
    Ref<Node> goBoss_btn, refineOnce_btn, refineAuto_btn;
    Ref<Label> autoLabel_lbl;
    Ref<Sprite> canRefineEff_spr, refineEff_spr;

    Ref<Grid> bagItemBgTrans_tf, bagItemTrans_tf;
    Ref<Node> bagBg_go;
    Ref<Node> blueSelect_go, purpleSelect_go, orangeSelect_go, allSelect_go;
    Ref<Sprite> decomposeEff_spr;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Item = Ref<InterMsg::InterItem>;

    // spirit_equip_refine_panel_data.cpp
    void LeftItemClick();  // called when another place is chosen
    void showPlace();
    void RefreshMiddle(const Item& it);
    void RefreshAttr(const Item& it);
    void ItemChange(const ChangedItem& change);
    void ItemPurifyChange(const ValueMap& change);
    Item wornPiece() const;  // the piece that is shown, or none for an empty place
    void DoRefine();
    void refuse(const Text& reason);
    bool CheckIsAutoRefine() const;
    void setAutomatic(bool isOn);
    void RefineResult(const Ref<SpiritEquip::S_C_PurifySuccessInfo>& result);

    // refine_bag.cpp
    void InitBag();
    void SortBag();
    void finishListing();
    bool isListed(int32_t position) const;
    void CheckDecompose();
    void toggleFilter(int32_t quality);
    void ClearSelectState();
    void setFilter(int32_t quality);

    Ref<LogicLibrary::SpiritEquipPanelLogic> logic;
    List<Ref<SpiritEquipLeftItemData>> leftItemDataList;
    Ref<SpiritEquipItemData> selectItemData, nextLevelItemData;
    Ref<PubPowerData> powerData;
    Ref<Node> noEquipTipsGo;
    EffectSlot refineFailEff{this}, refineSuccessEff{this}, refineEff{this}, decomposeEff{this};
    bool isAuto = false;
    DeedSlot refining;
    RoutineSlot nextAttempt{this};

    bool isBagListed = false;
    int32_t filter = 0;                // the highest quality that is marked, or 0
    Map<int32_t, Item> needDecompose;  // the marked pieces by position, as the player saw them
    RefreshSlot sorting{this, &SpiritEquipRefinePanelData::SortBag};
};
