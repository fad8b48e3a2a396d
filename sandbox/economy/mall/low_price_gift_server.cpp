/*
 * Sells a bundle of eight things for one price in diamonds, once to each player. The mark in the
 * role's Gift state bars a second sale.
 */
#include "sandbox/economy/mall/low_price_gift_server.h"

#include "sandbox/items/belongings_server.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t price = 30, things[] = {1170, 5001, 5002, 5003, 4002, 8013, 1013, 19067};

void LowPriceGiftServer::onOpen()
{
    answer("LowPriceGift", 100, &LowPriceGiftServer::offer);
    answer("LowPriceGift", 101, &LowPriceGiftServer::sell);
}

void LowPriceGiftServer::offer(Session& session)
{
    constexpr uint32_t nobody = 0;
    constexpr int32_t giftWindow = 64, open = 0;
    // Price and things travel in one text, which begins with 30_1170_5001.
    session.reply(Id::cResNPCTalkWindow, nobody, giftWindow, open,
                  fmt::format("{}_{}", price, fmt::join(things, "_")));
}

void LowPriceGiftServer::sell(Session& session)
{
    bool& isSold = session.role->state<Gift>().isSold;
    if (isSold)
        return session.refuse("已经购买过了");
    if (!take(session, ItemType::diamonds, price))
        return session.refuse("钻石不足");
    // Set only after the payment, so that a player who lacked diamonds can try again.
    isSold = true;
    for (const int32_t thing : things)
        give(session, thing, 1);
}

}
