#pragma once

#include "engine/names.h"

namespace LogicLibrary {
struct BuySellItemData;
}
struct NewGMShopItemCfgDB;
struct shop_itemDB;

// The purchases of the buy panel, with a function for each kind of goods. They ask the server. What
// the client knows already, such as that the player has too little money, it says at once.
namespace Purchase {

void inShop(const shop_itemDB& goods, int32_t count, int64_t total);
void godSoul(int32_t goodsId, int32_t count, int32_t roomInBag);
void inPremiumShop(const NewGMShopItemCfgDB& goods, int32_t count, int32_t premiumLevel);
void ofActivity(int32_t goodsId, int32_t count);
void forPoints(int32_t goodsId, int32_t count);
void ofRecord(const LogicLibrary::BuySellItemData& goods, int32_t count);
void inPavilion(int32_t goodsId, int32_t count);

// These tell the player why he can't buy, and offer to lead him to where he can change that.
void offerRecharge(const char* reasonKey);
// Takes the function whose page sells a higher quota of tokens, or 0 if there is none any more.
void tellOfQuota(int32_t pageWithRaise);

}
