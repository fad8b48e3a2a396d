#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "tables/DBVector2.h"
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
class MaterialBagItemData;
class MaterialEquipMatItemData;
class MaterialPhaseItemData;
struct ChangedItem;
struct FusionSystemDB;

// A page on which pieces from a bag, and maybe some materials, become one better piece. Its
// formulas are listed by the tier of the result, and have a place for each position.
class FusionBenchData : public CustomBehavior {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Formula = Ref<FusionSystemDB>;

    void Init(const Value& param) override;  // a held item: opens at what it can become
    void ClickEquipPos(int32_t position);
    void OneKeyAddClick();
    void EquipMergeClick();
    void Undress();
    void CloseBagClick();

    Ref<MaterialPhaseItemData> materialPhaseItem_pref;
    Ref<MaterialEquipMatItemData> materialEquipMatItem_pref;
    Ref<MaterialBagItemData> materialBagItem_pref;
    Ref<ScrollView> item_sv, bagItem_sv;
    Ref<Grid> item_grid, bagItem_grid;
    Ref<Node> select_go, posEquipSelect_go;
    Ref<Node> posEquip_tf;       // a child for each position, named by it
    Ref<Node> equipMatItems_tf;  // a child for each place of a formula
    Ref<Node> targetEquipItem_tf, bagSelector_go;
    Ref<Label> ownerMatNum_lbl, noBagItemTip_lbl;
    Ref<Sprite> sucessEff;
    Text sucessEffName = "shengxinghechengchenggong_effect",
         failEffName = "shengxinghechengsshibai_effect";

    Map<Text, Map<int32_t, Formula>> equipFusionSystemDBDic;  // by tier, then by position
    Ref<MaterialPhaseItemData> curSelectPhaseItem;
    Formula currentEquipConfig;
    int32_t curSelectEquipPos = 0, currentEquipIndex = -1;
    List<Ref<MaterialEquipMatItemData>> equipMatItemList;
    List<int32_t> want2MixPosList;  // where the placed pieces lie, in the order of placing

protected:
    void onCreate() override;

    // What the kinds of equipment differ in.
    virtual void readFormulas() = 0;
    virtual int32_t positionOf(int32_t typeId) const = 0;
    virtual bool isPiece(int32_t typeId) const = 0;
    virtual bool uses(const FusionSystemDB& formula, const InterMsg::InterItem& piece) const = 0;
    virtual List<Item> candidates() const = 0;  // what the formula takes, and isn't placed yet
    virtual bool canFuse(const FusionSystemDB& formula) const = 0;
    virtual Text lackOf(const FusionSystemDB& formula) const = 0;
    virtual List<DBVector2> materials() const { return {}; }  // that take places
    virtual bool isReady() const { return !want2MixPosList.empty(); }
    virtual void ShowEquipTargetData();
    virtual void ShowSuccessRate() {}

    void enter(const Text& tier, int32_t position, const Formula& formula);  // the first one counts
    Ref<LogicLibrary::MaterialSystemLogic> fusion;

    static constexpr int32_t dialogDepth = 20;

private:
    Text tierThatUses(const InterMsg::InterItem& piece) const;
    void showTiers(const Text& first);
    void OnEquipPhaseItemSelect(const Ref<MaterialPhaseItemData>& row);

    void showBench();
    void ShowEquipMatItemData();
    void ShowOwnerMatItemNum();
    void showPlaced();  // how many, and how surely they fuse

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

    EffectSlot outcome{this};
    DeedSlot fusing;
    RefreshSlot refresh{this, &FusionBenchData::RefreshTargetData};
    RefreshSlot redPoints{this, &FusionBenchData::checkRedPoints};
};
