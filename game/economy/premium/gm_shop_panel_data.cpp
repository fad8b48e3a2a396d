/*
 * Runs the token shop, from the choice of its shops to single and bulk purchases. The menu entry
 * sets the page type, the server's reply brings the player's purchase records, and the goods come
 * from the tables, filtered by `ShopIds`. Each cell joins a table row with its record, and works
 * out from them what is left and whether it can be ticked. A bulk purchase sends one order for
 * each ticked item, and `orders` holds back a second one until the reply. That reply replaces the
 * record and refills the cells of the item.
 */
#include "economy/premium/gm_shop_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/token_purse.h"
#include "economy/purchase/buy_sell_item_data.h"
#include "economy/purchase/purchase.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/GMShop.h"
#include "protocol/records/character.h"
#include "tables/tokenShopDB.h"
#include "tables/tokenShop_itemDB.h"
#include "ui/kit/choice_tabs.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/full_shield_window_msg.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using GMShop::SpeicalItem;
using LogicLibrary::BuySellItemData;
using LogicLibrary::GMPanelLogic;

namespace {

// These are the values of _type in the table. Their order matters, because isLimited() tests the
// range from Daily (2) to Weekly (4).
enum GoodsKind { Unlimited = 1, Daily, Lifelong, Weekly };

Text limitOf(const tokenShop_itemDB& goods)
{
    switch (goods._type) {
    case Daily: return Global::GetTip("GMShopPanel_tips2");
    case Lifelong: return Global::GetTip("GMShopPanel_tips3", goods._buytimes);
    case Weekly: return Global::GetTip("GMShopPanel_tips5");
    default: return "";
    }
}

void orderTokenGoods(int32_t itemId, int32_t count)
{
    const auto order = make<GMShop::C_S_BuyItem>();
    order->nItemId = itemId;
    order->nNum = count;
    Global::SendLuaMsg("GMShop", 200, order);
}

}

void GMShopItemData::InitData(const Ref<tokenShop_itemDB>& goods, const Ref<SpeicalItem>& record)
{
    GMShopDb = goods;
    speicalItem = record;
    itemName_lbl->setText(goods->_name);
    buyPice_lbl->setText(Global::GetTip("GMShopPanel_BuyPrice", goods->_price));
    showItem(itempre_tf, goods->_itemId, 0, [](ItemParam& icon) { icon.CanClick = false; });
    canBuyDayNum_lbl->setText(
        goods->_limit_param > 0 ? Global::GetTip("GMShopPanel_tips4", goods->_limit_param) : "");
    xiangouName_lbl->setText(limitOf(*goods));
    itemNum_lbl->setText(isLimited() ? fmt::format("{}/{}", left(), goods->_buytimes) : "");

    // An item without a record counts as open. Of 5 purchases with bCanBuy false, 5 made show the
    // first mark and 3 made show the second, so both never appear together.
    const bool isClosed = isLimited() && record && !record->bCanBuy;
    yishouqing_go->setActive(isClosed && left() <= 0);
    kegoumai_go->setActive(isClosed && left() > 0);
}

bool GMShopItemData::isLimited() const
{
    return GMShopDb->_type >= Daily && GMShopDb->_type <= Weekly;
}

// Of 5 purchases with 2 made, 3 are left. Without a record all 5 are. The result means something
// only for limited goods, so callers check that first.
int32_t GMShopItemData::left() const
{
    return GMShopDb->_buytimes - (speicalItem ? speicalItem->nBuyNum : 0);
}

// The visible tick is itself the state that isChosen() reads. A ticked cell is therefore limited
// and has something left, which OneKeyBuyBtn() relies on.
void GMShopItemData::SetSelectItem(bool isChosen)
{
    const bool canBuy = isLimited() && left() > 0 && (!speicalItem || speicalItem->bCanBuy);
    Select_go->setActive(isChosen && canBuy);
}

bool GMShopItemData::isChosen() const
{
    return Select_go->active();
}

void GMShopItemData::clickItemIcon()
{
    if (isLimited() && left() <= 0)
        return Global::Alert("M_D_H_I_L_10796", true);
    const int32_t price = GMShopDb->_price;
    // How many the tokens pay for, rounded down: 250 tokens at a price of 60 give 4. The test of
    // the price prevents a division by zero.
    const int32_t payable = price > 0 ? world::self()->mGMPanelToken / price : 0;
    const auto offer = make<BuySellItemData>();
    offer->typeID = GMShopDb->_itemId;
    offer->price = price;
    offer->consumeItemId = BQUtil::ParseInt(Global::GetGlobalConfig("GMPanelMoneyType"));
    offer->isChangeBtnName = 1;
    // The smaller bound wins: if the tokens pay for 4 but only 3 are left, the dialog gets 3.
    // Unlimited goods are bound by the tokens alone.
    offer->limitNum = isLimited() ? std::min(payable, left()) : payable;
    offer->buyTimes = isLimited() ? left() : 0;
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, offer, true);
}

void GMShopPanelData::onCreate()
{
    listen(GMPanelLogic::GMPanel_ShopPanel_Data, &GMShopPanelData::PanelData);
    listen(GMPanelLogic::GMPanel_ShopPanel_BuyItem, &GMShopPanelData::BuyItem_Result);
}

// A menu entry that isn't in the list leaves the page type as it was, which is 1 at first.
void GMShopPanelData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    static constexpr std::pair<std::string_view, int32_t> pages[] = {
        {"1337", 1}, {"133701", 1}, {"133706", 2}, {"133707", 3}, {"133709", 4}};
    for (const auto& [tab, type] : pages)
        if (menu->menuUid == tab)
            panelType = type;
}

void GMShopPanelData::onStart()
{
    requestEachDay(this, [] { ModelManager::Get<GMPanelLogic>()->Send_OpenShopPanel(); });
}

void GMShopPanelData::PanelData(const Ref<GMShop::S_C_OpenGmShopPanel>& shop)
{
    purse->SetTodayLimit(shop->nMaxCost, shop->nAlreadyCost);
    // The records are rebuilt from the reply, so that one which the server no longer lists doesn't
    // go on reducing what is left.
    SpeicalItem_dic.clear();
    for (const auto& records : {shop->careerList, shop->dailyList, shop->weekList})
        for (const Ref<SpeicalItem>& record : records)
            SpeicalItem_dic.set(record->nItemId, record);
    // Empty `ShopIds` mean that no shops have been set up yet, so they are built even if the page
    // has asked by itself.
    if (!hasAskedByItself(this) || ShopIds.empty())
        showShops();
    else
        showGoods();  // stays at the shop that the player has chosen
}

// Collects all shops of this page in `ShopIds`, but gives a tab only to those with _IsDistribute
// 1. A page can thus show goods of shops that have no tab.
void GMShopPanelData::showShops()
{
    ShopIds.clear();
    const List<Ref<tokenShopDB>> tabs;
    for (const auto& [id, shop, _] : JsonDB::tokenShopDBDict) {
        if (shop->_type != panelType)
            continue;
        ShopIds.add(shop->_shopid);
        if (shop->_IsDistribute == 1)
            tabs.add(shop);
    }
    constexpr float top = 177, belowPicture = 17;
    upPanel_tex->node()->setActive(tabs.empty());
    TransformUtil::SetY(shopItemGrid_grid->node(), tabs.empty() ? belowPicture : top);
    showChoices(btnType_grid, GMShopBtnType_pre, tabs, &tokenShopDB::_shopname, this,
                &GMShopPanelData::ClickClassify);
    // Choosing the tab leads to ClickClassify(), which shows the goods and resets the scroll
    // position. The steps below serve pages without tabs.
    if (!tabs.empty())
        return chooseTab(btnType_grid, 0);
    showCommonPicture(upPanel_tex, "img_gmqx_hdytu" + std::to_string(panelType));
    showGoods();
    shopItemSV_sv->resetPosition();
}

// Only on the first page does a tab choose the shop whose goods are shown. The other pages always
// show the goods of all their shops.
void GMShopPanelData::ClickClassify(const Ref<tokenShopDB>& shop)
{
    constexpr int32_t sorted = 1;
    if (panelType == sorted)
        ShopIds = {shop->_shopid};
    showGoods();
    shopItemSV_sv->resetPosition();
}

void GMShopPanelData::showGoods()
{
    constexpr int32_t perFrame = 18;
    const List<Ref<tokenShop_itemDB>> goods;
    for (const auto& [key, row, _] : JsonDB::tokenShop_itemDBDict)
        if (ShopIds.contains(row->_shopid))
            goods.add(row);
    showRows(shopItemGrid_grid, shopItemData_pre, goods,
             [this](GMShopItemData& cell, const Ref<tokenShop_itemDB>& row) { fill(cell, row); },
             {.perFrame = perFrame});
}

// Goods that were never bought have no record here, and the cell then counts all purchases as
// left. The tick follows the common one, so cells filled after CheckAll() agree with it.
void GMShopPanelData::fill(GMShopItemData& cell, const Ref<tokenShop_itemDB>& goods) const
{
    cell.InitData(goods, SpeicalItem_dic.get(goods->_itemId));
    cell.SetSelectItem(duihao_spr->active());
}

// The common tick is switched first, because the cells take their state from it. A cell that can't
// be bought stays without a tick all the same.
void GMShopPanelData::CheckAll()
{
    duihao_spr->setActive(!duihao_spr->active());
    for (const auto& cell : shownRows<GMShopItemData>(shopItemGrid_grid))
        cell->SetSelectItem(duihao_spr->active());
}

void GMShopPanelData::OneKeyBuyBtn()
{
    const List<Ref<GMShopItemData>> chosen = shownRows<GMShopItemData>(shopItemGrid_grid);
    chosen.removeIf([](const auto& cell) { return !cell->isChosen(); });
    if (chosen.empty())
        return Global::Alert("P&N_G_M_S_P&9", true);
    // Goods whose order is still awaited are neither counted nor ordered again. This comes after
    // the test for an empty choice, so the alert appears only if nothing is ticked.
    chosen.removeIf(
        [this](const auto& cell) { return orders[cell->goods()->_itemId].isAwaited(); });
    // The sum needs 64 bits: 50,000 pieces at 50,000 tokens make 2,500,000,000, which is more than
    // an int32_t holds. The cast has to come before the multiplication.
    int64_t total = 0;
    for (const auto& cell : chosen)
        total += int64_t(cell->left()) * cell->goods()->_price;
    // The purchase is all or nothing: with 100 tokens and a total of 120, no order is sent and a
    // recharge is offered.
    if (world::self()->mGMPanelToken < total)
        return Purchase::offerRecharge("GMShopPanel_NOMoney");
    for (const auto& cell : chosen)
        if (orders[cell->goods()->_itemId].ask())
            orderTokenGoods(cell->goods()->_itemId, cell->left());
}

void GMShopPanelData::BuyItem_Result(const Ref<GMShop::S_C_BuyItem>& bought)
{
    purse->showQuota();
    if (!bought->itemNode)
        return orders.clear();  // a refusal doesn't say which order it is about
    const int32_t item = bought->itemNode->nItemId;
    orders[item].answered();
    // The record has to be stored before the loop, because fill() reads it from the map. The loop
    // goes on after a match, since several cells may sell the same item.
    SpeicalItem_dic.set(item, bought->itemNode);
    for (const auto& cell : shownRows<GMShopItemData>(shopItemGrid_grid))
        if (cell->goods()->_itemId == item)
            fill(*cell, cell->goods());
}
