/*
 * Runs a page of shops in which tab 0 is shop 15, tab 1 is shop 16, and so on. Goods and prices
 * come from the local tables, while the server supplies the balance, the room in the bag and the
 * counts left. showShop() draws at once with the counts known so far and then sends its request;
 * showMoney() and showCounts() fill in what arrives. A tap on a row passes its goods to buy(),
 * which works out the amount from room_ and counts_.
 */
#include "growth/god_souls/soul_exchange.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/god_souls/god_soul.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "items/item_name.h"
#include "messages/godhoodsystem.h"
#include "messages/shopsystem.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/red_points/red_point_tips_data.h"

#include <fmt/format.h>

static constexpr int32_t firstShop = 15, shopWindow = 101;

static void showMoneyPicture(const Ref<TextureWidget>& picture, int32_t money)
{
    // A currency is an item too, so its picture comes from the item table. Without a row the
    // picture stays as it is.
    if (const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(money))
        showItemPicture(picture, *row);
}

void ShenHunChangeItemData::show(const Ref<shop_itemDB>& goods, int32_t left, int32_t most)
{
    goods_ = goods;
    showItem(item_tf, goods->_itemid);
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(goods->_itemid);
    // The colour is a text prefix, so it must stand before the name. Goods whose item has no row
    // are shown without it.
    mNameLab->setText((item ? EquipUtil::GetEffectLabelColor(item->_quality) : "") + goods->_name);
    // Goods with a limit show, say, "3/5". A limit of 0 leaves the label empty.
    mDespLab->setText(most > 0 ? fmt::format("{}/{}", left, most) : "");
    mPriceLab->setText(std::to_string(goods->_originalprice));
    showMoneyPicture(mPriceIcon, goods->_moneyid);
}

void ShenHunChangeItemData::ShowTips()
{
    Global::OpenCloseSound();
    buy(goods_);
}

void ShenHunChangeData::onCreate()
{
    listen(godSouls::window, 4, &ShenHunChangeData::showMoney);
    // Both messages carry a list of counts, so the same handler takes either.
    listen(shopWindow, 0, &ShenHunChangeData::showCounts);
    listen(shopWindow, 1, &ShenHunChangeData::showCounts);
    listen(LocalMsgType::FRESH_RED_POINT, &ShenHunChangeData::showRedPoints);
    tips_lbl->setText(Global::GetTip("TIP_SHENHUNCHANGEPANEL_TIPS"));
}

void ShenHunChangeData::onStart()
{
    for (int32_t tab = 0; tab < mTagBtnList.size(); ++tab)
        if (const auto shop = JsonDB::shopDBDict.get(firstShop + tab))
            setCaption(mTagBtnList[tab]->node(), shop->_shopname);
    showRedPoints();
    showShop(0);
}

void ShenHunChangeData::showRedPoints()
{
    // The red points are numbered in the order of the tabs: 114101 for tab 0, 114102 for tab 1.
    constexpr int32_t first = 114101;
    for (int32_t tab = 0; tab < mRedPointList.size(); ++tab)
        mRedPointList[tab]->setActive(RedPointTipsData::HasRedPoint(first + tab));
}

void ShenHunChangeData::ClickTag(const Ref<Node>& tab)
{
    showShop(mTagBtnList.indexOf(tab->component<Sprite>()));
}

void ShenHunChangeData::showShop(int32_t tab)
{
    tab_ = tab;
    markTabs(mTagBtnList, tab);
    if (const auto shop = JsonDB::shopDBDict.get(firstShop + tab)) {
        mMaterialName->setText(itemName(shop->_moneyid));
        showMoneyPicture(mMaterialIcon, shop->_moneyid);
    }
    // The number shown belongs to the previous shop, so it is blanked until showMoney() gets the
    // new one.
    mMoneyLab->setText("");
    refresh();
    mItemScrollView->resetPosition();
    // The tab is captured by value, so the request does not depend on this call's variables or on
    // a later change of tab_.
    requestEachDay(this, [tab] { godSouls::send(400, {firstShop + tab}); });
}

void ShenHunChangeData::showMoney(const Ref<godhoodsystem::panelInfo_duihun>& state)
{
    // Kept for buy(), which caps the amount with it.
    room_ = state->nBagNum;
    mMoneyLab->setText(std::to_string(state->moneynum));
}

void ShenHunChangeData::showCounts(const Ref<shopsystem::shopitem>& counts)
{
    // Entries are overwritten one by one, so counts of goods that the message does not name are
    // kept, including those of other tabs.
    for (const auto& goods : counts->listInfo)
        counts_[goods->itemkey] = {goods->countleft, goods->countright};
    refresh();
}

void ShenHunChangeData::refresh()
{
    const List<Ref<shop_itemDB>> sold;
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_shopid == firstShop + tab_)
            sold.add(goods);
    showRows(mItemGrid, mItemBlueprint, sold,
             [this](ShenHunChangeItemData& row, const Ref<shop_itemDB>& goods) {
                 // The key is the id of the goods in the shop, not of the item, so one item sold
                 // in two shops has two counts.
                 const auto [left, most] = counts_[goods->_id];
                 // Set at each redraw, before the row can be tapped, because ShowTips() does
                 // nothing but call it.
                 row.buy = {this, &ShenHunChangeData::buy};
                 row.show(goods, left, most);
             });
}

// Opens the usual dialog for purchases. It offers as many as the bag has room for, or fewer if
// fewer are left.
void ShenHunChangeData::buy(const Ref<shop_itemDB>& goods)
{
    const auto [left, most] = counts_[goods->_id];
    if (most > 0 && left < 1)
        return Global::Alert("M_D_H_I_L_10796", true);
    // Counts of 0 and 0 mean no limit, so only the room matters. With room for 20, these goods are
    // offered 20 times; with 3 of 5 left, the offer is 3. Goods with a limit and none left have
    // already been refused above.
    const int32_t offered = most == 0 && left == 0 ? room_ : std::min(room_, left);
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM,
                         fmt::format("{}_{}_{}_{}", goods->_itemid, goods->_shopid, offered, room_),
                         true);
}

void ShenHunChangeData::ClickGetBtn()
{
    constexpr int32_t forTheOthers = 1024;
    // The first tab leads to the tower, and all others share one other destination.
    SystemOpenUtil::OpenPanel(tab_ == 0 ? FunctionId::tower : forTheOthers);
}
