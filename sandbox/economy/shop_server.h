#pragma once

#include "messages/shopsystem.h"
#include "sandbox/server/server_part.h"

struct shop_itemDB;
struct shopDB;

namespace sandbox {

// Sells the offers of shop_itemDB, also those of an NPC who has a stall.
class ShopServer : public ServerPart {
public:
    struct Discount {
        int32_t rate = 0;  // in ten-thousandths of the price, in some shops; 0 for none
    };
    struct Purchases {
        std::map<int32_t, int32_t> bought;  // of limited goods, by their id
        int32_t leftOf(const shop_itemDB& goods) const;
    };

    void onOpen() override;
    void openStall(Session& session, uint32_t pedlar);  // all that he has, to be looked through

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
