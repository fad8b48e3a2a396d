/*
 * Sends the requests of the premium pages to the server and passes its replies on to them as local
 * messages. A reply that changes shared state, that is the day's quota or the two maps of packs,
 * does so before it is sent on, so that listeners already find the new values. The quota counts
 * only while `isQuotaTold` is set. The maps are filled both by the lists of the pages and by
 * messages that tell which packs are bought.
 */
#include "economy/premium/gm_panel_logic.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "messages/GMFirstRecharge.h"
#include "messages/GMPrivilege.h"
#include "messages/GMRecharge.h"
#include "messages/GMShop.h"
#include "net/inter_client.h"

namespace LogicLibrary {

namespace {

// Stores the remainder, not the amount spent: a total of 500 with 120 spent leaves 380 in
// AlreadyToKen. Callers have to pass what is spent.
void setQuota(int32_t total, int32_t spent)
{
    GMPanelLogic::MaxToken = total;
    GMPanelLogic::AlreadyToKen = total - spent;
    GMPanelLogic::isQuotaTold = true;
}

// A purchase reply carries only the amount spent, so the total is the one that a page's reply has
// stored. While no quota is told, that total may belong to another day or hero, and the reply is
// ignored.
void setSpent(int32_t spent)
{
    if (GMPanelLogic::isQuotaTold)
        setQuota(GMPanelLogic::MaxToken, spent);
}

// Replaces what learn() has put in for the same pack. Packs that aren't in the list keep their
// state.
void merge(const GMPanelLogic::Packs& packs, const List<Ref<GMPrivilege::PrivigeBuyDataStu>>& told)
{
    for (const auto& pack : told)
        packs.set(pack->nId, pack);
}

// Adds the packs that a page lists. Each counts as not yet bought, unless the server has already
// said otherwise.
void learn(const GMPanelLogic::Packs& packs,
           const List<Ref<GMPrivilege::PrivigeDailyAwardsDataStu>>& listed)
{
    for (const auto& pack : listed)
        if (!packs.has(pack->nId)) {
            // nBuyFlag isn't set here, so its default has to be 0, which hasMore() and isBought()
            // read as not bought.
            const auto state = make<GMPrivilege::PrivigeBuyDataStu>();
            state->nId = pack->nId;
            packs.add(pack->nId, state);
        }
}

// One pack that isn't bought is enough: flags of 1 and 0 give true, 1 and 1 give false.
bool hasMore(const GMPanelLogic::Packs& packs, bool isOneBeforeTold)
{
    if (packs.empty())
        return isOneBeforeTold;
    return std::ranges::any_of(packs.values().view(),
                               [](const auto& pack) { return pack->nBuyFlag == 0; });
}

}

void GMPanelLogic::Init()
{
    ModelBase::Init();
    listen(NewDay::begins, &GMPanelLogic::forgetQuota);
    listen(LocalMsgType::BACKSELECTCHAR, &GMPanelLogic::forgetQuota);
}

// The quota is static and outlives the model, so it has to be forgotten here.
void GMPanelLogic::Dipsose()
{
    ModelBase::Dipsose();
    forgetQuota();
}

// The two numbers keep their old values. Until the next setQuota(), maySpend() answers yes and
// setSpent() does nothing.
void GMPanelLogic::forgetQuota()
{
    isQuotaTold = false;
}

bool GMPanelLogic::maySpend(int64_t tokens)
{
    return !isQuotaTold || AlreadyToKen >= tokens;
}

void GMPanelLogic::Send_OpenShopPanel()
{
    Global::mInterClient->LuaMsg("GMShop", 100, "");
}

void GMPanelLogic::Send_OpenFirstChargePanel()
{
    Global::mInterClient->LuaMsg("GMFirstRecharge", 100, "");
}

void GMPanelLogic::Send_OpenGMPrivilege()
{
    Global::mInterClient->LuaMsg("GMPrivilege", 100, "");
}

void GMPanelLogic::Send_OpenGMPartner()
{
    Global::mInterClient->LuaMsg("GMPrivilege", 102, "");
}

void GMPanelLogic::Result_ShopPanelData(const Ref<GMShop::S_C_OpenGmShopPanel>& shop)
{
    setQuota(shop->nMaxCost, shop->nAlreadyCost);
    MsgDispatch::SendMsg(GMPanel_ShopPanel_Data, shop);
}

void GMPanelLogic::Result_BuyShop(const Ref<GMShop::S_C_BuyItem>& bought)
{
    setSpent(bought->nAlreadyCost);
    MsgDispatch::SendMsg(GMPanel_ShopPanel_BuyItem, bought);
}

void GMPanelLogic::Result_FirstChargePanel(
    const Ref<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>& offers)
{
    setQuota(offers->nMaxCost, offers->nAlreadyCost);
    MsgDispatch::SendMsg(GMPanel_FirstChargePanel_Data, offers);
}

void GMPanelLogic::Result_FirstChargeBuy(const Ref<GMFirstRecharge::S_C_BuyRecharge>& bought)
{
    MsgDispatch::SendMsg(GMPanel_FirstChargePanel_Buy, bought);
}

void GMPanelLogic::Result_GMMoneyPanel(const Ref<GMRecharge::S_C_OpenGMRechargePanel>& packs)
{
    setQuota(packs->nMaxCost, packs->nAlreadyCost);
    MsgDispatch::SendMsg(GMPanel_GMMoneyPanel_Daya, packs);
}

void GMPanelLogic::Result_GMMoneyBuyItem(const Ref<GMRecharge::S_C_BuyRecharge>& bought)
{
    setSpent(bought->nAlreadyCost);
    MsgDispatch::SendMsg(GMPanel_GMMoneyPanel_BuyRes, bought);
}

void GMPanelLogic::Result_GMPrivilegePanelData(const Ref<GMPrivilege::S_C_GMPrivilegePanel>& packs)
{
    // This reply tells the remainder, while setQuota() expects the amount spent: 500 in all and
    // 380 left are passed as 120.
    setQuota(packs->nTokenQuota, packs->nTokenQuota - packs->nRemainTokenQuota);
    // Has to precede the message, because the page looks up in this map whether a pack is bought.
    learn(PrivilegeItem_Dic, packs->list);
    MsgDispatch::SendMsg(GMPanel_GMPrivilegePanel_Data, packs);
}

void GMPanelLogic::Result_GMPrivilegeDayAward(
    const Ref<GMPrivilege::S_C_GetDailyAwardsSucc>& claimed)
{
    MsgDispatch::SendMsg(GMPanel_GMPrivilegePanel_DayAward, claimed);
}

void GMPanelLogic::Result_GMPartnerOpenPanel(
    const Ref<GMPrivilege::S_C_GMExclusivePrivilegePanel>& pack)
{
    learn(PartnerItem_Dic, pack->list);
    MsgDispatch::SendMsg(GMPanel_GMPartnerPanel_OpenPanel, pack);
}

void GMPanelLogic::Result_GMPartnerDayAward(
    const Ref<GMPrivilege::S_C_GetExclusiveDailyAwardsSucc>& claimed)
{
    MsgDispatch::SendMsg(GMPanel_GMPartnerPanel_DayAward, claimed);
}

void GMPanelLogic::Result_PrivilegePanelItemInfo(
    const Ref<GMPrivilege::S_C_EnterGameSendPrivilegeData>& told)
{
    merge(PrivilegeItem_Dic, told->list);
}

void GMPanelLogic::Result_PartnerPanelItemInfo(
    const Ref<GMPrivilege::S_C_EnterGameSendExclusivePrivilegeData>& told)
{
    merge(PartnerItem_Dic, told->list);
}

// Privileges go first, and the partner's page is named only when they are all bought. If both maps
// are empty, the result is 133704 or 0, depending on `isOneBeforeTold`.
int32_t GMPanelLogic::pageWithRaise(bool isOneBeforeTold) const
{
    constexpr int32_t privileges = 133704, partner = 133705;
    if (hasMore(PrivilegeItem_Dic, isOneBeforeTold))
        return privileges;
    return hasMore(PartnerItem_Dic, isOneBeforeTold) ? partner : 0;
}

// A pack that the map doesn't know counts as not bought.
bool GMPanelLogic::isBought(const Packs& packs, int32_t id)
{
    const auto pack = packs.get(id);
    return pack && pack->nBuyFlag != 0;
}

}
