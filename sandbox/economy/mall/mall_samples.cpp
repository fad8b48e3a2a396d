/*
 * Opens cells and windows of the shops by themselves, filled with made-up offers. Goods 102 serve
 * the cells of the mall, and the list from sampleGoods() serves the portable shop, both as a whole
 * window and as a single cell.
 */
#include "sandbox/economy/mall/mall_samples.h"

#include "config/json_db.h"
#include "economy/mall/mall_goods.h"
#include "economy/mall/portable_shop_data.h"
#include "economy/mall/small_shops.h"
#include "messages/shopsystem.h"
#include "protocol/records/social.h"
#include "sandbox/samples/windows.h"
#include "tables/shop_itemDB.h"
#include "ui/panels/ui_manager.h"

namespace {

constexpr int32_t limitedGoods = 102;

Ref<shopsystem::itemInfo> offerOf(int32_t goods)
{
    const auto offer = make<shopsystem::itemInfo>();
    offer->itemkey = goods;
    offer->countright = JsonDB::Get_shop_itemDB(goods)->_buytimes;
    // Half of the limit is left, rounded down, so a limit of 5 shows 2.
    offer->countleft = offer->countright / 2;
    return offer;
}

template<class Cell>
void showCell(const Text& name)
{
    WindowSamples::enterAs(80);
    Sample::open<Cell>(name)->SetJsonData(offerOf(limitedGoods));
}

}

void MallSamples::mallitem()
{
    showCell<MallPanelItemData>("mallitem");
}

void MallSamples::mallexchangeitem()
{
    showCell<MallDuiHuanItemData>("mallexchangeitem");
}

void MallSamples::shopitem()
{
    WindowSamples::enterAs(80);
    // This cell takes the table row itself, so it needs no offer with counts.
    open<ShopItemData>("shopitem")->InitGood(JsonDB::Get_shop_itemDB(limitedGoods));
}

static List<Ref<InterMsg::InterGoods>> sampleGoods()
{
    const List<Ref<InterMsg::InterGoods>> goods;
    for (const auto& [type, price] : {std::pair(2001, 100), {19067, 80}, {2002, 300}}) {
        goods.add(make<InterMsg::InterGoods>());
        goods.back()->type_id = type;
        goods.back()->price = price;
        goods.back()->number = 99;
    }
    return goods;
}

void MallSamples::portableshop()
{
    WindowSamples::enterAs(80);
    // The whole window is opened by name and gets its goods through the map, while the samples of
    // cells fill the cell directly.
    UIManager::Open("portableshop", ValueMap{{"srcid", 7}, {"page", 20}, {"data", sampleGoods()}});
}

void MallSamples::portableshopitem()
{
    WindowSamples::enterAs(80);
    // Shows the first good of the list, type 2001 at a price of 100.
    open<PortableShopItem>("portableshopitem")->Init(sampleGoods()[0]);
}
