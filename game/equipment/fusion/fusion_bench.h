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

// A page on which pieces from a bag, and maybe some materials, become one better piece. At its left
// are the tiers of what can be made. Each tier has one formula for each worn position.
class FusionBenchData : public CustomBehavior {
public:
    using Item = Ref<InterMsg::InterItem>;
    using Formula = Ref<FusionSystemDB>;

    void Init(const Value& param) override;  // with a held item, opens at a formula that uses it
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
    Ref<Node> posEquip_tf;       // a child for each worn position, with the position as its name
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

    // The hero's equipment and that of pets differ in these.
    virtual void readFormulas() = 0;
    virtual int32_t positionOf(int32_t typeId) const = 0;
    virtual bool isPiece(int32_t typeId) const = 0;
    virtual bool uses(const FusionSystemDB& formula, const InterMsg::InterItem& piece) const = 0;
    // Returns the pieces that the formula takes and that aren't placed yet.
    virtual List<Item> candidates() const = 0;
    virtual bool canFuse(const FusionSystemDB& formula) const = 0;
    virtual Text lackOf(const FusionSystemDB& formula) const = 0;
    // Returns the materials that take places on the bench.
    virtual List<DBVector2> materials() const { return {}; }
    virtual bool isReady() const { return !want2MixPosList.empty(); }
    virtual void ShowEquipTargetData();
    virtual void ShowSuccessRate() {}

    // Adds a formula to a tier. Only the first one for each position counts.
    void enter(const Text& tier, int32_t position, const Formula& formula);
    Ref<LogicLibrary::MaterialSystemLogic> fusion;

    static constexpr int32_t dialogDepth = 20;

private:
    Text tierThatUses(const InterMsg::InterItem& piece) const;
    void showTiers(const Text& first);
    void OnEquipPhaseItemSelect(const Ref<MaterialPhaseItemData>& row);

    void showBench();
    void ShowEquipMatItemData();
    void ShowOwnerMatItemNum();
    void showPlaced();  // shows how many pieces are left, and the chance of success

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
