#pragma once

#include "equipment/decompose/threshold_selector.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {
struct InterItem;
}
namespace LogicLibrary {
class EquipShopLogic;
}
class BagNullItemData;

// The page beside the bag on which items are decomposed: thresholds that choose them, what the
// chosen ones yield, and the switch that lets the server destroy such items as they come.
class EquipShopData : public BQBaseData {
public:
    static inline Ref<EquipShopData> Instantiate;

    // Whether the thresholds in force choose the item.
    static bool CheckDecomposeCondition(const Ref<InterMsg::InterItem>& item);

    void Reset();  // shows the settings
    void OnSettingItemSelect(const Value& param);
    void OnAutoTickClick();

    void Buy_Click();
    void DecomposeAll_Click();
    void Set_Click();
    void DragStart();
    void DragEnd();

    Ref<Node> mObj;           // the whole page, which slides in beside the bag
    Ref<Node> mDecomposeTip;  // the part of the page that is hidden while it shows goods
    Ref<Grid> selector_grid;
    Ref<ThresholdSelector> selectorBlueprint;
    Ref<Node> autoBrokenTick;
    Ref<Node> mPageAnim, BrokenItemTipsWord;  // the yield, or the hint in its place
    Ref<Grid> mDecomposeItemTran, mItemBGTran;
    Ref<BagNullItemData> bagNullItemBlueprint;

    // While this is true, a tap on a cell of the bag chooses its item.
    bool isDecomposeOpen = false;
    Ref<LogicLibrary::EquipShopLogic> equipShopLogic;
    DataCallLogic LogicOnDestroy, LogicBuy_Click, LogicDecomposeAll_Click, LogicSet_Click,
        LogicDragStart, LogicDragEnd;

protected:
    void onCreate() override;
    void onDestroy() override;
};
