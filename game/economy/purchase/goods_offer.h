#pragma once

#include "engine/names.h"

struct shop_itemDB;

// What the buy panel sells, in one form for all who open it with the event BUYSELLITEM.
struct GoodsOffer {
    // From one of these; none from anything else.
    //   "1170_1"                        item and shop, which may be followed by
    //   "1170_1_3"                        the purchases left,
    //   "1170_1_3_true"                   the mark of an exchange, or the room in the god-soul bag,
    //   "1170_12_3_0_1_5"                 1 for a premium shop, whose goods id takes the shop's
    //                                     place, and the player's premium level
    //   GameActivity::NotifyGoodCount   goods of an activity; for points in a map, as "info" or
    //                                   "notifyGoodCount" with the "personScore"
    //   LogicLibrary::BuySellItemData
    //   SupportResourceGeItemData       a row of the resource-support pavilion
    static std::optional<GoodsOffer> read(const Value& param);

    // What the player pays for one, with his discount card.
    static int32_t priceOf(const shop_itemDB& goods);
    static int32_t discountIn(int32_t shop);  // in ten-thousandths of the price; 0 for none
    static int32_t discounted(int32_t price, int32_t rate);

    bool isAffordable() const { return payable > 0; }
    int32_t most() const;  // that may be chosen: 1 at least
    int64_t total(int32_t count) const { return int64_t(price) * count; }

    int32_t typeId = 0;      // of the item
    int32_t moneyId = 0;     // as an item; 0 where nobody sells it
    int32_t price = 0;       // of one, as the player pays it
    int32_t payable = 0;     // so many he has the money for
    int32_t mostAtOnce = 0;  // 0 for any number
    int32_t left = -1;       // purchases; 0 for any number, -1 to show how many he has
    bool isSoldOut = false;
    int32_t first = 1;                       // the count to begin with
    const char* buttonKey = "Buy_tip";       // its text, with the total as {0}
    bool staysOpen = false;                  // the panel, to buy again
    std::function<void(int32_t count)> buy;  // asks the server, or says why it can't be
};
