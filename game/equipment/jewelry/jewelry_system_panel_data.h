#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"
#include "equipment/jewelry/jewelry_rows.h"
#include "items/chosen_piece.h"
#include "ui/kit/effect_slot.h"

namespace EquipFusion {
struct S_C_ReqOrnamentFusion;
}
namespace LogicLibrary {
class MaterialSystemLogic;
}
class MaterialBagItemData;

// The page on which a piece of jewelry, or a guard, becomes the next one of its chain.
class JewelrySystemPanelData : public CustomBehavior {
public:
    // The parameter is the function of the page: 1342 for jewelry, and another one for guards.
    void Init(const Value& param) override;

    void ClassClick();
    void QualityClick();
    void UpClick();
    void CloseBag();
    void HelpClick();

    Ref<Sprite> class_btn, quality_btn;
    Ref<Node> classRp_go, qualityRp_go;
    Ref<Grid> item_tf;
    Ref<jewelryItemData> jewelryItem_pref;
    Ref<Node> itemSelect_tf;

    Ref<Node> consumeItem_tf;  // a child for the piece, then one for each material
    Ref<Node> jewelryConsumeItem_pref;
    Ref<Node> getItem_tf, finished_go;
    Ref<Label> limi_lbl, up_lbl;
    Ref<Node> up_btn, upRp_go;
    Ref<Sprite> eff_spr;

    Ref<Node> bagSelector_go;
    Ref<Label> noBagItemTip_lbl;
    Ref<Grid> bagItem_grid;
    Ref<MaterialBagItemData> materialBagItem_pref;

protected:
    void onCreate() override;

private:
    enum Kind { Class = 1, Quality };
    struct Step {
        int32_t result = 0;  // 0 if the chain ends here
        int32_t level = 0;
        List<DBVector2> materials;
    };

    bool isJewelry() const;
    void ClickTypeBtn(int32_t kind);
    void OnRowClick(const Ref<jewelryItemData>& row);
    void CreateLeftItem();
    void SetUI();
    int32_t positionToUse() const;
    Step nextStep() const;
    Text requirement(const Step& step) const;
    bool canStep(int32_t itemId) const;
    void RefreshRp();
    void ShowBagSelector(const Value& slot);
    void OnBagRowClick(const Ref<MaterialBagItemData>& row);
    void Result_Jewelry(const Ref<EquipFusion::S_C_ReqOrnamentFusion>& result);

    Ref<LogicLibrary::MaterialSystemLogic> systemLogic;
    int32_t systemUid = 0;
    int32_t typeID = Class;
    Ref<jewelryItemData> selectItemData;
    Ref<jewelryConsumeItemData> consumeItem;
    List<Ref<jewelryConsumeItemData>> consumitemList;
    ChosenPiece chosenJewel;  // the piece of the bag that is used up instead of the worn one
    DeedSlot fusing;          // waits for the result of a jewelry fusion
    DeedSlot raising;         // waits until the worn guard has changed
    EffectSlot outcome{this};
};
