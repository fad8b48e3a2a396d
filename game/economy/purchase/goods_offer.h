#pragma once

#include "engine/names.h"

struct shop_itemDB;

// What the buy panel sells. All features that open the panel with the event BUYSELLITEM have their
// goods brought into this form.
struct GoodsOffer {
    // Reads the parameter of the event, which is one of these. Returns none for anything else.
    //   "1170_1"                        item and shop, which may be followed by
    //   "1170_1_3"                        the purchases that are left,
    //   "1170_1_3_true"                   "true" for an exchange, or the room in the god-soul bag,
    //   "1170_12_3_0_1_5"                 1 for a premium shop, and the player's premium level; the
    //                                     second number is then the id of the goods
    //   GameActivity::NotifyGoodCount   goods of an activity
    //   ValueMap                        goods that are bought with points: the same record as
    //                                   "info" or "notifyGoodCount", and the points that the
    //                                   player has as "personScore"
    //   LogicLibrary::BuySellItemData   goods of the token shop or the god powers' shop
    //   SupportResourceGeItemData       a row of the resource-support pavilion
    static std::optional<GoodsOffer> read(const Value& param);

    // Returns what the player pays for one piece, with the discount of his privilege card.
    static int32_t priceOf(const shop_itemDB& goods);
    // Returns the part of the price that he pays, in ten-thousandths, or 0 without a discount.
    static int32_t discountIn(int32_t shop);
    static int32_t discounted(int32_t price, int32_t rate);

    bool isAffordable() const { return payable > 0; }
    int32_t most() const;  // the highest number that can be chosen, at least 1
    int64_t total(int32_t count) const { return int64_t(price) * count; }

    int32_t typeId = 0;      // the type of the item
    int32_t moneyId = 0;     // the item that is the money; 0 if nobody sells the goods
    int32_t price = 0;       // what the player pays for one piece
    int32_t payable = 0;     // how many pieces he has the money for
    int32_t mostAtOnce = 0;  // 0 for any number
    int32_t left = -1;       // purchases left; 0 for any number, -1 to show how many he has
    bool isSoldOut = false;
    int32_t first = 1;                  // the number that is chosen at first
    const char* buttonKey = "Buy_tip";  // the text of the button, with the total price as {0}
    bool staysOpen = false;             // the panel stays open after a purchase
    // Asks the server, or tells the player why he can't buy.
    std::function<void(int32_t count)> buy;
};
