/*
 * Opens the cell of a single premium good, 101, filled from its table row and with 2 left to buy.
 */
#include "sandbox/economy/level_shop/level_shop_samples.h"

#include "config/json_db.h"
#include "economy/level_shop/new_gm_shop_panel_data.h"
#include "sandbox/samples/windows.h"

void LevelShopSamples::levelgoods()
{
    constexpr int32_t goods = 101, left = 2;
    WindowSamples::enterAs(80);
    open<NewGMShopItemData>("levelgoods")
        ->InitData(JsonDB::Get_NewGMShopItemCfgDB(goods), {{goods, left}});
}
