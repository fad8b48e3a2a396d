/*
 * Answers the taps on an item icon. On_Click drops taps on an empty icon, lets BgClick take over
 * if it is set, and otherwise calls ShowClick, at once or after waiting for a second tap.
 * ShowClick opens the auction's tip, or the tip of the held item or of the bare type, and then
 * informs the callback node. The timer slot mWaitForDbClickCor is the only state that links one
 * tap to the next.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "economy/auction/auction_ui_panel_state.h"
#include "items/cells/item_actions.h"
#include "items/cells/pub_item_init_logic.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "messages/ConsignmentAuction.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

// Opens the tip of an item that is for sale in the auction. The icon's holder is called
// "AuctionItem_" and the id of the consignment.
static void showShelfTip(const Text& holderName)
{
    // "AuctionItem_4711" gives the parts "AuctionItem" and "4711", and the second is the id.
    const List<Text> parts = TableText::entries(holderName, '_');
    if (parts.size() < 2)
        return;
    const int64_t id = StringExpand::BQToInt64(parts[1]);
    if (Global::mInterClient->mConsignEquipInfoMsgTb.has(id)) {
        MsgDispatch::SendMsg("AuctionSheleve_SetClickUpItemBtn", true, true);
        MsgDispatch::SendMsg("Auction_ShowItemTips", id, true);
        return;
    }
    // The details aren't at hand yet, so this call only notes the panel state and sends the
    // request; it opens no tip itself.
    Global::mInterClient->mReqAuctionDataPanelState.add(AuctionUIPanelState::ShelvePanel);
    const auto request = make<ConsignmentAuction::CSMsg_Get_Item_Info>();
    request->dConsignmentItemID = double(id);
    Global::SendLuaMsg("consign", 1000, request);
}

static ItemTip tipOfTitle(const Ref<InterItem>& item)
{
    // The item is captured by value, so the reference lives as long as the button does.
    const auto use = [item] {
        openFeaturePanel("titletippanel", ValueMap{{"interitem", item}, {"clickType", 0}});
    };
    return {.item = item, .buttons = List{tipButton("Use_tip", use)}};
}

static ItemTip tipOfHeld(const Ref<PubItemInitData>& icon, const ItemParam& param)
{
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(param.mTypeID);
    if (row && InterItemDef::IsTitleActiveItem(row->_sub_type))
        return tipOfTitle(param.mItem);
    return {.item = param.mItem,
            .buttons = make<ItemActions>(icon, param.mItem)->buttons(param.UIType, row)};
}

static ItemTip tipOfType(const ItemParam& param)
{
    ItemTip tip{.type = param.mTypeID, .godHood = ItemTip::GodHood::firstLevelOf(param.mTypeID)};
    if (param.UIType == PubItemUIType::GodEquipSystem)
        tip.buttons = List{tipButton("R_acquire", &ItemActions::showSources)};
    return tip;
}

namespace LogicLibrary {

void PubItemInitLogic::On_Click(const Ref<Object>& view)
{
    if (!isOwn(view) || !mParam)
        return;
    // An icon without a type still takes taps if it has an otherQuality, since it then shows a
    // picture by name.
    const bool isEmpty = mParam->mTypeID < 1 || (mParam->mItem && mParam->mItem->mTypeID < 1);
    if (isEmpty && mParam->otherQuality < 1)
        return;
    if (mParam->BgClick)
        return mParam->BgClick(Data);
    if (!takesSecondTap())
        return ShowClick();

    // The first tap starts the timer, and a second within 0.3 seconds stops it, so that the piece
    // is worn or taken off and no tip opens. Taps at 0 and 0.2 seconds count as a pair; taps at 0
    // and 0.5 seconds are two single ones.
    constexpr double secondTapTime = 0.3;
    if (mWaitForDbClickCor.running()) {
        mWaitForDbClickCor.stop();
        make<ItemActions>(Data, mParam->mItem)->wearOrTakeOff();
    } else if (Data->node()->activeInTree())
        mWaitForDbClickCor.after(secondTapTime, [this] {
            // The icon may have been hidden or removed during the wait, and then no tip should
            // open.
            if (Data && Data->node()->activeInTree())
                ShowClick();
        });
    else
        ShowClick();
}

bool PubItemInitLogic::takesSecondTap() const
{
    // Only a held piece in a worn slot or the bag of the four systems waits for a second tap.
    // Other icons open their tip without the delay.
    if (!mParam->mItem || mParam->UIType == PubItemUIType::FourSysEqpStr ||
        mParam->UIType == PubItemUIType::FourSysSuit)
        return false;
    const int32_t position = mParam->mItem->mPosition;
    return EquipUtil::IsDressInFourSystemEquipPos(position) ||
           EquipUtil::IsInFourSysEquipBag(position);
}

void PubItemInitLogic::ShowClick()
{
    const Ref<Node> holder = Data->node()->parent();
    // The holder's name is checked first, so an auction icon ignores ShowSelect and the callback.
    if (holder && holder->name().find("AuctionItem") != Text::npos)
        return showShelfTip(holder->name());
    const Ref<ItemParam> param = mParam;  // a callback may refill the icon, which replaces mParam
    if (param->ShowSelect)
        (param->mItem ? tipOfHeld(Data, *param) : tipOfType(*param)).show();
    if (param->CallBackTarget)
        param->CallBackTarget->send(param->CallBackMethod, param, true);
}

}
