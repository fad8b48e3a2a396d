#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/held/swipe.h"
#include "net/changed_item.h"

class EQItemData;

class TreasureDepotCell : public Component {
public:
    void show(int32_t position);  // -1: no item

    Ref<EQItemData> item_pref;

private:
    Ref<EQItemData> item_;
};

// The depot (宝藏仓库) where treasures lie until the player takes them out. It has four filters,
// and five pages that are turned by swipes.
class TreasureDepotData : public CustomBehavior {
public:
    void Click_All();
    void Click_Equip();
    void Click_Gem();
    void Click_Item();
    void Click_Refresh();  // sorts the depot
    void Click_OneKey();   // takes all items out
    void Param_Click();
    void Close_Click();
    void DragStart();
    void DragEnd();

    Ref<Grid> mItemTran;
    Ref<TreasureDepotCell> mItemBlueprint;
    List<Ref<Sprite>> mButtonBG;
    Ref<Label> page_lbl;
    Ref<Label> gold_lbl, diamond_lbl, boundDiamond_lbl;

protected:
    void onCreate() override;

private:
    enum Filter { All, Equipment, Gems, Things };

    void PageUp();
    void PageDown();
    void Process_Item_Change(const ChangedItem& change);
    void Sort_Item_End(int32_t bag);
    void showMoney();
    void choose(Filter filter);
    void showPage();
    List<int32_t> positions() const;  // -1: an empty place
    bool passes(int32_t typeId) const;

    Filter mShowType = All;
    int32_t mPage = 0;
    DeedSlot sorting;
    Swipe swipe;
};
