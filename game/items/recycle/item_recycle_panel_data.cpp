/*
 * Keeps the cells of the items that can be recycled and records which of them are chosen.
 * AllItemDataInBag and selectDic both go by position: the first has the cells, including those put
 * out of sight, the second the choices. Events, thresholds and the button that selects everything
 * all end in Add_DecomposeItem or Remove_DecomposeItem, which keep mark and choice in step and ask
 * for new totals. Init has to pick the grids of the tab before RefreshBag fills them.
 */
#include "items/recycle/item_recycle_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "equipment/decompose/equip_shop_data.h"
#include "items/cells/held/bag_null_item_data.h"
#include "items/cells/held/eq_item_data.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/recycle/recycling.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"

using InterMsg::InterItemDef;

void ItemRecyclePanelData::onCreate()
{
    Instance = this;
    listen("EquipShop_Add_DecomposeItem", &ItemRecyclePanelData::Add_DecomposeItem);
    listen("EquipShop_Remove_DecomposeItem", &ItemRecyclePanelData::Remove_DecomposeItem);
    listen("EQItem_Add_DecomposeItem", &ItemRecyclePanelData::Add_DecomposeItem);
    listen("EQItem_Remove_DecomposeItem", &ItemRecyclePanelData::Remove_DecomposeItem);
    listen("EquipShopLogic_CLICK_SELECT_ITEM", &ItemRecyclePanelData::OnSettingItemSelect);
    listen(LocalMsgType::FRESH_RED_POINT, &ItemRecyclePanelData::OnRedPointFresh);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &ItemRecyclePanelData::onItemChange);
    InitDefaultSetting();
}

void ItemRecyclePanelData::Init(const Value& param)
{
    // Any parameter other than others opens the equipment tab. Clearing the flag below makes the
    // next SetInfo choose by the thresholds once more.
    type = param == Value(others) ? others : equipment;
    isInitDefaultSetting = false;
    mItemTran = type == equipment ? bag_tf : propBag_tf;
    mItemBGTran = type == equipment ? bagNull_tf : propBagNull_tf;
    equip_go->setActive(type == equipment);
    prop_go->setActive(type == others);
    showRows(mItemBGTran, bagNullItemBlueprint, InterItemDef::BagSize());
    RefreshBag();
    returnToStart(mItemTran);
}

void ItemRecyclePanelData::RefreshBag()
{
    // Cells whose item is gone are dealt with here, since the second loop visits only positions
    // that hold an item and would leave them behind.
    for (const auto& cell : AllItemDataInBag) {
        cell.value->DecomposeSelect->setActive(false);
        if (!itemFace::heldAt(cell.key))
            CheckShowData(cell.key);
    }
    selectDic.clear();
    for (const int32_t position : Global::mInterClient->mMainCharacter->mItems.keys())
        CheckShowData(position);
    mItemTran->reposition();
    gou_go->setActive(false);
    RefreshMoney();
}

// An item that belongs to the current view gets a cell, made only if there is none. One that
// doesn't has its cell moved to cachePool_tf, ready for another kind or tab. A position without an
// item loses its cell for good.
void ItemRecyclePanelData::CheckShowData(int32_t pos)
{
    const Ref<InterMsg::InterItem> item = itemFace::heldAt(pos);
    Ref<EQItemData> cell = AllItemDataInBag.get(pos);
    if (item && CheckShow(item)) {
        if (!cell)
            AllItemDataInBag[pos] = cell =
                Global::AddWidget<EQItemData>(mItemTran->node(), mItemBlueprint->node());
        if (cell->node()->parent() != mItemTran->node())
            cell->node()->setParent(mItemTran->node());
        // Needed for an existing cell too, because another item may lie at the position by now.
        cell->InitPos(pos, false);
    } else if (cell && item) {
        cell->node()->setParent(cachePool_tf);
    } else if (cell) {
        destroy(cell->node());
        AllItemDataInBag.remove(pos);
    }
}

bool ItemRecyclePanelData::CheckShow(const Ref<InterMsg::InterItem>& item) const
{
    using Def = InterItemDef;
    constexpr bool (*isOfGrowthSystem[])(int32_t) = {
        Def::IsHorseEquip, Def::IsWingEquip,  Def::IsFazhenEquip, Def::IsTraceEquip,
        Def::IsJadeEquip,  Def::IsCloakEquip, Def::IsTrumpEquip};
    const InterClient& client = *Global::mInterClient;
    const int32_t id = item->mTypeID, pos = item->mPosition;
    // An item without a price row or a description is listed in neither tab.
    if (!JsonDB::itemRecyclePriceDBDict.has(id) || !ClientState::TryGetItemDesp(id))
        return false;
    if (type == others)
        return (Def::IsMaterial(id) || Def::IsLingFuItem_id(id)) &&
               (client.BagItemDic.has(pos) || client.LingFuBagItemDic.has(pos));
    if (bagType == 0)
        return Def::IsNormalEquip(id) && client.BagItemDic.has(pos);
    if (bagType == 1)
        return Def::IsPetEquip(id) && client.PetItemDic.has(pos) && !item->mPetLockFlag;
    // Kind 2 gives index 0, the horse equipment, and kind 8 gives index 6, the last one. A higher
    // kind fails the range check and shows nothing.
    const auto system = size_t(bagType) - 2;
    return system < std::size(isOfGrowthSystem) && isOfGrowthSystem[system](id) &&
           !EquipUtil::IsItemEquiping(pos);
}

// An item that comes to lie in the place of a chosen one isn't chosen itself.
void ItemRecyclePanelData::onItemChange(const ChangedItem& change)
{
    if (!selectDic.get(change.position).held())
        Remove_DecomposeItem(change.position);
    CheckShowData(change.position);
    mItemTran->repositionLater();
    lateTotals.request();
}

void ItemRecyclePanelData::Add_DecomposeItem(int32_t pos)
{
    const Ref<EQItemData> cell = AllItemDataInBag.get(pos);
    const Ref<InterMsg::InterItem> item = itemFace::heldAt(pos);
    // CheckAllItem reports everything in BagItemDic, so positions without a cell, or with one that
    // is out of sight, arrive here and must not be chosen.
    if (!cell || !item || !cell->node()->activeInTree())
        return;
    cell->DecomposeSelect->setActive(true);
    selectDic.set(pos, ChosenPiece(item));
    lateTotals.request();
}

void ItemRecyclePanelData::Remove_DecomposeItem(int32_t pos)
{
    if (const Ref<EQItemData> cell = AllItemDataInBag.get(pos))
        cell->DecomposeSelect->setActive(false);
    selectDic.remove(pos);
    lateTotals.request();
}

// Chooses equipment by the thresholds. There are none for other items, so these stay as the player
// has chosen them.
void ItemRecyclePanelData::CheckAllItem()
{
    if (type == others)
        return;
    // The events come back to this panel through the listeners from onCreate. Items that fail the
    // condition are reported as well, so stricter thresholds also take marks away.
    for (const auto& item : Global::mInterClient->BagItemDic)
        MsgDispatch::SendMsg(EquipShopData::CheckDecomposeCondition(item.value)
                                 ? EventId("EquipShop_Add_DecomposeItem")
                                 : EventId("EquipShop_Remove_DecomposeItem"),
                             item.key, true);
}

void ItemRecyclePanelData::OneKeySelectClick()
{
    // gou_go is both the tick on the screen and the state of the button: it flips first, and the
    // loop follows its new value. Cells that are out of sight are skipped by Add_DecomposeItem.
    gou_go->setActive(!gou_go->active());
    for (const int32_t position : AllItemDataInBag.keys())
        if (gou_go->active())
            Add_DecomposeItem(position);
        else
            Remove_DecomposeItem(position);
}

void ItemRecyclePanelData::OnRedPointFresh()
{
    rp_go->setActive(recycling::hasTargetToClaim());
}

void ItemRecyclePanelData::HelpClick()
{
    Global::ShowHelp(type == equipment ? 209 : 210);
}

void ItemRecyclePanelData::TargetClick()
{
    recycling::openTargets();
}
