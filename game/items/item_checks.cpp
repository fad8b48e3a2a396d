/*
 * Checks what the hero has against what an action needs: room in the bag, a price, enough of an
 * item, or a pair of pieces fit for refining. The checks read the client's dictionaries and the
 * tables and return an answer at once. CheckBagNumOrCurrencyIsEnough can also tell the player what
 * is lacking and offer a way to get it. Except for checkBagFull, the checks that use the client
 * expect it to exist.
 */
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "economy/recharge/open_recharge.h"
#include "items/item_util.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"
#include "ui/dialog/tip_param.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

bool CheckFuncHelper::checkBagFull()
{
    const Ref<InterClient> client = Global::mInterClient;
    // Without a client or a hero the bag counts as not full.
    return client && client->mMainCharacter &&
           client->BagItemDic.size() >= InterItemDef::GetBagSlotNum();
}

static int32_t shopThatTakes(int32_t currency)
{
    switch (currency) {
    case 19017: return 20;
    case InterItemDef::ITEM_DIAMOND_BIND_ID: return 2;
    default: return 1;
    }
}

int32_t CheckFuncHelper::GetShopPrice(int32_t type, int32_t id, int32_t num)
{
    const int32_t shop = shopThatTakes(type);
    // The first matching goods decide the price. A `num` of 0 is priced as one piece: at a price
    // of 30, 0 gives 30 and 3 gives 90.
    for (const auto& goods : JsonDB::shop_itemDBDict)
        if (goods.value->_shopid == shop && goods.value->_itemid == id)
            return goods.value->_price * (num == 0 ? 1 : num);
    // Zero means that the shop for this currency doesn't sell the item, so callers should not take
    // it for a price.
    return 0;
}

static void offerRecharge()
{
    const auto offer = make<TipParam>();
    offer->Text = Global::GetTip("TIP_COMMON_FAST_RECHARGE");
    offer->RCallBack = &openRecharge;
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, offer);
}

bool CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(int32_t typeId, int32_t needNum, bool showAlert,
                                                    bool showSource)
{
    const InterClient& client = *Global::mInterClient;
    // An entry among the currencies takes precedence, even if it is 0. The count in the bag is
    // used when there is no such entry.
    if (client.CurrencyNumDic.get(typeId, client.BagItemNumDic.get(typeId)) >= needNum)
        return true;
    if (showAlert)
        Global::ShowItemInsufficientTips(typeId);
    // Independent of `showAlert`, so a caller can get both. Lacking diamonds lead to the offer to
    // recharge, any other item to its tip.
    if (showSource && typeId == InterItemDef::ITEM_DIAMOND_ID)
        offerRecharge();
    else if (showSource)
        ItemTip{.type = typeId}.showNext();
    return false;
}

static bool isRefinedAndWearable(const InterItem& item, const itemdefDB& row)
{
    const InterClient& client = *Global::mInterClient;
    const bool isInBag = item.mPosition >= 0 && item.mPosition <= 99;
    // A needed job of 0 suits every hero. The refine data is looked up by position in the bag, so
    // the piece must lie there.
    return isInBag && row._quality >= Quality::PURPLE && InterItemDef::IsEquip(item.mTypeID) &&
           (row._need_job == 0 || row._need_job == client.mMainCharacter->mGhostJob) &&
           !client.mEquipRefineDataDic.get(item.mPosition).empty();
}

static Ref<itemdefDB> wornInSlotOf(const InterItem& item)
{
    return itemRow(Global::mInterClient->mMainCharacter->mItems.get(
        InterItemDef::GetEquipPosition(item.mTypeID)));
}

bool CheckFuncHelper::CheckIfCanRefine(const Ref<InterItem>& interItem,
                                       const Ref<itemdefDB>& itemDef,
                                       const Ref<InterItem>& wearedInterItem,
                                       const Ref<itemdefDB>& wearedItemDef)
{
    if (!interItem || !itemDef || !isRefinedAndWearable(*interItem, *itemDef))
        return false;
    // If the caller passes either worn argument, wearedItemDef is used even if it is none, and the
    // answer is then false. The hero's own slot is looked up when both are none.
    const Ref<itemdefDB> worn =
        wearedInterItem || wearedItemDef ? wearedItemDef : wornInSlotOf(*interItem);
    // The worn piece must be of at least the same quality, so an empty slot means no refining.
    return worn && worn->_quality >= itemDef->_quality;
}
