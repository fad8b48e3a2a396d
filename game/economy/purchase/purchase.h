#pragma once

#include "engine/names.h"

namespace LogicLibrary {
struct BuySellItemData;
}
struct NewGMShopItemCfgDB;
struct shop_itemDB;

// The buy panel's requests, one for each kind of goods. The server decides; what the client can see
// already, such as an empty purse, it tells at once.
namespace Purchase {

void inShop(const shop_itemDB& goods, int32_t count, int64_t total);
void godSoul(int32_t goodsId, int32_t count, int32_t roomInBag);
void inPremiumShop(const NewGMShopItemCfgDB& goods, int32_t count, int32_t premiumLevel);
void ofActivity(int32_t goodsId, int32_t count);
void forPoints(int32_t goodsId, int32_t count);
void ofRecord(const LogicLibrary::BuySellItemData& goods, int32_t count);
void inPavilion(int32_t goodsId, int32_t count);

// Why it can't be, and the way out.
void offerRecharge(const char* reasonKey);
void tellOfQuota(int32_t pageWithRaise);  // of tokens; 0: nothing raises it any more

}
