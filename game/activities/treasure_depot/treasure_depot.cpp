/*
 * Shows the treasure depot as five pages of 24 cells. The filter and the page are the state:
 * choose sets the filter and goes back to the first page, the page methods move within the bounds,
 * and all of them end in showPage, which reads the held items afresh. Swipes come back as page
 * messages, and changes from the server redraw the page unless a sort is awaited, whose end
 * redraws it anyway.
 */
#include "activities/treasure_depot/treasure_depot.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/cells/held/eq_item_data.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using InterMsg::InterItemDef;
using InterMsg::InterProtocol;

static constexpr int32_t firstPlace = InterItemDef::TREASURE_DEPOT_BEGIN;
// Pages times places gives 120 positions, counted from firstPlace. The loop, the item check and
// the page label all rest on these numbers.
static constexpr int32_t pages = 5, placesOnPage = 24, depotBag = 2;

void TreasureDepotCell::show(int32_t position)
{
    // The item widget is made at the first call and reused later. Turning a page gives it a new
    // position or hides it.
    if (!item_)
        item_ = Global::AddWidget<EQItemData>(node(), item_pref->node());
    item_->node()->setActive(position >= 0);
    if (position >= 0)
        item_->InitPos(position, false);
}

void TreasureDepotData::onCreate()
{
    using Self = TreasureDepotData;
    listen("TreasureDepot_PageUp", &Self::PageUp);
    listen("TreasureDepot_PageDown", &Self::PageDown);
    listen(InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(InterProtocol::S_C_Sort_Item_End, &Self::Sort_Item_End);
    listen(InterProtocol::cNotifyGameMoneyChange, &Self::showMoney);
    // The listeners report later changes, so the first amounts and the first page are drawn here.
    showMoney();
    choose(All);
}

void TreasureDepotData::showMoney()
{
    gold_lbl->setText(StringHelper::GetMoneyShortNum(world::self()->mGold));
    diamond_lbl->setText(StringHelper::GetMoneyShortNum(world::self()->mDiamond));
    boundDiamond_lbl->setText(StringHelper::GetMoneyShortNum(world::self()->mDiamondBind));
}

// clang-format off
void TreasureDepotData::Click_All() { choose(All); }
void TreasureDepotData::Click_Equip() { choose(Equipment); }
void TreasureDepotData::Click_Gem() { choose(Gems); }
void TreasureDepotData::Click_Item() { choose(Things); }
// clang-format on

void TreasureDepotData::choose(Filter filter)
{
    mShowType = filter;
    // A filter can leave fewer items than the current page starts at, so the view returns to the
    // first page.
    mPage = 0;
    markTabs(mButtonBG, filter);
    showPage();
}

bool TreasureDepotData::passes(int32_t typeId) const
{
    constexpr int32_t fine = 4;
    const Ref<InterItemDef> definition = ClientState::TryGetItemDesp(typeId);
    // An item without a definition passes no filter, not even All, where its place looks empty.
    if (!definition || mShowType == All)
        return bool(definition);
    // Equipment below quality 4 is left out here and can be seen under All.
    if (mShowType == Equipment)
        return InterItemDef::IsEquip(typeId) && definition->DB->_quality >= fine;
    // Gems and things are both materials, told apart by the sub type: 1500 is a gem, 2000 a thing.
    // Items that are neither equipment nor material appear under All alone.
    const bool isGem = isWithin(definition->DB->_sub_type, 1001, 1999);
    return InterItemDef::IsMaterial(typeId) && isGem == (mShowType == Gems);
}

// Returns the positions to show. Without a filter each item keeps its place between the empty ones,
// with a filter the items stand side by side.
List<int32_t> TreasureDepotData::positions() const
{
    const List<int32_t> places;
    const ItemsByPosition held = Global::mInterClient->DigDepotItemDic;
    for (int32_t place = firstPlace; place < firstPlace + pages * placesOnPage; ++place) {
        const Ref<InterMsg::InterItem> item = held.get(place);
        if (item && passes(item->mTypeID))
            places.add(place);
        else if (mShowType == All)
            places.add(-1);
    }
    return places;
}

void TreasureDepotData::showPage()
{
    const List<int32_t> places = positions();
    page_lbl->setText(std::to_string(mPage + 1) + " / " + std::to_string(pages));
    showRows(mItemTran, mItemBlueprint, placesOnPage);
    const auto cells = shownRows<TreasureDepotCell>(mItemTran);
    for (int32_t i = 0; i < cells.size(); ++i) {
        // Cell 3 of the second page (mPage 1) reads index 27. With 20 filtered items that lies
        // past the end, so the cell is emptied.
        const int32_t index = mPage * placesOnPage + i;
        cells[i]->show(index < places.size() ? places[index] : -1);
    }
}

void TreasureDepotData::PageUp()
{
    if (mPage > 0) {
        --mPage;
        showPage();
    }
}

void TreasureDepotData::PageDown()
{
    // mPage counts from 0, so 4 is the last page and a further swipe does nothing.
    if (mPage + 1 < pages) {
        ++mPage;
        showPage();
    }
}

void TreasureDepotData::DragStart()
{
    swipe.begin();
}

void TreasureDepotData::DragEnd()
{
    // The word from the swipe completes the name of a message. PageUp and PageDown lead back to
    // the two listeners of onCreate.
    MsgDispatch::SendMsg("TreasureDepot_" + swipe.end(), {}, true);
}

void TreasureDepotData::Process_Item_Change(const ChangedItem& change)
{
    // The last position is included, hence the minus 1. During a sort many items may move, so the
    // redraw is left to Sort_Item_End.
    if (change.fromServer && !sorting.isAwaited() &&
        isWithin(change.position, firstPlace, firstPlace + pages * placesOnPage - 1))
        showPage();
}

void TreasureDepotData::Sort_Item_End(int32_t bag)
{
    // The answer may name bag 2 or the one after it; both count as this depot.
    if (bag != depotBag && bag != depotBag + 1)
        return;
    // Ends the wait before redrawing, so that later item changes are shown again. The view goes
    // back to All and page 1.
    sorting.answered();
    choose(All);
}

void TreasureDepotData::Click_Refresh()
{
    // Asks for a sort just when the slot allows it, which keeps repeated clicks from each sending
    // a request.
    if (sorting.ask())
        Global::mInterClient->SortTreasureDepot(depotBag);
}

void TreasureDepotData::Click_OneKey()
{
    constexpr int32_t all = 0;
    Global::mInterClient->GetFromTreasuresDepot(all, depotBag);
}

void TreasureDepotData::Param_Click()
{
    constexpr int32_t money = 1043;
    Close_Click();
    SystemOpenUtil::OpenPanel(money);
}

void TreasureDepotData::Close_Click()
{
    UIManager::Close("treasuredepot");
}
