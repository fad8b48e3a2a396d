/*
 * Runs the page beside the bag, which shows either the yield of decomposing or the goods of a
 * shop. Show_Shop slides the page in and asks the server for the thresholds; the answer leads to
 * Decompose, which lets taps in the bag choose items. Buy_Click switches to the goods. Both modes
 * share mPage, mTotalPage and PageDistance, so a switch sets the latter two and goes back to the
 * first page. Closing sends the settings and forgets the choice.
 */
#include "equipment/decompose/equip_shop_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/tweener.h"
#include "items/cells/held/bag_null_item_data.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/show_rows.h"

using InterMsg::InterProtocol;

namespace LogicLibrary {

static constexpr float shopSlideTime = 0.3f;

EquipShopLogic::EquipShopLogic() : ViewLogic("EquipShop_Awake") {}

void EquipShopLogic::bind()
{
    Data->LogicOnDestroy = {this, &EquipShopLogic::OnDestroy};
    Data->LogicBuy_Click = {this, &EquipShopLogic::Buy_Click};
    Data->LogicDecomposeAll_Click = {this, &EquipShopLogic::DecomposeAll_Click};
    Data->LogicSet_Click = {this, &EquipShopLogic::Set_Click};
    Data->LogicDragStart = {this, &EquipShopLogic::DragStart};
    Data->LogicDragEnd = {this, &EquipShopLogic::DragEnd};
    EquipShopData::Instantiate = Data;
    HideShop();

    listen("EquipBag_Show_Shop", &EquipShopLogic::Show_Shop);
    listen("EquipBag_Close_Shop", &EquipShopLogic::Close_Shop);
    listen("EquipShop_PageUp", &EquipShopLogic::PageUp);
    listen("EquipShop_PageDown", &EquipShopLogic::PageDown);
    listen("EQItem_Add_DecomposeItem", &EquipShopLogic::Add_DecomposeItem);
    listen("EQItem_Remove_DecomposeItem", &EquipShopLogic::Remove_DecomposeItem);
    listen(InterProtocol::cNotifyItemChange, &EquipShopLogic::Process_Item_Change);
    listen(InterProtocol::S_C_Sort_Item_Begin, &EquipShopLogic::Sort_Item_Begin);
    listen(InterProtocol::S_C_Sort_Item_End, &EquipShopLogic::Sort_Item_End);
    listen(InterProtocol::cNtyAutoBrokenSetting, &EquipShopLogic::OnReceiveBrokenSetting);
}

// Shows the page. It chooses items as soon as the server has told the thresholds.
void EquipShopLogic::Show_Shop()
{
    // mType has to be set before Data->Reset below, which reads the thresholds through it.
    // isDecomposeOpen stays false until Decompose runs.
    mType = decomposing;
    mShowType = 1;
    RequestBrokenSetting();
    Data->mObj->setActive(true);
    PositionTween::begin(Data->mObj, shopSlideTime, {});
    showRows(Data->mItemBGTran, Data->bagNullItemBlueprint, InterMsg::InterItemDef::BagSize());
    Data->Reset();
    Reposition();
}

// Runs when the server's settings arrive while the page is open in decomposing mode. It shows them
// before CheckAllItem applies them.
void EquipShopLogic::Decompose()
{
    Data->isDecomposeOpen = true;
    Data->Reset();
    PageDistance = 540;
    mTotalPage = 5;
    mShowType = 1;
    ChangeButton();
    CheckAllItem();
}

void EquipShopLogic::Buy_Click()
{
    constexpr int32_t goodsPerPage = 8;
    if (mShowType == 0)
        return;
    Global::OpenCloseSound();
    Data->isDecomposeOpen = false;
    mShowType = 0;
    CheckJson();
    PageDistance = 560;
    // Rounds up, so that a last page with few goods counts: 17 goods give (17 + 7) / 8 = 3 pages,
    // and no goods give 0.
    mTotalPage = (mGoodDate.size() + goodsPerPage - 1) / goodsPerPage;
    ChangeButton();
    Reposition();
    MsgDispatch::SendMsg("EquipShop_Buy_Click", {}, true);
}

void EquipShopLogic::CheckJson()
{
    constexpr int32_t bagShop = 7;
    // The list is filled once and kept for later visits. If no offer matched, the next visit
    // searches again.
    if (mGoodDate.empty())
        for (const auto& offer : JsonDB::shop_itemDBDict)
            if (offer.value->_shopid == bagShop)
                mGoodDate.add(offer.value);
}

void EquipShopLogic::Close_Shop()
{
    RefreshAutoBreakDown();
    allCanBreakItems.clear();
    HideShop();
}

// Parks the page at x = 620, from where Show_Shop slides it back to 0. Taps on the bag stop
// choosing items.
void EquipShopLogic::HideShop()
{
    Data->mObj->setActive(false);
    Data->mObj->setLocalPosition({620, 0});
    Data->isDecomposeOpen = false;
}

// The window may close while the page is open. Then its settings are sent here.
void EquipShopLogic::OnDestroy()
{
    if (Data->mObj->active())
        RefreshAutoBreakDown();
    allCanBreakItems.clear();  // a question about them may still be open
    unlistenAll();
}

void EquipShopLogic::ChangeButton()
{
    Data->mDecomposeTip->setActive(mShowType == 1);
    // Jumps to the first page without a slide, because the page reached in one mode may not exist
    // in the other.
    turnTo(0, 0);
}

void EquipShopLogic::Set_Click()
{
    constexpr int32_t pickUpSettings = 1280;
    SystemOpenUtil::OpenPanel(pickUpSettings, FunctionId::decomposition);
}

void EquipShopLogic::PageUp()
{
    if (mPage > 0)
        turnTo(mPage - 1, shopSlideTime);
}

void EquipShopLogic::PageDown()
{
    // Pages count from 0, so with 5 pages the last turn leads to page 4. With no pages this does
    // nothing.
    if (mPage + 1 < mTotalPage)
        turnTo(mPage + 1, shopSlideTime);
}

void EquipShopLogic::turnTo(int32_t page, float seconds)
{
    // The number changes before the slide ends, so a second swipe during it counts from the new
    // page. At a distance of 540, page 2 lies at x = -1080.
    mPage = page;
    PositionTween::begin(Data->mPageAnim, seconds, {-PageDistance * float(page), 0});
}

void EquipShopLogic::DragStart()
{
    swipe.begin();
}

void EquipShopLogic::DragEnd()
{
    // The swipe's result completes the event name. PageUp and PageDown give the events for which
    // bind registers the two page turns.
    MsgDispatch::SendMsg("EquipShop_" + swipe.end(), {}, true);
}

}
