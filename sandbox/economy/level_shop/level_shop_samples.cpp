#include "sandbox/economy/level_shop/level_shop_samples.h"

#include "config/json_db.h"
#include "economy/level_shop/new_gm_shop_panel_data.h"
#include "messages/NewGMShop.h"
#include "sandbox/samples/windows.h"
#include "tables/NewGMShopItemCfgDB.h"

static constexpr int32_t firstShop = 1;

void LevelShopSamples::newgmshoppanel()
{
    WindowSamples::enterAs(80);
    learnItems();
    openPanel("newgmshoppanel");
    const auto shops = make<NewGMShop::S_C_PanelLeftLabelData>();
    shops->nGMLevel = 2;
    shops->nGMLevelExp = 80;
    for (const int32_t id : JsonDB::NewGMShopCfgDBDict.keys()) {
        shops->data.add(make<NewGMShop::LeftLabelNode>());
        shops->data.back()->nShopId = id;
    }
    const auto goods = make<NewGMShop::S_C_ShopData>();
    goods->nShopId = firstShop;
    soon([=] {
        tellReply(1016, 1, shops);
        tellReply(1016, 2, goods);
    });
}

void LevelShopSamples::levelgoods()
{
    constexpr int32_t goods = 101, left = 2;
    WindowSamples::enterAs(80);
    open<NewGMShopItemData>("levelgoods")
        ->InitData(JsonDB::Get_NewGMShopItemCfgDB(goods), {{goods, left}});
}
