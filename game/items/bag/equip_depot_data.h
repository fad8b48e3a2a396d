#pragma once

#include "items/bag/item_store_view.h"

// The depot, which slides in beside the bag. Its pages are turned by swipes.
class EquipDepotData : public ItemStoreView {
public:
    static inline Ref<EquipDepotData> Instantiate;  // while it is open

    void Click_Locked();
    void DragStart();
    void DragEnd();

    Ref<Node> mObj;       // all that slides in
    Ref<Node> mPageAnim;  // the pages, side by side
    Ref<Label> page_lbl;
    bool depotIsOpen = false;

    DataCallLogic LogicClick_Locked, LogicDragStart, LogicDragEnd;

protected:
    void onCreate() override;
};
