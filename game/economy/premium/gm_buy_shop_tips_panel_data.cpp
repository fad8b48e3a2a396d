/*
 * Lets the player choose between tokens and a recharge for one offer of the premium tier. The page
 * that opens the dialog passes its own number as panelid, and that number decides both what Init
 * shows and which message buy() sends. Paying with tokens first passes the quota check in
 * ClickDaiBi; a recharge only opens the recharge page. When a guide has led here, it presses the
 * token button and then tells the page behind.
 */
#include "economy/premium/gm_buy_shop_tips_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/purchase/purchase.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "guides/guide_to.h"
#include "messages/GMFirstRecharge.h"
#include "messages/GMRecharge.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItemDef;
using LogicLibrary::GMPanelLogic;

namespace {

// The pages that open this dialog pass these same numbers as panelid, so a change has to be made
// on both sides.
constexpr int32_t firstRechargePage = 133702, diamondPacksPage = 133703, otherPacksPage = 133711;

int32_t numberOf(const ValueMap& offer, const char* key)
{
    return BQUtil::ParseInt(textOf(offer.get(key)));
}

// The two orders are different message types which both have nId, hence the template.
template<class Order>
void orderWithTokens(const char* system, int32_t request, int32_t id)
{
    const auto order = make<Order>();
    order->nId = id;
    Global::SendLuaMsg(system, request, order);
}

}

void GMBuyShopTipsPanelData::Init(const Value& param)
{
    if (!param.is<ValueMap>())
        return;
    const ValueMap offer = param.exact<ValueMap>();
    panelid = numberOf(offer, "panelid");
    buyId = numberOf(offer, "buyId");
    daibiNum = numberOf(offer, "daibiNum");
    daiBiBtnName_lbl->setText(Global::GetTip("GMPanelTips_1", daibiNum));

    // The first recharge passes neither getNum nor moneyNum, so the part that describes a pack is
    // hidden for it.
    const bool isPack = panelid != firstRechargePage;
    Downobj->setActive(isPack);
    if (isPack)
        showPack(offer);
    else
        changZhiBtnName_lbl->setText(Global::GetTip("E_go_to_recharge"));
    InitGuide();
}

void GMBuyShopTipsPanelData::showPack(const ValueMap& offer)
{
    const bool isOther = panelid == otherPacksPage;  // these packs are sold for tokens alone
    const int32_t money =
        isOther ? InterItemDef::ITEM_NEW_DIAMOND_ID : InterItemDef::ITEM_DIAMOND_ID;
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(money))
        getName_lbl->setText(item->_name);
    icon_bg->setSpriteName(std::to_string(money));
    getNum_lbl->setText(std::to_string(numberOf(offer, "getNum")));
    moneyNum_lbl->setText(std::to_string(numberOf(offer, "moneyNum")));
    changZhiBtnName_lbl->setText(Global::GetTip("GMSC_Tips2", numberOf(offer, "moneyNum")));
    changZhi_btn->setActive(!isOther);
    // The recharge button is hidden for these packs, so the token button moves to the middle at x
    // = 0 and keeps its height.
    if (isOther)
        daiBi_btn->setLocalPosition({0, daiBi_btn->localPosition().y, 0});
}

void GMBuyShopTipsPanelData::ClickDaiBi()
{
    // No order is sent when the price exceeds what may be spent; the player is told of the quota
    // instead. The dialog closes in both cases.
    if (GMPanelLogic::maySpend(daibiNum))
        buy();
    else
        Purchase::tellOfQuota(ModelManager::Get<GMPanelLogic>()->pageWithRaise(true));
    Click_Close();
}

void GMBuyShopTipsPanelData::buy() const
{
    // The page chooses the message, because buyId alone doesn't say which table it belongs to. For
    // an unknown page nothing is sent.
    if (panelid == firstRechargePage)
        orderWithTokens<GMFirstRecharge::C_S_BuyRecharge>("GMFirstRecharge", 200, buyId);
    else if (panelid == diamondPacksPage || panelid == otherPacksPage)
        orderWithTokens<GMRecharge::C_S_BuyRecharge>("GMRecharge", 100, buyId);
}

void GMBuyShopTipsPanelData::ClickChongZhi()
{
    Click_Close();
    openRecharge();
}

void GMBuyShopTipsPanelData::Click_Close()
{
    UIManager::Close("gmbuyshoptipspanel");
}

// Two guides lead through this dialog and buy something with tokens: a pack, or the first recharge.
void GMBuyShopTipsPanelData::InitGuide()
{
    using enum GuideIdentify;
    const bool buysPack = isLedHere(GuideTokenShopItemClick);
    if (!buysPack && !isLedHere(GuideFirstRechargeClick))
        return;
    const auto buyAndTell = [this] {
        ClickDaiBi();
        // The page that opened the dialog listens for this event and then guides the player to its
        // close button. It is sent after ClickDaiBi, so the order comes first.
        MsgDispatch::SendMsg(GMPanelLogic::GMPanel_GuideTips);
    };
    guideTo(buysPack ? GuideTokenShopGetAward : GuideFirstRechargeGetAward, daiBi_btn,
            {this, buyAndTell}, After::NextStep);
}
