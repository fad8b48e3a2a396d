/*
 * Shows the items of one hunt's warehouse and sends the player's wishes to take them out or sort
 * them. The slots are built on creation, and the parameter then selects the items, the bag number
 * and the first position. Icons are added a few per frame and remembered by position, which lets
 * later changes refresh only what is already listed. While a sorting is under way such changes are
 * held back, and its end refreshes the icons and lists the items afresh.
 */
#include "activities/treasure_hunt/treasure_hunt_warehouse.h"

#include "activities/treasure_hunt/treasure_hunt_system_logic.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/list.h"
#include "items/cells/held/bag_null_item_data.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;
using InterMsg::InterProtocol;
using LogicLibrary::TreasureHuntSystemLogic;

void treasurehuntWarehousePanelData::onCreate()
{
    listen(InterProtocol::cNotifyItemChange, &treasurehuntWarehousePanelData::Process_Item_Change);
    listen(InterProtocol::S_C_Sort_Item_Begin, &treasurehuntWarehousePanelData::Sort_Item_Begin);
    listen(InterProtocol::S_C_Sort_Item_End, &treasurehuntWarehousePanelData::Sort_Item_End);
    MsgDispatch::SendMsg(LocalMsgType::SHOW_PUBBGBLUEPRINT,
                         PubBgBlueprintData::BuildPubBgBlueprintParam(
                             Global::GetTip("T_Treasure_warehouse"), bg_tf,
                             {this, &treasurehuntWarehousePanelData::OnClickClose},
                             PubBgBlueprintType::BgType1, 847, 503),
                         true);
    // showAt indexes this list by position, so the slots have to exist before an item is shown.
    bagNullItemList = showRows(nullitem_tf, BagNullItem_pref,
                               Global::mInterClient->mMainCharacter->mTreausrHuntSlotAdd);
}

void treasurehuntWarehousePanelData::Init(const Value& param)
{
    nTreasureHuntType = numberIn(param, nTreasureHuntType);
    const bool isOfEquipment = nTreasureHuntType == 1;
    const InterClient& client = *Global::mInterClient;
    Dic = isOfEquipment ? client.TreasureHuntWarehouseItemDic : client.DragonWarehouseItemDic;
    bagType = isOfEquipment ? 2 : 3;
    posNum = isOfEquipment ? 2000 : 3000;
    // On the first call no icons are remembered and nothing happens. If the panel is given the
    // other hunt later, icons whose positions are not in the new Dic are hidden here.
    RefreshBag();
    createItemCor.start(CreateItem());
}

Routine treasurehuntWarehousePanelData::CreateItem()
{
    constexpr int32_t perFrame = 5;
    co_await nextFrame();
    int32_t listed = 0;
    for (const int32_t position : Dic.keys()) {
        showAt(position);
        // The counter is tested before it grows, so the routine pauses after the 1st, 6th and 11th
        // item and so on. This spreads the cost of building icons over several frames.
        if (listed++ % perFrame == 0)
            co_await nextFrame();
    }
}

void treasurehuntWarehousePanelData::showAt(int32_t position)
{
    const Ref<InterItem> item = Dic.get(position);
    // The listing runs over several frames, so a position may have no item by the time its turn
    // comes.
    if (!item)
        return;
    const int32_t type = item->mTypeID;
    // A piece of equipment is shown as one, whatever its mZipNum says.
    const int32_t count = InterItemDef::IsEquip(type) ? 1 : item->mZipNum;
    const Ref<PubItemInitData> icon =
        showItem(bagNullItemList[position - posNum], type, count, [&](ItemParam& look) {
            // The click keeps the position, not the item, so ShowTip looks up what lies there at
            // that moment and shows nothing if the place is empty.
            look.BgClick = {Ref(this), [this, position](const auto&) { ShowTip(position); }};
        });
    AllItemDataInBag.set(position, icon);
}

void treasurehuntWarehousePanelData::RefreshBag()
{
    // Walks over the icons, not over Dic, so it redraws or hides what was listed before and adds
    // no new positions.
    for (const auto& [position, icon, _] : AllItemDataInBag)
        if (Dic.has(position))
            showAt(position);
        else
            icon->node()->setActive(false);
}

void treasurehuntWarehousePanelData::ShowTip(int32_t position)
{
    const Ref<InterItem> item = Dic.get(position);
    if (!item)
        return;
    const Ref<ButtonParam> takeOut =
        tipButton("p_10173", {Ref(this), [this, position] { PutToDepot(position); }});
    ItemTip{.item = item, .buttons = List{takeOut}}.show();
}

void treasurehuntWarehousePanelData::PutToDepot(int32_t pos)
{
    ModelManager::Get<TreasureHuntSystemLogic>()->Send_pickItem(bagType, pos);
}

void treasurehuntWarehousePanelData::TalkoutClick()
{
    ModelManager::Get<TreasureHuntSystemLogic>()->Send_pickAllItem(bagType);
}

void treasurehuntWarehousePanelData::ClearupClick()
{
    // While the sorted items arrive the slot is not even asked. Before that, it decides whether a
    // further press may send another request.
    if (!inSorting && sorting.ask())
        Global::mInterClient->SortItem(bagType);
}

// Shows changes of the listed items. New items are only listed after the next sorting.
void treasurehuntWarehousePanelData::Process_Item_Change(const ChangedItem& change)
{
    // Changes during a sorting are skipped, because Sort_Item_End redraws everything anyway.
    if (change.fromServer && !inSorting && AllItemDataInBag.has(change.position))
        refresh.request();
}

void treasurehuntWarehousePanelData::Sort_Item_Begin(int32_t bag)
{
    // Sortings of other bags must not hold back the changes of this one.
    if (bag == bagType)
        inSorting = true;
}

void treasurehuntWarehousePanelData::Sort_Item_End(int32_t bag)
{
    if (bag == bagType) {
        inSorting = false;
        // Only the end of this warehouse's own sorting frees the slot for the next press.
        sorting.answered();
    }
    // Icons of vacated positions are hidden first, then the routine lists the present items,
    // including those at positions that had no icon.
    RefreshBag();
    createItemCor.start(CreateItem());
}

void treasurehuntWarehousePanelData::OnClickClose()
{
    UIManager::Close("treasurehuntwarehousepanel");
}
