#pragma once

#include "core/time/answer_slot.h"
#include "core/time/slots.h"
#include "items/bag/item_store_view.h"
#include "net/changed_item.h"
#include "net/client_state.h"

namespace LogicLibrary {

// Keeps the cells of the bag or the depot in step with the items there. The tab 全部 shows every
// item on its own slot; the other tabs put their items side by side.
class ItemStoreLogic : public ViewLogic<ItemStoreView> {
public:
    enum class ShowType { All, Equipment, Items, Boxes, Decomposable };

    void CreateSlot();
    void SlotAdd();
    void CreatePageItem();  // fills the grid over several frames
    void SetIndexDic();
    int32_t GetIndex(int32_t position) const;
    virtual Vec3 SetTransformPos(int32_t index) const;
    virtual void CheckShowData(int32_t position);
    virtual void Process_Item_Change(const ChangedItem& change);

    void Click_All();
    void Click_Equip();
    void Click_Item();
    void Click_BaoXiang();
    void Click_Refresh();
    virtual void ChangeButton() = 0;
    void SetButtonBG();
    void OnDestroy();

    ShowType mShowType = ShowType::All;
    Map<int32_t, int32_t> IndexDic;  // by position, the place of each item in the tab's grid
    List<Ref<BagNullItemData>> bagNullItemList;
    bool inSorting = false;

protected:
    // What differs between the bag and the depot.
    struct Store {
        ItemsByPosition ClientState::* items;
        int32_t firstPosition;
        int32_t (*size)();
        int32_t (*openedSlots)();
        int32_t sortKind;
        int32_t cellsPerFrame;
    };

    ItemStoreLogic(const char* awakeEvent, const Store& store);
    void bind() override;
    void showTab(ShowType type);

    Map<int32_t, Ref<EQItemData>> cells;  // by position; the cells of other tabs are hidden
    DeedSlot sorting;

private:
    Routine InitItemList();
    ItemsByPosition items() const;
    bool isInTab(int32_t typeId) const;
    void dropCell(int32_t position);
    void chooseTab(ShowType type);

    const Store store;
    RoutineSlot InitItem{this};
};

}
