/*
 * Opens sample windows of the token shop, filled from the config tables and from fixed numbers.
 * Each sample enters through WindowSamples::enterAs before it opens its window.
 */
#include "sandbox/economy/premium/premium_samples.h"

#include "config/json_db.h"
#include "economy/premium/gm_money_buy_panel_data.h"
#include "economy/premium/gm_shop_panel_data.h"
#include "messages/GMShop.h"
#include "sandbox/samples/windows.h"
#include "tables/tokenShop_itemDB.h"
#include "ui/panels/ui_manager.h"

namespace {

Ref<GMShop::SpeicalItem> purchasesOf(const tokenShop_itemDB& goods)
{
    const auto record = make<GMShop::SpeicalItem>();
    record->nItemId = goods._itemId;
    // Item 5002 counts as bought up to its limit, so bCanBuy becomes false. Other goods count as
    // bought once and stay on sale if their limit is above 1.
    record->nBuyNum = goods._itemId == 5002 ? goods._buytimes : 1;
    record->bCanBuy = record->nBuyNum < goods._buytimes;
    return record;
}

}

void PremiumSamples::tokengoods()
{
    constexpr int32_t limited = 102;
    WindowSamples::enterAs(80);
    const Ref<tokenShop_itemDB> goods = JsonDB::Get_tokenShop_itemDB(limited);
    open<GMShopItemData>("tokengoods")->InitData(goods, purchasesOf(*goods));
}

void PremiumSamples::tokenpack()
{
    WindowSamples::enterAs(80);
    const auto pack = open<GMMoneyItemData>("tokenpack");
    pack->InitData(JsonDB::Get_GMRechargeDB(1));
    // Called after InitData, which brings in the pack that the number belongs to.
    pack->RefreshLimitNum(3);
}

void PremiumSamples::gmbuyshoptipspanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open(
        "gmbuyshoptipspanel",
        ValueMap{
            {"panelid", 133703}, {"buyId", 1}, {"daibiNum", 600}, {"getNum", 60}, {"moneyNum", 6}});
}
