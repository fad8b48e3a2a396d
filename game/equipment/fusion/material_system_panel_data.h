#pragma once

#include "core/time/answer_slot.h"
#include "equipment/fusion/material_rows.h"

class CountPicker;
namespace engine {
class Grid;
class ScrollView;
}
namespace Fusionsystem {
struct Fusionsystem;
}

// Merges materials into better ones, by a formula and as often as the player chooses.
class MaterialSystemPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // with an item type, opens at a formula that uses it

    void MergeClick();
    void UpArrowClick();
    void DownArrowClick();

    Ref<MaterialTypeItemData> materialTypeItem_pref;
    Ref<MaterialItemData> materialItem_pref;
    Ref<MaterialCostSlot> costSlot_pref;
    Ref<ScrollView> item_sv;
    Ref<Node> typeItem_grid, item_grid;
    Ref<Grid> cost_grid;
    Ref<Sprite> rbEffect_spr;
    Ref<Node> targetItem_tf;
    Ref<Label> targetItemName_lbl;
    Ref<CountPicker> mergeNum;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void InitMatTypeItems();
    void OnMatTypeItemSelect(const Ref<MaterialTypeItemData>& row);
    void ShowMaterialData(bool open);
    void placeRows();
    void scrollToOpenType();
    void OnMatItemSelect(const Ref<MaterialItemData>& row);
    void ShowConsumeData();
    void ShowTargetData();
    // Offers as many merges as there are materials for, and chooses `count`.
    void SetSelectItemInfo(int32_t count);
    void CheckRedPoint();
    void UpdateMaterialResult(const Ref<Fusionsystem::Fusionsystem>& result);
    void Process_Item_Change(const ChangedItem& change);
    void countAgain();

    int32_t initItemId = 0;
    List<Ref<MaterialTypeItemData>> matTypeItemList;
    Ref<MaterialTypeItemData> preMatTypeItem;
    int32_t currentMatTypeID = -1;
    Ref<FusionSystemDB> currentMatConfig;
    int32_t maxNum = 0;  // -1 for a formula without materials
    DeedSlot merging;
    EffectSlot glow{this};
    RefreshSlot scroll{this, &MaterialSystemPanelData::scrollToOpenType};
};
