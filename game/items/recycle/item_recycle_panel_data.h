#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "core/time/slots.h"
#include "items/chosen_piece.h"
#include "net/changed_item.h"

namespace engine {
class Grid;
class Sprite;
}
namespace InterMsg {
struct InterItem;
}
namespace itemRecycle {
struct S_C_NotifyMultRecycle;
struct S_C_RecyclePanel;
struct S_C_RecycleSucc;
}
class BagNullItemData;
class EQItemData;
class ThresholdSelector;

// The tabs 装备回收 and 道具回收, on which the player chooses items and recycles them.
class ItemRecyclePanelData : public CustomBehavior {
public:
    static constexpr int32_t equipment = 1, others = 2;  // the two tabs
    // While there is one, taps on items choose them.
    static inline Ref<ItemRecyclePanelData> Instance;

    // item_recycle_panel_data.cpp: the cells of the items, and which are chosen.
    void Init(const Value& param) override;
    void RefreshBag();
    void CheckShowData(int32_t pos);
    bool CheckShow(const Ref<InterMsg::InterItem>& item) const;
    void Add_DecomposeItem(int32_t pos);
    void Remove_DecomposeItem(int32_t pos);
    void CheckAllItem();  // chooses equipment by the thresholds
    void OneKeySelectClick();
    void OnRedPointFresh();
    void HelpClick();
    void TargetClick();

    // item_recycle_filters.cpp: the kind of equipment, and the thresholds.
    void BagTypeClick();
    void BagTypeMaskClick();
    void OnSelectBagType(const Ref<Node>& entry);
    void SetShowBag();
    void InitDefaultSetting();
    void OnSettingItemSelect(const Value& param);

    // item_recycle_totals.cpp: what the server offers, and the recycling itself.
    void SetInfo(const Ref<itemRecycle::S_C_RecyclePanel>& info);
    void SetCountDown(const Ref<itemRecycle::S_C_NotifyMultRecycle>& info);
    void RefreshMoney();
    void OneKeyRecycleClick();
    void CallBackSucc(const Ref<itemRecycle::S_C_RecycleSucc>& info);

    Ref<Node> equip_go, prop_go;
    // The cells and the slots of each tab.
    Ref<Grid> bag_tf, bagNull_tf, propBag_tf, propBagNull_tf;
    Ref<Grid> mItemTran, mItemBGTran;  // those of the tab that is shown
    Ref<Node> cachePool_tf;            // holds the cells that aren't shown
    Ref<EQItemData> mItemBlueprint;
    Ref<BagNullItemData> bagNullItemBlueprint;

    Ref<Label> bagType_lbl;
    Ref<Sprite> bagTypeArrow_spr;
    Ref<Node> bagTypeSelector_go, bagTypeItem_go;
    Ref<Grid> bagTypeItem_grid;
    Ref<Node> canSet_go;  // the thresholds
    Ref<Grid> selector_grid;
    Ref<ThresholdSelector> selectorBlueprint;

    // The totals in diamonds and in bound diamonds, and what is left of the allowances.
    Ref<Label> sum_lbl, sum2_lbl, downTip_lbl;
    Ref<Node> gou_go, rp_go;
    Ref<Node> multiple_go;
    Ref<Label> multiple_lbl, countDown_lbl, timeDes_lbl;

    int32_t type = equipment;
    // 0 is the hero's equipment, 1 the pets', and from 2 on that of the growth systems.
    int32_t bagType = 0;
    Map<int32_t, Ref<EQItemData>> AllItemDataInBag;
    Map<int32_t, ChosenPiece> selectDic;  // by position
    List<int32_t> selectList;             // the positions that the totals count
    Ref<itemRecycle::S_C_RecyclePanel> terms;
    // The share that is added to a total while the allowance lasts.
    float xianyuScale = 0, yuanbaoScale = 0;
    bool isInitDefaultSetting = false;

protected:
    void onCreate() override;

private:
    void onItemChange(const ChangedItem& change);
    void showThresholds();
    void showPeriod(int32_t multiple, int32_t seconds);
    void endPeriod();

    DeedSlot selling;
    CountdownSlot period{this};
    RefreshSlot lateTotals{this, &ItemRecyclePanelData::RefreshMoney};
};
