/*
 * Fills a grid of slots with the cells of one tab's items and keeps them in step with the changes
 * the server reports. The tab decides which positions enter IndexDic; CreatePageItem rebuilds that
 * index and draws the cells over several frames, while a single changed item goes through
 * Process_Item_Change. CreateSlot has to make the slots before SlotAdd can lock them. Cells are
 * kept by position and only hidden when another tab leaves them out, so coming back to a tab
 * reuses them.
 */
#include "items/bag/item_store_logic.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/cells/held/bag_null_item_data.h"
#include "items/cells/held/eq_item_data.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

using InterMsg::InterItemDef;
using InterMsg::InterProtocol;

namespace LogicLibrary {

ItemStoreLogic::ItemStoreLogic(const char* awakeEvent, const Store& store)
    : ViewLogic(awakeEvent), store(store)
{
}

void ItemStoreLogic::bind()
{
    Data->LogicOnDestroy = {this, &ItemStoreLogic::OnDestroy};
    Data->LogicClick_All = {this, &ItemStoreLogic::Click_All};
    Data->LogicClick_Equip = {this, &ItemStoreLogic::Click_Equip};
    Data->LogicClick_Item = {this, &ItemStoreLogic::Click_Item};
    Data->LogicClick_BaoXiang = {this, &ItemStoreLogic::Click_BaoXiang};
    Data->LogicClick_Refresh = {this, &ItemStoreLogic::Click_Refresh};
    listen(InterProtocol::cNotifyItemChange, &ItemStoreLogic::Process_Item_Change);
    listen(InterProtocol::cNotifySlotAdd, &ItemStoreLogic::SlotAdd);
}

void ItemStoreLogic::OnDestroy()
{
    // The filling goes on across frames and uses the nodes of Data, so it has to end with the
    // view.
    InitItem.stop();
    unlistenAll();
}

void ItemStoreLogic::CreateSlot()
{
    bagNullItemList = showRows(Data->mItemBGTran, Data->bagNullItemBlueprint, store.size());
    for (int32_t i = 0; i < bagNullItemList.size(); ++i) {
        bagNullItemList[i]->SetData(store.firstPosition == InterItemDef::ITEM_BAG_BEGIN);
        bagNullItemList[i]->node()->setLocalPosition(SetTransformPos(i));
    }
    SlotAdd();
}

void ItemStoreLogic::SlotAdd()
{
    const int32_t opened = store.openedSlots();
    // Slots count from 0: with 40 opened, slots 0 to 39 lose their lock and those from 40 on show
    // it.
    for (int32_t i = 0; i < bagNullItemList.size(); ++i)
        bagNullItemList[i]->ShowLock(i >= opened);
}

void ItemStoreLogic::CreatePageItem()
{
    if (Global::mInterClient)
        InitItem.start(InitItemList());
}

// Fills the tab's cells over several frames. Cells of other items go at once, so that no cell
// covers another one for long.
Routine ItemStoreLogic::InitItemList()
{
    // Must come first, as both the loop below and the filling read the new index.
    SetIndexDic();
    for (const auto& cell : cells)
        if (!items().has(cell.key))
            dropCell(cell.key);
        else if (!IndexDic.has(cell.key))
            cell.value->node()->setActive(false);
        else
            cell.value->node()->setLocalPosition(SetTransformPos(GetIndex(cell.key)));

    int32_t filled = 0;
    for (const int32_t position : IndexDic.keys()) {
        // The wait comes before each batch, the first one included: with cellsPerFrame at 4,
        // before the 1st, 5th and 9th cell.
        if (filled++ % store.cellsPerFrame == 0)
            co_await nextFrame();
        CheckShowData(position);
    }
}

void ItemStoreLogic::SetIndexDic()
{
    IndexDic.clear();
    // On the tab All an item keeps the place of its slot, gaps included. On the others the next
    // place is the number of items indexed so far, so items that don't fit the tab leave no gap.
    for (const auto& [position, item, _] : items())
        if (isInTab(item->mTypeID))
            IndexDic.set(position, mShowType == ShowType::All ? position - store.firstPosition
                                                              : IndexDic.size());
        else if (mShowType == ShowType::Decomposable && !ClientState::TryGetItemDesp(item->mTypeID))
            LoggerHelper::Error(
                fmt::format("!ItemDesp.ContainsKey {}\nPosition = {}", item->mTypeID, position));
}

int32_t ItemStoreLogic::GetIndex(int32_t position) const
{
    // A position that isn't in the tab gets the largest int32_t, which no real place reaches.
    return IndexDic.get(position, std::numeric_limits<int32_t>::max());
}

bool ItemStoreLogic::isInTab(int32_t typeId) const
{
    switch (mShowType) {
    case ShowType::Equipment: return InterItemDef::IsEquip(typeId);
    case ShowType::Items:
        return InterItemDef::IsMaterial(typeId) && !InterItemDef::IsBaoXiang(typeId);
    case ShowType::Boxes: return InterItemDef::IsBaoXiang(typeId);
    case ShowType::Decomposable: {
        const Ref<InterItemDef> definition = ClientState::TryGetItemDesp(typeId);
        return definition && definition->DB->_decompose != "-1";
    }
    default: return true;
    }
}

Vec3 ItemStoreLogic::SetTransformPos(int32_t index) const
{
    const Grid& grid = *Data->itemBGGrid;
    // At least one column, since the index is divided by it. With 5 columns, index 7 lies in
    // column 2 of row 1; rows go down, hence the negative height.
    const int32_t columns = std::max(grid.perLine, 1);
    return {grid.cellWidth * float(index % columns), -grid.cellHeight * float(index / columns)};
}

void ItemStoreLogic::CheckShowData(int32_t position)
{
    // The item may have gone, or the tab may have changed, while the filling waited for a frame.
    if (!items().has(position) || !IndexDic.has(position))
        return;
    if (!cells.has(position))
        cells.set(position,
                  Global::AddWidget<EQItemData>(Data->mItemTran, Data->mItemBlueprint->node()));
    const Ref<EQItemData> cell = cells.at(position);
    cell->node()->setLocalPosition(SetTransformPos(GetIndex(position)));
    cell->InitPos(position, false);
}

// Draws only the cell of the changed item. The other cells move only if the item joins or leaves a
// tab that puts its items side by side.
void ItemStoreLogic::Process_Item_Change(const ChangedItem& change)
{
    const int32_t position = change.position;
    // Skips changes that aren't from the server, those during sorting, and positions outside this
    // store's range.
    if (!change.fromServer || inSorting || position < store.firstPosition ||
        position - store.firstPosition >= store.size())
        return;
    const Ref<InterMsg::InterItem> item = items().get(position);
    if (!item)
        return dropCell(position);
    // Here each item belongs to the tab, so indexing a new one at once makes the next test hold,
    // and only its own cell is drawn.
    if (mShowType == ShowType::All)
        IndexDic.set(position, position - store.firstPosition);
    // Equal means the item was and stays in the tab, or was and stays outside it; in the second
    // case CheckShowData returns at once. If they differ, the places of other items may shift, and
    // the whole tab is filled anew.
    if (isInTab(item->mTypeID) == IndexDic.has(position))
        CheckShowData(position);
    else
        CreatePageItem();
}

void ItemStoreLogic::dropCell(int32_t position)
{
    // An item of a tab that wasn't opened yet has no cell. Its index goes too, so that a filling
    // under way passes it over.
    if (const Ref<EQItemData> cell = cells.get(position))
        destroy(cell->node());
    cells.remove(position);
    IndexDic.remove(position);
}

ItemsByPosition ItemStoreLogic::items() const
{
    // `store.items` points to a member of the client, which lets the same code read the bag or the
    // depot. Without a client the store counts as empty.
    return Global::mInterClient ? (*Global::mInterClient).*store.items : ItemsByPosition();
}

void ItemStoreLogic::Click_All()
{
    // While decomposable items are shown, the first tab stands for them, so a tap on it doesn't
    // lead out of that mode.
    chooseTab(mShowType == ShowType::Decomposable ? mShowType : ShowType::All);
}

void ItemStoreLogic::Click_Equip()
{
    chooseTab(ShowType::Equipment);
}

void ItemStoreLogic::Click_Item()
{
    chooseTab(ShowType::Items);
}

void ItemStoreLogic::Click_BaoXiang()
{
    chooseTab(ShowType::Boxes);
}

void ItemStoreLogic::chooseTab(ShowType type)
{
    Global::OpenCloseSound();
    // A tap on the open tab makes the sound but doesn't fill the grid again.
    if (type != mShowType)
        showTab(type);
}

void ItemStoreLogic::showTab(ShowType type)
{
    mShowType = type;
    CreatePageItem();
    ChangeButton();
}

void ItemStoreLogic::SetButtonBG()
{
    const int32_t chosen = mShowType == ShowType::Decomposable ? 0 : int32_t(mShowType);
    markTabs(Data->mButtonBG, chosen);
}

void ItemStoreLogic::Click_Refresh()
{
    if (!inSorting && sorting.ask())
        Global::mInterClient->SortItem(store.sortKind);
}

}
