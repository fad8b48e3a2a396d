/*
 * Builds the rows of worn pieces and empty slots, and keeps track of the marked one. Show sorts
 * the positions into two groups and refills AllEquip, on which firstChoices, SetPage and
 * showRedPoints rely, so it has to run before them. The mark is a position, not a row, and so it
 * outlives a rebuilding of the rows.
 */
#include "equipment/common/worn_list.h"

#include "core/global.h"
#include "equipment/window/equip_system.h"
#include "items/cells/item_face.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"

void WornList::show(const List<int32_t>& positions, const Fill& fill)
{
    const List<int32_t> wornFirst;
    AllEquip.clear();
    NoWearEquip.clear();
    // Both groups keep the order of the given positions.
    for (const int32_t position : positions)
        (itemFace::heldAt(position) ? wornFirst : NoWearEquip).add(position);
    wornFirst.addAll(NoWearEquip);

    showRows(mGrid, rowBlueprint, wornFirst, [&](EquipSystemItemData& row, int32_t position) {
        row.InitPos(position);
        row.showChosen(position == marked);
        row.RedPoint->setActive(false);
        row.MaxLv->setActive(false);
        const Item item = itemFace::heldAt(position);
        // An empty slot gets its caption and no entry in AllEquip.
        if (!item)
            return row.showName(
                ModelManager::Get<LogicLibrary::EquipSystemLogic>()->SetNoEquipdata(position));
        AllEquip.set(position, Ref(&row));
        row.showName(item->DB ? item->DB->_name : Text());
        if (fill)
            fill(row, item);
    });
}

List<WornList::Item> WornList::firstChoices(const Test& hasRedPoint) const
{
    const List<Item> choices;
    for (const int32_t position : AllEquip.keys()) {
        const Item item = itemFace::heldAt(position);
        const bool isReady = hasRedPoint(item);
        // The first piece is taken in any case. With A, B and C worn and a red point on C the
        // result is A and C; with one on A it is A alone.
        if (choices.empty() || isReady)
            choices.add(item);
        if (isReady)
            break;
    }
    return choices;
}

bool WornList::holds(const Ref<EquipSystemItemData>& row) const
{
    return row && row->node()->parent() == mGrid->node();
}

void WornList::follow(const EquipChoice& choice, const std::function<void(const Item&)>& work,
                      const std::function<void()>& clear)
{
    // Rows of other pages' lists are ignored, while a choice without a row passes.
    if (choice.row && !holds(choice.row))
        return;
    // Nothing is marked here for a piece; that is left to `work`.
    if (choice.item)
        return work(choice.item);
    if (!choice.row)
        return;
    mark(choice.row->position());
    clear();
}

void WornList::mark(int32_t position)
{
    marked = position;
    for (const auto& row : shownRows<EquipSystemItemData>(mGrid))
        row->showChosen(row->position() == position);
}

void WornList::SetPage(int32_t position)
{
    // The grid has to be laid out before the row's place in it can be measured.
    mGrid->reposition();
    if (const auto row = AllEquip.get(position))
        mScrollView->setOffset({0, Global::GetScrollBarValue(mGrid, mScrollView, row->node())});
}

void WornList::showRedPoints(const Test& hasRedPoint)
{
    for (const auto& [position, row, _] : AllEquip) {
        // Read anew, since the slot may have been emptied after the rows were built. The test
        // isn't called with null then.
        const Item item = itemFace::heldAt(position);
        row->RedPoint->setActive(item && hasRedPoint(item));
    }
}
