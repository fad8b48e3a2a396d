#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/effect_slot.h"

namespace EquipFusion {
struct S_C_EquipFusionResult;
}
namespace InterMsg {
struct InterItem;
}
namespace LogicLibrary {
class MaterialSystemLogic;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
}
class AttrButeTipData;
class MaterialBagItemData;
class MaterialEquipMatItemData;
class MaterialPhaseItemData;
struct ChangedItem;
struct FusionSystemDB;

// The page on which pieces from the bag, and some materials, become one piece of god equipment. Its
// formulas are listed by the tier of the result, and have a place for each worn position.
class GodEquipPanelData : public CustomBehavior {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Formula = Ref<FusionSystemDB>;

    void Init(const Value& param) override;  // a held item: opens at what it can become
    void ClickEquipPos(int32_t position);
    void OneKeyAddClick();
    void EquipMergeClick();
    void Undress();
    void OpenTargetPanelClick();
    void CloseBagClick();
    void HelpClick();

    Ref<MaterialPhaseItemData> materialPhaseItem_pref;
    Ref<MaterialEquipMatItemData> materialEquipMatItem_pref;
    Ref<MaterialBagItemData> materialBagItem_pref;
    Ref<Node> attrButeTip_pref;
    Ref<ScrollView> item_sv, bagItem_sv;
    Ref<Grid> item_grid, bagItem_grid;
    Ref<Node> select_go, posEquipSelect_go;
    Ref<Node> posEquip_tf;       // a child for each position, named by it
    Ref<Node> equipMatItems_tf;  // a child for each place of a formula
    Ref<Node> targetEquipItem_tf, targetEquipStar_go, targetRedpoint, bagSelector_go;
    Ref<Label> successRate_lbl, ownerMatNum_lbl, noBagItemTip_lbl;
    Ref<Sprite> sucessEff;
    Text sucessEffName = "shengxinghechengchenggong_effect",
         failEffName = "shengxinghechengsshibai_effect";

    Map<Text, Map<int32_t, Formula>> equipFusionSystemDBDic;  // by tier, then by position
    Ref<MaterialPhaseItemData> curSelectPhaseItem;
    Formula currentEquipConfig;
    int32_t curSelectEquipPos = -4, currentEquipIndex = -1;
    List<Ref<MaterialEquipMatItemData>> equipMatItemList;
    List<int32_t> want2MixPosList;  // where the placed pieces lie, in the order of placing

protected:
    void onCreate() override;
    void onEnable() override;

private:
    void readFormulas();
    Text tierThatUses(const InterMsg::InterItem& piece) const;
    void showTiers(const Text& first);
    void OnEquipPhaseItemSelect(const Ref<MaterialPhaseItemData>& row);

    void showBench();
    void ShowEquipTargetData();
    void ShowEquipMatItemData();
    void ShowSuccessRate();
    void ShowOwnerMatItemNum();

    List<Item> candidates() const;
    void OnEquipMatItemSelect(const Ref<MaterialEquipMatItemData>& slot);
    void ShowBagSelector();
    void OnEquipBagItemSelect(const Ref<MaterialBagItemData>& row);
    void place(int32_t bagPosition, const Ref<MaterialEquipMatItemData>& slot);
    bool isAsShown() const;
    void UpdateEquipResult(const Ref<EquipFusion::S_C_EquipFusionResult>& result);

    void Process_Item_Change(const ChangedItem& change);
    void RefreshTargetData();
    void checkRedPoints();
    void CheckRedPoint();
    void CheckPosEquipRedPoint();
    void OnFreshRedPoint();

    Ref<LogicLibrary::MaterialSystemLogic> fusion;
    Ref<AttrButeTipData> attriButeTip;
    EffectSlot outcome{this};
    RoutineSlot answerDue{this};
    RefreshSlot refresh{this, &GodEquipPanelData::RefreshTargetData};
    RefreshSlot redPoints{this, &GodEquipPanelData::checkRedPoints};
};
