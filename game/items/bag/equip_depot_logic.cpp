/*
 * Shows the depot as pages side by side, slides it in when the bag asks for it and turns its
 * pages. The base class makes slots and cells, and this class changes where they stand and when
 * they are refreshed. Show_Depot() comes before the rest, since it makes the slots and sets
 * depotIsOpen, without which item changes are ignored. Page turns go through turnTo(), which keeps
 * mPage, the position and the label in step.
 */
#include "items/bag/equip_depot_logic.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "items/cells/held/bag_null_item_data.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;
using InterMsg::InterProtocol;

namespace LogicLibrary {

static constexpr int32_t depotSort = 1;
static constexpr float depotSlideTime = 0.3f;

EquipDepotLogic::EquipDepotLogic()
    : ItemStoreLogic("EquipDepot_Awake", {.items = &ClientState::DepotItemDic,
                                          .firstPosition = InterItemDef::ITEM_DEPOT_BEGIN,
                                          .size = InterItemDef::DepotSize,
                                          .openedSlots = InterItemDef::GetDepotSlotNum,
                                          .sortKind = depotSort,
                                          .cellsPerFrame = 20})
{
}

void EquipDepotLogic::bind()
{
    ItemStoreLogic::bind();
    EquipDepot = Data.as<EquipDepotData>();
    EquipDepot->LogicClick_Locked = {this, &EquipDepotLogic::Click_Locked};
    EquipDepot->LogicDragStart = {this, &EquipDepotLogic::DragStart};
    EquipDepot->LogicDragEnd = {this, &EquipDepotLogic::DragEnd};

    listen("EquipDepot_Show_Depot", &EquipDepotLogic::Show_Depot);
    listen("EquipDepot_Close_Depot", &EquipDepotLogic::Close_Depot);
    listen("EquipDepot_PageUp", &EquipDepotLogic::PageUp);
    listen("EquipDepot_PageDown", &EquipDepotLogic::PageDown);
    listen(InterProtocol::S_C_Sort_Item_Begin, &EquipDepotLogic::Sort_Item_Begin);
    listen(InterProtocol::S_C_Sort_Item_End, &EquipDepotLogic::Sort_Item_End);
}

// The depot's slots are made only now, so that the bag opens faster.
void EquipDepotLogic::Show_Depot()
{
    EquipDepot->mObj->setActive(true);
    // The depot starts 620 to the right and slides to its origin within 0.3 seconds.
    EquipDepot->mObj->setLocalPosition({620, 0});
    PositionTween::begin(EquipDepot->mObj, depotSlideTime, {});
    EquipDepotData::Instantiate = EquipDepot;
    EquipDepot->depotIsOpen = true;

    CreateSlot();
    for (const Ref<BagNullItemData>& slot : bagNullItemList) {
        // The locks get the view's drag handlers, so that a swipe that begins on a locked slot
        // turns the page too.
        slot->lock_go->events().dragStart = {EquipDepot, &EquipDepotData::DragStart};
        slot->lock_go->events().dragEnd = {EquipDepot, &EquipDepotData::DragEnd};
    }
    showTab(ShowType::All);
}

void EquipDepotLogic::Close_Depot()
{
    EquipDepot->mObj->setActive(false);
    EquipDepot->depotIsOpen = false;
    EquipDepotData::Instantiate = nullptr;
}

void EquipDepotLogic::ChangeButton()
{
    SetButtonBG();
    // Another tab starts on its first page, without a slide.
    turnTo(0, 0);
}

Vec3 EquipDepotLogic::SetTransformPos(int32_t index) const
{
    const Grid& grid = *Data->itemBGGrid;
    const float pageWidth = grid.cellWidth * float(grid.perLine);
    // With five slots per line a page has 30. Index 37 then takes the place of index 7, moved
    // right by one page width of five cells.
    return ItemStoreLogic::SetTransformPos(index % slotsPerPage()) +
           Vec3{pageWidth * float(index / slotsPerPage()), 0};
}

int32_t EquipDepotLogic::slotsPerPage() const
{
    constexpr int32_t rows = 6;
    // At least one slot per line is assumed, so that a perLine of 0 can't lead to a division by
    // zero.
    return rows * std::max(Data->itemBGGrid->perLine, 1);
}

// Returns five pages, or more if the depot has more slots than those show.
int32_t EquipDepotLogic::pageCount() const
{
    // With 30 slots per page, 150 slots give 149 / 30 + 1 = 5 pages and 151 give 6. An empty list
    // gives 1, which is raised to 5.
    return std::max(5, (bagNullItemList.size() - 1) / slotsPerPage() + 1);
}

void EquipDepotLogic::Process_Item_Change(const ChangedItem& change)
{
    // Changes to a closed depot can be dropped, because Show_Depot() shows the items anew.
    if (EquipDepot->depotIsOpen)
        ItemStoreLogic::Process_Item_Change(change);
}

void EquipDepotLogic::Sort_Item_Begin(int32_t kind)
{
    if (kind == depotSort)
        inSorting = true;
}

void EquipDepotLogic::Sort_Item_End(int32_t kind)
{
    if (kind != depotSort)
        return;
    inSorting = false;
    sorting.answered();
    CreatePageItem();
}

void EquipDepotLogic::PageUp()
{
    if (mPage > 0)
        turnTo(mPage - 1, depotSlideTime);
}

void EquipDepotLogic::PageDown()
{
    if (mPage + 1 < pageCount())
        turnTo(mPage + 1, depotSlideTime);
}

void EquipDepotLogic::turnTo(int32_t page, float seconds)
{
    mPage = page;
    // The row of pages moves left, by 2 * PageDistance for page 2. Pages count from 0 but are
    // shown from 1, so the label then begins with 3.
    PositionTween::begin(EquipDepot->mPageAnim, seconds, {-PageDistance * float(page), 0});
    EquipDepot->page_lbl->setText(fmt::format("{} / {}", page + 1, pageCount()));
}

void EquipDepotLogic::DragStart()
{
    swipe.begin();
}

void EquipDepotLogic::DragEnd()
{
    // What swipe.end() returns completes the name of the event. bind() listens for PageUp and
    // PageDown.
    MsgDispatch::SendMsg("EquipDepot_" + swipe.end(), {}, true);
}

void EquipDepotLogic::Click_Locked()
{
    // The condition belongs to the page in sight. A page without an entry gives no alert.
    if (const int32_t* condition = mLockParam.find(mPage))
        Global::Alert(Global::GetTip("E_D_L_10614", std::to_string(*condition)), false);
}

}
