#pragma once

#include "items/bag/equip_depot_data.h"
#include "items/bag/item_store_logic.h"
#include "items/cells/held/swipe.h"

namespace LogicLibrary {

// Shows the items of the depot and turns its pages. Items are put in and taken out by taps on their
// cells (EQItemLogic).
class EquipDepotLogic : public ItemStoreLogic {
public:
    EquipDepotLogic();

    void Show_Depot();
    void Close_Depot();
    void ChangeButton() override;
    Vec3 SetTransformPos(int32_t index) const override;
    void Process_Item_Change(const ChangedItem& change) override;
    void Sort_Item_Begin(int32_t kind);
    void Sort_Item_End(int32_t kind);

    void PageUp();
    void PageDown();
    void DragStart();
    void DragEnd();
    void Click_Locked();

    Ref<EquipDepotData> EquipDepot;
    int32_t mPage = 0;
    float PageDistance = 540;
    // By page, the VIP level that opens it. Scripts may fill this.
    Map<int32_t, int32_t> mLockParam;

private:
    void bind() override;
    int32_t slotsPerPage() const;
    int32_t pageCount() const;
    void turnTo(int32_t page, float seconds);

    Swipe swipe;
};

}
