#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "core/time/slots.h"
#include "net/changed_item.h"
#include "net/client_state.h"

namespace engine {
class Grid;
}
class BagNullItemData;
class PubItemInitData;

// The warehouse of a treasure hunt, where prizes lie until the player takes them into his bag. Its
// parameter is the type of the hunt: 1 for equipment, 2 for dragons.
class treasurehuntWarehousePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;

    void PutToDepot(int32_t pos);  // takes one item into the bag
    void TalkoutClick();           // takes all items into the bag
    void ClearupClick();           // sorts the warehouse
    void OnClickClose();

    void Process_Item_Change(const ChangedItem& change);
    void Sort_Item_Begin(int32_t bag);
    void Sort_Item_End(int32_t bag);

    Ref<Node> bg_tf;
    Ref<Grid> nullitem_tf;  // the slots
    Ref<BagNullItemData> BagNullItem_pref;

protected:
    void onCreate() override;

private:
    Routine CreateItem();
    void RefreshBag();
    void showAt(int32_t position);
    void ShowTip(int32_t position);

    int32_t nTreasureHuntType = 1;
    int32_t bagType = 2;     // 2 for equipment, 3 for dragons
    int32_t posNum = 2000;   // the warehouse's first position
    ItemsByPosition Dic;     // the items in the warehouse
    bool inSorting = false;  // while the server sends the sorted items
    DeedSlot sorting;
    List<Ref<BagNullItemData>> bagNullItemList;
    Map<int32_t, Ref<PubItemInitData>> AllItemDataInBag;  // icons, by position
    RoutineSlot createItemCor{this};
    RefreshSlot refresh{this, &treasurehuntWarehousePanelData::RefreshBag};
};
