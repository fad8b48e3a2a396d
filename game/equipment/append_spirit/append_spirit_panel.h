#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "equipment/common/worn_list.h"
#include "ui/kit/effect_slot.h"

namespace EquipAppendSpirit {
struct S_C_AppendSpiritResult;
}
namespace LogicLibrary {
class EquipSystemLogic;
}
struct EquipAppendSpiritDB;

// The page on which a worn piece takes more spirit, a level at a time.
class EquipAppendSpiritPanelData : public CustomBehavior {
public:
    void MergeClick();
    void HelpClick();

    Ref<WornList> wornList;
    Ref<Node> playerEquipPanel_go, noPlayerEquipPanel_go;
    // The piece with its next spirit level, the piece as it is, and the material.
    Ref<Node> targetItem_tf, matItem1_tf, matItem2_tf;
    Ref<Sprite> effect_spr, targetEffect_tf, effect1_tf, sucessEff;
    Ref<Node> FullLevelGo, merge_btn;
    Ref<Label> currentStatus_lbl, currentAttri_lbl, nextStatus_lbl, nextAttri_lbl;
    Text sucessEffName;
    float delayInactiveSuccessEff = 0;  // seconds

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Item = Ref<InterMsg::InterItem>;
    using Level = Ref<EquipAppendSpiritDB>;
    // Returns the table's row for the piece, or none.
    static Level levelOf(const Item& piece, int32_t spiritLevel);

    void Select_Equip(const EquipChoice& choice);
    void UpdateAppendSpiritResult(const Ref<EquipAppendSpirit::S_C_AppendSpiritResult>& result);
    void Process_Item_Change(const ChangedItem& change);

    void ShowPlayerEquipData();
    void chooseFirst();
    void choose(const Item& piece);  // without a piece, shows the empty page
    void ShowEquipSpiritData();
    void ShowTargetData(bool goesOn);
    void ShowConsumeData(const Level& level);
    void ShowAttributeData();
    void ShowCurrentAttributeData(const EquipAppendSpiritDB& level);
    void ShowNextAttributeData(const EquipAppendSpiritDB& level);

    Ref<LogicLibrary::EquipSystemLogic> logic;
    Item currentPlayerEquip;
    DeedSlot merging;
    Ref<Node> noTipsGo;
    EffectSlot forgeGlow{this}, targetGlow{this}, pieceGlow{this}, success{this};
};
