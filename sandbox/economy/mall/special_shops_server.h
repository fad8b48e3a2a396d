#pragma once

#include "sandbox/server/server_part.h"

namespace GMShop {
struct C_S_BuyItem;
}
namespace NewGMShop {
struct C_S_ReqBuy;
}
namespace SupporResPavilion {
struct C_S_BuyItem;
}

namespace sandbox {

// Sells what has a request of its own: for tokens, in the premium shops, and in the pavilion.
class SpecialShopsServer : public ServerPart {
public:
    struct Purchases {
        std::map<int32_t, int32_t> inPavilion;  // so many of each row
    };

    void onOpen() override;

private:
    void sellForTokens(Session& session, const GMShop::C_S_BuyItem& order);
    void sellPremium(Session& session, const NewGMShop::C_S_ReqBuy& order);
    void sellInPavilion(Session& session, const SupporResPavilion::C_S_BuyItem& order);
    bool sell(Session& session, int32_t money, int64_t price, int32_t item, int64_t count);
};

}
