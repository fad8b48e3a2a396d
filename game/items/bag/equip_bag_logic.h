#pragma once

#include "items/bag/equip_bag_data.h"
#include "items/bag/item_store_logic.h"

namespace LogicLibrary {

// Shows the items of the bag, and opens the depot or the page for decomposing beside them.
class EquipBagLogic : public ItemStoreLogic {
public:
    // The server sorts the bag in this way after a decomposition.
    static constexpr int32_t afterDecomposing = 1000;

    EquipBagLogic();

    void Start();
    void ChangeButton() override;
    void CheckShowData(int32_t position) override;
    void Process_Item_Change(const ChangedItem& change) override;
    void Process_Item_Extra_Param_Common_Change_Ntfy(const Ref<InterMsg::InterItem>& item);
    void Sort_Item_Begin(int32_t kind);
    void Sort_Item_End(int32_t kind);

    void Click_Depot();
    void Click_DepotInDecompose();
    void Close_Depot();
    void Click_Shop();
    void Close_Shop();
    void Shop_Sell();  // shows only what can be decomposed
    void Shop_Buy();   // shows all items again
    void Click_Decompose(bool isOn);
    void Add_DecomposeItem(int32_t position);
    void Remove_DecomposeItem(int32_t position);
    void OnClickGoStronger(const ValueMap& click);

    Ref<EquipBagData> EquipBag;

private:
    void bind() override;
    void openSide(EventId show, float buttonsY);
    void closeSide(EventId close);
    void requestTags();
    void freshTags();

    RefreshSlot tags{this, &EquipBagLogic::freshTags};
};

}
