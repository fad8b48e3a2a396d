#pragma once

#include "messages/shopsystem.h"
#include "sandbox/server/server_part.h"

struct shop_itemDB;
struct shopDB;

namespace sandbox {

// Sells the goods of shop_itemDB, in shops and at the stalls of NPCs.
class ShopServer : public ServerPart {
public:
    struct Discount {
        // The price to pay in shops of _type 1, in ten-thousandths of the full one; 0 for no
        // discount.
        int32_t rate = 0;
    };
    struct Purchases {
        std::map<int32_t, int32_t> bought;  // how many limited goods were bought today, by their id
        int32_t leftOf(const shop_itemDB& goods) const;
    };

    void onOpen() override;
    // Shows all goods of the pedlar, in the window of a portable shop.
    void openStall(Session& session, uint32_t pedlar);

private:
    void list(Session& session, const shopsystem::C2S_ReqBuyItem& request);
    void refresh(Session& session, const shopsystem::C2S_ReqBuyItem& request);
    void takeOrder(Session& session, const shopsystem::C2S_ReqBuyItem& order);
    void listStall(Session& session, int32_t shop, int32_t flags);
    void tellStall(Session& session, uint32_t seller, const Text& kind, int32_t shop) const;
    void buyFrom(Session& session, uint32_t buyer, int32_t position, int32_t type);
    void repair(Session& session, uint32_t smith, int32_t position, int32_t type, int32_t flags);
    void sellAtStall(Session& session, uint32_t seller, int32_t page, int32_t position,
                     int32_t goods, int32_t type, int32_t count);
    bool sell(Session& session, const shop_itemDB& goods, int64_t count);
};

}
