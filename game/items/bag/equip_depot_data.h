#pragma once

#include "items/bag/item_store_view.h"

// The depot, which slides in beside the bag. Its pages are turned by swipes.
class EquipDepotData : public ItemStoreView {
public:
    static inline Ref<EquipDepotData> Instantiate;  // the depot while it is open, else none

    void Click_Locked();
    void DragStart();
    void DragEnd();

    Ref<Node> mObj;       // holds all of the depot as it slides in
    Ref<Node> mPageAnim;  // the pages, side by side
    Ref<Label> page_lbl;
    bool depotIsOpen = false;

    DataCallLogic LogicClick_Locked, LogicDragStart, LogicDragEnd;

protected:
    void onCreate() override;
};
