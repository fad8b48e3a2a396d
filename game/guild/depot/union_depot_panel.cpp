/*
 * Shows the player's items that may be given away beside the contents of the guild's depot. A
 * click on a cell opens the panel for the count or, in destroy mode, marks a depot item. onCreate
 * empties the client's copy of the depot and asks the server for it; later item changes request a
 * redraw of the grid they concern. want2Destroy keeps the marks as pieces, not as cells, so they
 * survive a redraw. showDestroying switches the mode and clears the marks, and DestroyClick sends
 * the marked positions.
 */
#include "guild/depot/union_depot_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/animation/tween.h"
#include "equipment/growth/growth_equipment.h"
#include "guild/hall/union_event.h"
#include "guild/hall/union_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/guildpack.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItemDef;
using LogicLibrary::UnionSystemLogic;
using Depot = UnionDepotPanelData;

void UnionBagItemData::SetData(OperateType type, const Item& item)
{
    operateType = type;
    BagItem = item;
    node()->setName(item ? std::to_string(item->mTypeID) : "empty");
    // Each filling starts unmarked; ShowDepotData puts the marks back once all cells are filled.
    SetSelectStatus(false);
    if (!item)
        return hideItem(icon_tf);
    showItem(icon_tf, item->mTypeID, item->mZipNum, [&](ItemParam& icon) {
        icon.mItem = item;
        icon.BgClick = {Ref(this), [this](const auto&) {
                            MsgDispatch::SendMsg(UnionSystemLogic::CLICK_BAG_ITEM, Ref(this), true);
                        }};
    });
}

void UnionBagItemData::SetSelectStatus(bool isSelected)
{
    select_go->setActive(isSelected);
}

void Depot::onCreate()
{
    listen(UnionSystemLogic::CLICK_BAG_ITEM, &Depot::OnItemSelect);
    listen(UnionSystemLogic::UPDATE_DEPOT_MONEY_DATA, &Depot::UpdateDepotMoneyData);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Depot::Process_Item_Change);
    points_lbl->setText("");
    showDestroying(false);
    // Emptied before the request, so that what an earlier visit left behind doesn't mix with the
    // answer. The depot therefore starts as empty cells, while the bag can be drawn at once.
    Global::mInterClient->UnionDepotItemDic.clear();
    Global::SendLuaMsg("guild", 110, nullptr);
    ShowBagData();
    ShowDepotData();
}

// Tells the server that the player has left the depot. After a double tap this panel may be
// replaced by a new one, which has to go on hearing of changes.
void Depot::onDestroy()
{
    if (!UIManager::IsPanelDisplay("uniondepotpanel"))
        Global::SendLuaMsg("guild", 111, nullptr);
}

static void showCells(const Ref<Grid>& grid, const Ref<UnionBagItemData>& blueprint,
                      const List<UnionBagItemData::Item>& items, int32_t cells,
                      UnionBagItemData::OperateType type)
{
    // Fills up with empty cells to the wanted size. If there are more items than cells, none is
    // cut off and the grid just grows longer.
    while (items.size() < cells)
        items.add(nullptr);
    showRows(grid, blueprint, items,
             [type](UnionBagItemData& cell, const auto& item) { cell.SetData(type, item); });
}

static bool canBeGiven(const InterMsg::InterItem& item)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(item.mTypeID);
    // An item without a table row, with a depot price of 0 or bound to its owner doesn't appear
    // among the items to give.
    return row && row->_guild_depot_integral != 0 &&
           (item.mItemFlags & InterItemDef::ItemFlag::Bind) == 0;
}

void Depot::ShowBagData()
{
    constexpr int32_t perLine = 5, leastLines = 7;
    const InterClient& client = *Global::mInterClient;
    const List<Item> items;
    for (const auto* store : {&client.BagItemDic, &client.PetItemDic, &client.FourSysEquipInBag})
        for (const auto& [position, item, removed] : *store)
            if (canBeGiven(*item))
                items.add(item);
    // Rounds up to full lines and keeps at least seven: 12 items need 3 lines but get 7, or 35
    // cells, while 36 items give (36 + 4) / 5 = 8 lines, or 40 cells.
    const int32_t lines = std::max((items.size() + perLine - 1) / perLine, leastLines);
    showCells(bag_grid, cell_pref, items, lines * perLine, UnionBagItemData::Deposit);
}

static bool isUsable(int32_t typeId)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(typeId);
    // A _need_job of 0 means that any job will do. An item without a table row counts as unusable,
    // whereas a missing definition only skips the test of the level.
    if (!row ||
        (row->_need_job != 0 && row->_need_job != Global::mInterClient->mMainCharacter->mJob))
        return false;
    const Ref<InterItemDef> definition = ClientState::TryGetItemDesp(typeId);
    if (definition && !EquipUtil::IsEnoughLevelToEquip(definition))
        return false;
    // Equipment of the four systems has one more hurdle: the level that growthEquipment reports
    // for the piece must reach _need_param. Other items pass here.
    return !InterItemDef::IsFourSystemEquip(typeId) ||
           growthEquipment::levelForPiece(typeId) >= row->_need_param;
}

// Drops the marks of items that have gone from their places, whatever lies there now.
void Depot::forgetWhatIsGone()
{
    std::erase_if(want2Destroy, [](const ChosenPiece& picked) {
        const auto& stored = Global::mInterClient->UnionDepotItemDic;
        return ChosenPiece(stored.get(picked.position())) != picked;
    });
}

void Depot::ShowDepotData()
{
    // Has to come before the marks are drawn, or an item that has taken the place of a marked one
    // could matter for them.
    forgetWhatIsGone();
    const List<Item> items;
    // The visibility of usable_go doubles as the switch of the filter: while it is hidden, all
    // items are listed.
    for (const auto& [position, item, removed] : Global::mInterClient->UnionDepotItemDic)
        if (!usable_go->active() || isUsable(item->mTypeID))
            items.add(item);
    showCells(depot_grid, cell_pref, items, InterItemDef::UnionDepotSize(),
              UnionBagItemData::Extract);
    for (const Ref<UnionBagItemData>& cell : shownRows<UnionBagItemData>(depot_grid))
        if (cell->BagItem)
            cell->SetSelectStatus(std::ranges::count(want2Destroy, ChosenPiece(cell->BagItem)) > 0);
}

void Depot::Process_Item_Change(const ChangedItem& change)
{
    enum { Own = 1, OfGuild };
    // Only changes reported by the server count. Each redraws just the grid of its own store, and
    // other bag types redraw neither.
    if (!change.fromServer)
        return;
    if (change.bagType == OfGuild)
        depotRedraw.request();
    else if (change.bagType == Own)
        bagRedraw.request();
}

void Depot::UpdateDepotMoneyData(int32_t points)
{
    points_lbl->setText("[5B3030]" + Global::GetTip("U_D_P_D_11739") + "[-] [078707]" +
                        StringHelper::GetMoneyShortNum(points) + "[-]");
}

void Depot::OnItemSelect(const Ref<UnionBagItemData>& cell)
{
    if (!cell->BagItem)
        return;
    // Even in destroy mode a click on a bag cell opens the deposit; only depot cells can be
    // marked.
    if (!isEnterDestroyUI || cell->operateType != UnionBagItemData::Extract) {
        UIManager::Open("uniondepotoperatepanel", ValueMap{{"type", int32_t(cell->operateType)},
                                                           {"interItem", cell->BagItem}});
        return;
    }
    const ChosenPiece picked(cell->BagItem);
    // Works as a toggle: the first click erases nothing, so the piece is added, while a second
    // click erases it and leaves the cell unmarked.
    const bool isNew = std::erase(want2Destroy, picked) == 0;
    if (isNew)
        want2Destroy.push_back(picked);
    cell->SetSelectStatus(isNew);
}

void Depot::SelectUsableItemsClick()
{
    usable_go->setActive(!usable_go->active());
    ShowDepotData();
}

void Depot::showDestroying(bool isOn)
{
    const bool isOfficer = UnionSystemLogic::HasPermission(UnionSystemLogic::Sec_Leader);
    isEnterDestroyUI = isOn;
    // Marks never carry over from one round of destroying to the next. The cells still show the
    // old ones until ShowDepotData runs, so each caller has to redraw afterwards.
    want2Destroy.clear();
    openDestroy_btn->setActive(isOfficer && !isOn);
    openSetting_btn->setActive(isOfficer && !isOn);
    destroy_go->setActive(isOn);
}

void Depot::OpenDestroyClick()
{
    showDestroying(true);
    // The fade loops without end, so the one from an earlier entry is stopped first; otherwise two
    // would work on the same alpha. Setting it to 1 makes each fade start fully visible.
    Tweens::kill(highlight);
    highlight->setAlpha(1);
    Tweens::fade(highlight, 0, 1)->loops(-1, Loop::BackAndForth);
    // Turns the filter off before the redraw, so that items the player can't use himself are
    // offered for destroying too.
    usable_go->setActive(false);
    ShowDepotData();
}

void Depot::DestroyClick()
{
    // The request carries only positions, so a mark whose item has been replaced would hit
    // whatever lies there now. The check is made again here because a redraw may not have run
    // since the last change.
    forgetWhatIsGone();
    if (want2Destroy.empty())
        return Global::Alert("ALERT_UNION_DEPOT_ITEM_NEED_SELECT", true);
    const auto request = make<guildpack::C_S_Depot_Destroy_Item_Req>();
    for (const ChosenPiece& picked : want2Destroy)
        request->itemPosList.add(picked.position());
    // The request already holds the positions, so the marks can go before the redraw, which then
    // shows the cells unmarked. The mode itself stays on, and the player can pick more items.
    want2Destroy.clear();
    ShowDepotData();
    Global::SendLuaMsg("guild", 114, request);
}

void Depot::CancelClick()
{
    showDestroying(false);
    ShowDepotData();
}

void Depot::OpenEventClick()
{
    UIManager::Open("unionevent", int32_t(UnionEventData::UnionDepotPanel));
}

// clang-format off
void Depot::HelpButtonClick() { Global::ShowHelp(126); }
void Depot::OpenSettingClick() { UIManager::Open("uniondepotsettingpanel"); }
// clang-format on
