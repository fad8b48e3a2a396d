#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
class BagNullItemData;
class EQItemData;

// What the bag and the depot have in common: tabs, and a grid of slots with the items on them.
class ItemStoreView : public BQBaseData {
public:
    void Click_All();
    void Click_Equip();
    void Click_Item();
    void Click_BaoXiang();
    void Click_Refresh();  // sorts the items

    Ref<EQItemData> mItemBlueprint;
    Ref<BagNullItemData> bagNullItemBlueprint;
    Ref<Node> mItemTran, mItemBGTran;  // the parents of the items' cells and of the slots
    Ref<Grid> itemBGGrid;              // has the size of a slot, and how many a row has
    List<Ref<Sprite>> mButtonBG;       // the tabs, in the order of ItemStoreLogic::ShowType

    DataCallLogic LogicStart, LogicOnDestroy, LogicClick_All, LogicClick_Equip, LogicClick_Item,
        LogicClick_BaoXiang, LogicClick_Refresh;

protected:
    void onStart() override;
    void onDestroy() override;
};
