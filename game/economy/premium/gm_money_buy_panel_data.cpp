/*
 * Lists the packs that can be bought with tokens or money, with the number left for today. One
 * panel class serves two menus: Requestor turns the menu into uiType, which then selects the
 * request, the replies and the table rows that belong to it. InitPanel builds the rows from the
 * local table and fills in the counts from the server; a later purchase changes only the count of
 * its row and the quota. A tap on a row opens the payment dialog, which sends the order.
 */
#include "economy/premium/gm_money_buy_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/token_purse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "guides/guide_to.h"
#include "messages/GMRecharge.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/GMRechargeDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/ui_manager.h"

using GMRecharge::RechargePanelNode;
using InterMsg::InterItemDef;
using LogicLibrary::GMPanelLogic;

void GMMoneyItemData::InitData(const Ref<GMRechargeDB>& pack)
{
    rechargeDB = pack;
    const bool isOther = pack->_type == GMMoneyBuyPanelData::Diamond;
    // The type of the pack decides which of two currencies it gives, and the item table supplies
    // the name. For 60 the text is "60" followed directly by that name.
    const int32_t money =
        isOther ? InterItemDef::ITEM_NEW_DIAMOND_ID : InterItemDef::ITEM_DIAMOND_ID;
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(money))
        itemName_lbl->setText(std::to_string(pack->_diamond) + item->_name);
    itemPrice_lbl->setText(Global::GetTip("GMSC_Tips2", pack->_element));
    showCommonPicture(icon_tex, pack->_icon_id);
}

void GMMoneyItemData::RefreshLimitNum(int32_t left)
{
    // The helper gives the opening colour tag, chosen by whether some are left, and "[-]" ends the
    // colour so that the rest of the line keeps its own.
    const Text count =
        ColorFormatHelper::GetEnoughColorHex(left > 0) + std::to_string(left) + "[-]";
    limitNum_lbl->setText(Global::GetTip("GMShopPanel_tips6", count, rechargeDB->_dailyBuyLimit));
}

void GMMoneyItemData::ClickBuy()
{
    // The dialog tells the two kinds of pack apart by this number alone, so these values must
    // match the ones it knows.
    constexpr int32_t diamondPacks = 133703, otherPacks = 133711;
    const bool isOther = rechargeDB->_type == GMMoneyBuyPanelData::Diamond;
    UIManager::Open("gmbuyshoptipspanel",
                    ValueMap{{"moneyNum", rechargeDB->_element},
                             {"getNum", rechargeDB->_diamond},
                             {"daibiNum", rechargeDB->_cost},
                             {"buyId", rechargeDB->_id},
                             {"panelid", isOther ? otherPacks : diamondPacks}});
}

// InitData must have run first; showLeft uses the row to find the pack it shows.
const Ref<GMRechargeDB>& GMMoneyItemData::RechargeDB() const
{
    return rechargeDB;
}

void GMMoneyBuyPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &GMMoneyBuyPanelData::GameMoneyChange);
    listen(GMPanelLogic::GMPanel_GMMoneyPanel_Daya, &GMMoneyBuyPanelData::InitPanel);
    listen(GMPanelLogic::GMPanel_GMMoneyPanel_BuyRes, &GMMoneyBuyPanelData::GMMoneyPanelBuyRes);
    listen(GMPanelLogic::GMPanel_GuideTips, &GMMoneyBuyPanelData::GuideClose);
}

void GMMoneyBuyPanelData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    // This has to run before onStart, which copies uiType into the request. Any menu other than
    // these two gives type 0.
    uiType = menu->menuUid == "133703" ? Recharge : menu->menuUid == "133711" ? Diamond : 0;
}

void GMMoneyBuyPanelData::onStart()
{
    const auto request = make<GMRecharge::C_S_OpenGMRechargePanel>();
    request->nType = uiType;
    // The same request object is sent again on a new day, so its type stays the one that was read
    // at the start.
    requestEachDay(this, [request] { Global::SendLuaMsg("GMRecharge", 200, request); });
}

void GMMoneyBuyPanelData::GameMoneyChange()
{
    purse->showQuota();
}

void GMMoneyBuyPanelData::InitPanel(const Ref<GMRecharge::S_C_OpenGMRechargePanel>& packs)
{
    // The reply reaches this panel as an event and may be meant for the other menu, so only the
    // type that was asked for is taken.
    if (packs->nType != uiType)
        return;
    purse->SetTodayLimit(packs->nMaxCost, packs->nAlreadyCost);
    const List<Ref<GMRechargeDB>> rows;
    for (const auto& [id, row, _] : JsonDB::GMRechargeDBDict)
        if (row->_type == uiType)
            rows.add(row);
    showRows(moneyItemGrid_grid, GMMoneyItemData_pre, rows, &GMMoneyItemData::InitData);
    // The counts come after showRows because showLeft looks for its pack among the rows already in
    // the grid.
    for (const Ref<RechargePanelNode>& pack : packs->list)
        showLeft(*pack);
    // The guide points at the first row, so it can't start before the rows are built.
    InitGuide();
}

void GMMoneyBuyPanelData::GMMoneyPanelBuyRes(const Ref<GMRecharge::S_C_BuyRecharge>& bought)
{
    // The quota is refreshed even if the reply names no pack; then no count changes.
    purse->showQuota();
    if (bought->node)
        showLeft(*bought->node);
}

void GMMoneyBuyPanelData::showLeft(const RechargePanelNode& pack)
{
    // The server's iKey is the _id of the table row. A pack that has no row here is passed over.
    for (const auto& row : shownRows<GMMoneyItemData>(moneyItemGrid_grid))
        if (row->RechargeDB()->_id == pack.iKey)
            row->RefreshLimitNum(pack.iRemainBuyTms);
}

void GMMoneyBuyPanelData::InitGuide()
{
    using enum GuideIdentify;
    if (!isLedHere(GuideTokenShop, GuideTokenShopPanel))
        return;
    const auto packs = shownRows<GMMoneyItemData>(moneyItemGrid_grid);
    const Ref<GMMoneyItemData> first = packs.empty() ? nullptr : packs[0];
    // The guide's tap runs ClickBuy on the first row, which opens the payment dialog, where the
    // next step of the guide takes over.
    guideTo(GuideTokenShopItemClick, first, {first, &GMMoneyItemData::ClickBuy}, After::Pause);
}

void GMMoneyBuyPanelData::GuideClose()
{
    guideToClose(GuideIdentify::GuideTokenShopClose, GuideIdentify::GuideTokenShopClose);
}
