/*
 * A purchase ends as one message to the server, picked by the kind of goods. Balance, quota,
 * premium level and room in the bag are compared with what the client holds, and a shortage opens
 * a dialog. That usually stops the request, but inShop sends its general order first and looks at
 * the money afterwards. Token goods from inShop and ofRecord share one path, with its own message
 * and a quota check.
 */
#include "economy/purchase/purchase.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/purchase/buy_sell_item_data.h"
#include "economy/recharge/open_recharge.h"
#include "economy/support/support_pavilion.h"
#include "messages/GMShop.h"
#include "messages/GameActivity.h"
#include "messages/GodPowerEquip.h"
#include "messages/NewGMShop.h"
#include "messages/shopsystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/NewGMShopCfgDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;
using LogicLibrary::GMPanelLogic;

namespace {

constexpr int32_t diamonds = InterItemDef::ITEM_DIAMOND_ID;

int32_t tokens()
{
    // The id of the token money is configured, so goods are compared with it at run time and not
    // with a constant as for diamonds.
    return BQUtil::ParseInt(Global::GetGlobalConfig("GMPanelMoneyType"));
}

void suggest(const char* textKey, const char* buttonKey, const Callback<>& yes)
{
    ask(Global::GetTip(textKey), yes)->RButtonFont = Global::GetTip(buttonKey);
}

// Returns true if the balance covers the total, so 300 diamonds pass for a total of 300. Otherwise
// the recharge dialog is already open on return, and the caller decides whether to go on.
bool hasDiamondsElseOffersRecharge(int64_t total)
{
    if (world::self()->mDiamond >= total)
        return true;
    Purchase::offerRecharge("B_S_L_10999");
    return false;
}

// Some goods are paid with charms, which have a shop of their own. A player with too few of them is
// led to that shop, and to the dialog that sells charms.
void offerCharms()
{
    constexpr int32_t itsShop = 1158;
    SystemOpenUtil::OpenPanel(itsShop);
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, "1115_2_0", true);
}

void inTokenShop(int32_t itemId, int32_t count, int64_t total)
{
    // The quota is checked before the order is made. If the total may not be spent, nothing is
    // sent, and the player hears of the page that raises the quota.
    if (!GMPanelLogic::maySpend(total))
        return Purchase::tellOfQuota(ModelManager::Get<GMPanelLogic>()->pageWithRaise(false));
    const auto order = make<GMShop::C_S_BuyItem>();
    order->nItemId = itemId;
    order->nNum = count;
    Global::SendLuaMsg("GMShop", 200, order);
}

void inActivity(int32_t request, int32_t goodsId, int32_t count)
{
    const auto order = make<GameActivity::C2S_BuyItem>();
    order->nID = goodsId;
    order->nBuyNum = count;
    Global::SendLuaMsg("GameActivity", request, order);
}

}

void Purchase::inShop(const shop_itemDB& goods, int32_t count, int64_t total)
{
    constexpr int32_t charms = 1115;
    // Token goods must leave here, as their message names the item alone and not the row and the
    // shop.
    if (goods._moneyid == tokens())
        return inTokenShop(goods._itemid, count, total);

    const auto order = make<shopsystem::C2S_ReqBuyItem>();
    order->nid = goods._id;
    order->nshopid = goods._shopid;
    order->nitemid = goods._itemid;
    order->nbuynum = count;
    Global::SendLuaMsg("shop", 101, order);

    // The order is out by now, so these checks only add a dialog, and the result of the first is
    // not needed.
    if (goods._moneyid == diamonds)
        hasDiamondsElseOffersRecharge(total);
    else if (goods._moneyid == charms && InterItemDef::GetItemNumInBag(charms) < goods._price)
        offerCharms();
}

void Purchase::godSoul(int32_t goodsId, int32_t count, int32_t roomInBag)
{
    // One free place is enough, whatever the count.
    if (roomInBag < 1)
        return Global::Alert("B_S_L_10996", true);
    Global::mInterClient->LuaMsg("godhoodsystem", 401, fmt::format("{}_{}", goodsId, count));
}

void Purchase::inPremiumShop(const NewGMShopItemCfgDB& goods, int32_t count, int32_t premiumLevel)
{
    const Ref<NewGMShopCfgDB> shop = JsonDB::Get_NewGMShopCfgDB(goods._shopId);
    // A shop without a row asks for no level.
    if (shop && shop->_needGMLevel > premiumLevel) {
        ask(Global::GetTip("P&N_G_M_S_P&12"), &openRecharge);
        return;
    }
    // One factor is widened before the product is formed: 50,000 diamonds times 50,000 pieces is
    // 2.5 billion, beyond 32 bits.
    if (goods._buyNeedItemId == diamonds &&
        !hasDiamondsElseOffersRecharge(int64_t(goods._buyNeedItemNum) * count))
        return;
    const auto order = make<NewGMShop::C_S_ReqBuy>();
    order->nGoodsId = goods._goodsId;
    order->nNum = count;
    Global::SendLuaMsg("NewGMShop", 102, order);
}

void Purchase::ofActivity(int32_t goodsId, int32_t count)
{
    inActivity(500, goodsId, count);
}

void Purchase::forPoints(int32_t goodsId, int32_t count)
{
    inActivity(900, goodsId, count);
}

void Purchase::ofRecord(const LogicLibrary::BuySellItemData& goods, int32_t count)
{
    const int64_t total = int64_t(goods.price) * count;
    // Tokens have two limits. The balance is checked here, and the quota later in inTokenShop.
    if (goods.consumeItemId == tokens())
        return world::self()->mGMPanelToken < total ? offerRecharge("GMShopPanel_NOMoney")
                                                    : inTokenShop(goods.typeID, count, total);
    if (goods.consumeItemId == diamonds && !hasDiamondsElseOffersRecharge(total))
        return;
    const auto order = make<GodPowerEquip::C_S_BuyShopGoods>();
    order->nGoodsId = goods.param[0].to<int32_t>();
    order->nBuyNum = count;
    Global::SendLuaMsg("GodPowerEquip", 107, order);
}

void Purchase::inPavilion(int32_t goodsId, int32_t count)
{
    ModelManager::Get<LogicLibrary::SupportResourceGePanelLogic>()->RequestBuyItem(goodsId, count);
}

void Purchase::offerRecharge(const char* reasonKey)
{
    suggest(reasonKey, "B_S_P_3", &openRecharge);
}

void Purchase::tellOfQuota(int32_t page)
{
    // The callback holds its own copy of the page, since it runs after this function has returned.
    if (page > 0)
        suggest("GMPanelTips_3", "GMPanelTips_2", [page] { SystemOpenUtil::OpenPanel(page); });
    else
        ask(Global::GetTip("GMPanelTips_4"), {})->mIsNoButton = true;
}
