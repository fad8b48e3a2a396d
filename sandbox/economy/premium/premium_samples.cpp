#include "sandbox/economy/premium/premium_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "economy/premium/gm_money_buy_panel_data.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/gm_shop_panel_data.h"
#include "messages/GMFirstRecharge.h"
#include "messages/GMPrivilege.h"
#include "messages/GMRecharge.h"
#include "messages/GMShop.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "tables/GMRechargeDB.h"
#include "tables/tokenShop_itemDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::GMPanelLogic;

namespace {

constexpr int32_t quota = 5000, spent = 1200;

Ref<GMPanelLogic> visitPremium(int32_t page)
{
    WindowSamples::enterAs(80);
    Sample::learnItems();
    Global::mInterClient->mMainCharacter->mGMPanelToken = 36800;
    SystemOpenUtil::OpenPanel(page);
    return ModelManager::Get<GMPanelLogic>();
}

Ref<GMShop::SpeicalItem> purchasesOf(const tokenShop_itemDB& goods)
{
    const auto record = make<GMShop::SpeicalItem>();
    record->nItemId = goods._itemId;
    record->nBuyNum = goods._itemId == 5002 ? goods._buytimes : 1;
    record->bCanBuy = record->nBuyNum < goods._buytimes;
    return record;
}

// Returns the states of these packs. The player has bought the first and can claim its award. The
// third becomes active by itself.
List<Ref<GMPrivilege::PrivigeDailyAwardsDataStu>> sampleAwards(const List<int32_t>& packs)
{
    const List<Ref<GMPrivilege::PrivigeDailyAwardsDataStu>> awards;
    for (const int32_t id : packs) {
        awards.add(make<GMPrivilege::PrivigeDailyAwardsDataStu>());
        awards.back()->nId = id;
        awards.back()->nDailyAwardState = id == 1;
        awards.back()->nAutoActCountdown = id == 3 ? 86399 : 0;
    }
    return awards;
}

}

void PremiumSamples::gmshoppanel()
{
    constexpr int32_t tokenShop = 133701;
    const auto logic = visitPremium(tokenShop);
    const auto shop = make<GMShop::S_C_OpenGmShopPanel>();
    shop->nMaxCost = quota;
    shop->nAlreadyCost = spent;
    for (const auto& [key, goods, _] : JsonDB::tokenShop_itemDBDict)
        if (goods->_type > 1)
            shop->dailyList.add(purchasesOf(*goods));
    soon([=] { logic->Result_ShopPanelData(shop); });
}

void PremiumSamples::tokengoods()
{
    constexpr int32_t limited = 102;
    WindowSamples::enterAs(80);
    const Ref<tokenShop_itemDB> goods = JsonDB::Get_tokenShop_itemDB(limited);
    open<GMShopItemData>("tokengoods")->InitData(goods, purchasesOf(*goods));
}

void PremiumSamples::gmmoneybuypanel()
{
    constexpr int32_t diamondPacks = 133703;
    const auto logic = visitPremium(diamondPacks);
    const auto packs = make<GMRecharge::S_C_OpenGMRechargePanel>();
    packs->nType = GMMoneyBuyPanelData::Recharge;
    packs->nMaxCost = quota;
    packs->nAlreadyCost = spent;
    for (const auto& [id, pack, _] : JsonDB::GMRechargeDBDict) {
        packs->list.add(make<GMRecharge::RechargePanelNode>());
        packs->list.back()->iKey = id;
        packs->list.back()->iRemainBuyTms = pack->_dailyBuyLimit - 1;
    }
    soon([=] { logic->Result_GMMoneyPanel(packs); });
}

void PremiumSamples::tokenpack()
{
    WindowSamples::enterAs(80);
    const auto pack = open<GMMoneyItemData>("tokenpack");
    pack->InitData(JsonDB::Get_GMRechargeDB(1));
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

void PremiumSamples::gmfirstchargepanel()
{
    constexpr int32_t firstRecharge = 133702;
    const auto logic = visitPremium(firstRecharge);
    const auto offers = make<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>();
    offers->nMaxCost = quota;
    offers->nAlreadyCost = spent;
    soon([=] { logic->Result_FirstChargePanel(offers); });
}

void PremiumSamples::gmprivilegedpanel()
{
    constexpr int32_t privileges = 133704;
    const auto logic = visitPremium(privileges);
    const auto packs = make<GMPrivilege::S_C_GMPrivilegePanel>();
    packs->nTokenQuota = quota;
    packs->nRemainTokenQuota = quota - spent;
    packs->list = sampleAwards(JsonDB::GMPrivilegeDBDict.keys());
    soon([=] { logic->Result_GMPrivilegePanelData(packs); });
}

void PremiumSamples::partnerpanel()
{
    constexpr int32_t partner = 133705;
    const auto logic = visitPremium(partner);
    const auto pack = make<GMPrivilege::S_C_GMExclusivePrivilegePanel>();
    pack->nTokenQuota = quota;
    pack->nRemainTokenQuota = quota - spent;
    pack->list = sampleAwards(JsonDB::GMExclusivePrivilegeDBDict.keys());
    soon([=] { logic->Result_GMPartnerOpenPanel(pack); });
}
