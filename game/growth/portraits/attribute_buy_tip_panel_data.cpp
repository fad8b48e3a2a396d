/*
 * Shows the price of one portrait, sends the purchase and acts on the answer. Init keeps the offer
 * in mParam, and both BuyClick and the answer handler do nothing without it. Success wears the
 * portrait and closes the dialog, a shortage keeps it open, and other failures close it with a
 * message.
 */
#include "growth/portraits/attribute_buy_tip_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "economy/recharge/open_recharge.h"
#include "growth/portraits/attribute_head_icon.h"
#include "growth/portraits/attribute_logic.h"
#include "items/cells/item_cells.h"
#include "messages/headIcon.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::AttributeBuyTipLogic;

static constexpr int32_t diamonds = InterMsg::InterItemDef::ITEM_DIAMOND_ID;

void AttributeBuyTipPanelData::onCreate()
{
    listen(AttributeBuyTipLogic::AttributeActiveResult,
           &AttributeBuyTipPanelData::GetAttributeActiveResult);
}

void AttributeBuyTipPanelData::Init(const Value& param)
{
    if (!param.is<Ref<HeadIconParam>>())
        return;
    mParam = param.exact<Ref<HeadIconParam>>();
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(mParam->_propId))
        priceName = item->_name;
    contentsLable_lbl->setText(
        mParam->_propId == diamonds
            ? Global::GetTip("TIP_HEADICONBUY_USEXIANBI", mParam->_needPropNum)
            : Global::GetTip("TIP_HEADICONBUY_USEPROP", priceName));
    showCost(item_tf, mParam->_propId, mParam->_needPropNum);
}

void AttributeBuyTipPanelData::BuyClick()
{
    // The offer is tested first, so that the slot isn't taken when no request will follow.
    if (!mParam || !purchase.ask())
        return;
    const auto request = make<headIcon::C_S_ActHeadIcon>();
    request->headIconID = mParam->_iconId;
    Global::SendLuaMsg("headIcon", 300, request);
}

void AttributeBuyTipPanelData::GetAttributeActiveResult(
    const Ref<headIcon::S_C_ActHeadIconResult>& result)
{
    enum { Success = 1, Short = 3, ShortOfDiamonds = 4 };
    // An answer with portrait 0 counts as one for this offer. With offer 12, an answer for 15 is
    // dropped before it can free the slot.
    if (!mParam || (result->headIconID != 0 && result->headIconID != mParam->_iconId))
        return;
    purchase.answered();
    const bool isPaidInDiamonds = mParam->_propId == diamonds;
    // Result 4 means a shortage only if the price is in diamonds. For an item price it ends in the
    // general failure below.
    if (result->nResult == Success)
        succeed();
    else if (result->nResult == Short || (isPaidInDiamonds && result->nResult == ShortOfDiamonds))
        tellShortage();
    else {
        Global::Alert(Global::GetTip("TIP_HEAD_UNLOCKFAIL", priceName), false);
        CancelClick();
    }
}

// Asks the server to wear the portrait, then runs the callback that marks and selects its cell.
// This comes before the event that closes the picker, as the cell belongs to that panel.
void AttributeBuyTipPanelData::succeed()
{
    const auto wear = make<headIcon::C_S_DressHeadIcon>();
    wear->headIconID = mParam->_iconId;
    Global::SendLuaMsg("headIcon", 200, wear);
    mParam->_clickItemMethod();
    MsgDispatch::SendMsg("buyTipPanel_CLoseHeadPanel", true);
    CancelClick();
    Global::Alert("TIP_HEADICONBUY_SUCCESS", true);
}

// Tells the player what he lacks. The dialog stays open, so that he can buy the portrait once he
// has the price.
void AttributeBuyTipPanelData::tellShortage()
{
    // A missing item gets a message and its item tips. Missing diamonds lead to a question that is
    // tied to openRecharge.
    if (mParam->_propId != diamonds) {
        Global::Alert(Global::GetTip("TIP_HEADICONBUY_NOTENUTH", priceName), false);
        return Global::ShowItemTips(mParam->_propId);
    }
    const Ref<TipParam> question = ask(Global::GetTip("TIP_HEADICONBUY_NOTENUTH1"), &openRecharge);
    question->Width = 468;
    question->Height = 330;
    question->RButtonFont = Global::GetTip("B_S_P_3");
}

void AttributeBuyTipPanelData::CancelClick()
{
    UIManager::Close("attributebuytippanel");
}
