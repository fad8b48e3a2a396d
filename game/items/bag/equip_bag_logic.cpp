/*
 * Shows the bag's items in cells, and opens the depot or the page for decomposing beside them. The
 * base class is set up with the bag's range and item list, and the methods here add what differs
 * for the bag. Taps arrive through the view's callbacks, while changes from the server and signals
 * from the side pages arrive as events. mShowType decides which items are shown and whether marks
 * for decomposing may stay. inSorting is set between the server's begin and end of a sorting.
 */
#include "items/bag/equip_bag_logic.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/tweener.h"
#include "items/cells/held/eq_item_data.h"
#include "items/equip_util.h"
#include "items/recycle/recycling.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"

using InterMsg::InterItemDef;
using InterMsg::InterProtocol;

namespace LogicLibrary {

static constexpr int32_t bagSort = 0;
// The ground is 470 wide for the bag alone and 1094 with a side page open. The two heights move
// mButtonAnim to bring another row of buttons into sight, and closeSide() moves it back to 0.
static constexpr int32_t groundOfBag = 470, groundOfBoth = 1094;
static constexpr float depotButtonsY = -100, shopButtonsY = 98, buttonsSlideTime = 0.1f;

EquipBagLogic::EquipBagLogic()
    : ItemStoreLogic("EquipBag_Awake", {.items = &ClientState::BagItemDic,
                                        .firstPosition = InterItemDef::ITEM_BAG_BEGIN,
                                        .size = InterItemDef::BagSize,
                                        .openedSlots = InterItemDef::GetBagSlotNum,
                                        .sortKind = bagSort,
                                        .cellsPerFrame = 5})
{
}

void EquipBagLogic::bind()
{
    ItemStoreLogic::bind();
    EquipBag = Data.as<EquipBagData>();
    EquipBag->LogicStart = {this, &EquipBagLogic::Start};
    EquipBag->LogicClick_Depot = {this, &EquipBagLogic::Click_Depot};
    EquipBag->LogicClick_DepotInDecompose = {this, &EquipBagLogic::Click_DepotInDecompose};
    EquipBag->LogicClick_Shop = {this, &EquipBagLogic::Click_Shop};
    EquipBag->LogicClose_Depot = {this, &EquipBagLogic::Close_Depot};
    EquipBag->LogicClose_Shop = {this, &EquipBagLogic::Close_Shop};
    EquipBag->LogicClick_GoStronger = {this, &EquipBagLogic::OnClickGoStronger};

    listen("EquipBagSystem_OnStart", &EquipBagLogic::CreatePageItem);
    listen("EquipShop_Buy_Click", &EquipBagLogic::Shop_Buy);
    listen("EquipShop_Decompose_Click", &EquipBagLogic::Shop_Sell);
    // A choice is reported under two names, one for the item cells and one for the page for
    // decomposing. Either way the mark on the bag's cell follows.
    listen("EQItem_Add_DecomposeItem", &EquipBagLogic::Add_DecomposeItem);
    listen("EquipShop_Add_DecomposeItem", &EquipBagLogic::Add_DecomposeItem);
    listen("EQItem_Remove_DecomposeItem", &EquipBagLogic::Remove_DecomposeItem);
    listen("EquipShop_Remove_DecomposeItem", &EquipBagLogic::Remove_DecomposeItem);
    listen(InterProtocol::S_C_Sort_Item_Begin, &EquipBagLogic::Sort_Item_Begin);
    listen(InterProtocol::S_C_Sort_Item_End, &EquipBagLogic::Sort_Item_End);
    listen(InterProtocol::cNotifyLevelChange, &EquipBagLogic::requestTags);
    listen(InterProtocol::S_C_Item_Extra_Param_Common_Change_Ntfy,
           &EquipBagLogic::Process_Item_Extra_Param_Common_Change_Ntfy);
}

void EquipBagLogic::Start()
{
    CreateSlot();
    showTab(mShowType);
    // Click_Shop() asks the same setting, so the button's text agrees with what it opens.
    EquipBag->shop_lbl->setText(recycling::replacesDecomposing() ? Global::GetTip("Retrieve_tip")
                                                                 : Global::GetTip("E_dissolve"));
}

void EquipBagLogic::ChangeButton()
{
    SetButtonBG();
    EquipBag->scrollView->resetPosition();
}

void EquipBagLogic::CheckShowData(int32_t position)
{
    ItemStoreLogic::CheckShowData(position);
    // A cell drawn anew outside the page for decomposing must not keep the mark of an item that
    // was chosen there.
    if (mShowType != ShowType::Decomposable)
        Remove_DecomposeItem(position);
}

void EquipBagLogic::Process_Item_Change(const ChangedItem& change)
{
    ItemStoreLogic::Process_Item_Change(change);
    // A worn piece has changed, so the marks on all cells may be out of date, not just what is
    // shown at this position.
    if (EquipUtil::IsItemEquiping(change.position) ||
        EquipUtil::IsItemInSpiritEquip(change.position))
        requestTags();
}

// Shows the marks on the cells anew. Whether a piece is better or may be worn depends on the hero's
// level and on what he wears.
void EquipBagLogic::requestTags()
{
    tags.request();
}

void EquipBagLogic::freshTags()
{
    for (const auto& cell : cells)
        if (cell.value)
            cell.value->FreshTag();
}

void EquipBagLogic::Process_Item_Extra_Param_Common_Change_Ntfy(
    const Ref<InterMsg::InterItem>& item)
{
    // During a sorting this is skipped, because Sort_Item_End shows the page anew. A position
    // without a cell has nothing to draw.
    if (item && !inSorting && cells.has(item->mPosition))
        CheckShowData(item->mPosition);
}

void EquipBagLogic::Sort_Item_Begin(int32_t kind)
{
    // The depot's sorting has kind 1 and is passed over here.
    if (kind == bagSort || kind == afterDecomposing)
        inSorting = true;
}

// While the player chooses items to decompose, the bag goes on showing only those that can be
// decomposed. He may have opened that page after he had asked for the sorting.
void EquipBagLogic::Sort_Item_End(int32_t kind)
{
    if (kind != bagSort && kind != afterDecomposing)
        return;
    inSorting = false;
    sorting.answered();
    // Kind 0 goes back to the tab with all items, unless the page for decomposing is open. Kind
    // 1000 keeps the tab, whichever it is.
    if (kind == bagSort && mShowType != ShowType::Decomposable)
        showTab(ShowType::All);
    else
        CreatePageItem();
}

void EquipBagLogic::Click_Depot()
{
    openSide("EquipDepot_Show_Depot", depotButtonsY);
}

void EquipBagLogic::Click_DepotInDecompose()
{
    // Close_Shop() isn't called, as it would narrow the ground and send EquipRole_ShowMode with
    // true, just before Click_Depot() turns both round again.
    MsgDispatch::SendMsg("EquipBag_Close_Shop", {}, true);
    Shop_Buy();
    Click_Depot();
}

void EquipBagLogic::Close_Depot()
{
    closeSide("EquipDepot_Close_Depot");
}

void EquipBagLogic::Click_Shop()
{
    // If recycling replaces the page but isn't open, the tap does nothing.
    if (!recycling::replacesDecomposing()) {
        openSide("EquipBag_Show_Shop", shopButtonsY);
        Shop_Sell();
    } else if (recycling::isOpen())
        recycling::openAlone("Prop");
}

void EquipBagLogic::Close_Shop()
{
    closeSide("EquipBag_Close_Shop");
    Shop_Buy();
}

void EquipBagLogic::openSide(EventId show, float buttonsY)
{
    MsgDispatch::SendMsg("EquipRole_ShowMode", false, true);
    MsgDispatch::SendMsg(show, {}, true);
    Tweens::width(EquipBag->rightBg_spr, groundOfBoth, 0.4f);
    PositionTween::begin(EquipBag->mButtonAnim, buttonsSlideTime, {0, buttonsY});
}

void EquipBagLogic::closeSide(EventId close)
{
    Global::OpenCloseSound();
    MsgDispatch::SendMsg("EquipRole_ShowMode", true, true);
    MsgDispatch::SendMsg(close, {}, true);
    // A tween that is still widening the ground would go on after setWidth and end at 1094, so it
    // is stopped first.
    Tweens::kill(EquipBag->rightBg_spr);
    EquipBag->rightBg_spr->setWidth(groundOfBag);
    PositionTween::begin(EquipBag->mButtonAnim, buttonsSlideTime, {});
}

void EquipBagLogic::Shop_Sell()
{
    Click_Decompose(true);
}

void EquipBagLogic::Shop_Buy()
{
    Click_Decompose(false);
}

void EquipBagLogic::Click_Decompose(bool isOn)
{
    showTab(isOn ? ShowType::Decomposable : ShowType::All);
    // Tab 0 stays in sight while items are chosen, and the other tabs come back with isOn false.
    for (int32_t tab = 1; tab < Data->mButtonBG.size(); ++tab)
        Data->mButtonBG[tab]->node()->setActive(!isOn);
}

void EquipBagLogic::Add_DecomposeItem(int32_t position)
{
    // The position may have no cell, and then there is nothing to mark.
    if (const Ref<EQItemData> cell = cells.get(position))
        cell->DecomposeSelect->setActive(true);
}

void EquipBagLogic::Remove_DecomposeItem(int32_t position)
{
    if (const Ref<EQItemData> cell = cells.get(position))
        cell->DecomposeSelect->setActive(false);
}

void EquipBagLogic::OnClickGoStronger(const ValueMap& click)
{
    Global::OpenCloseSound();
    // A name that ParseInt turns into -1 gives only the sound.
    if (click.has("type") && BQUtil::ParseInt(click.at("type").to<Text>()) != -1)
        Global::Alert(Global::GetTip("E_B_L_10613"), false);
}

}
