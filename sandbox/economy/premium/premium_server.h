#pragma once

#include "messages/GMFirstRecharge.h"
#include "messages/GMRecharge.h"
#include "messages/GMShop.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Sells goods, packs of diamonds, and the offers of the first recharge for tokens. A player may
// spend only a limited number of tokens a day.
class PremiumServer : public ServerPart {
public:
    struct Spending {
        int32_t today = 0;                 // tokens spent today
        std::map<int32_t, int32_t> goods;  // how many were bought, by item
        std::map<int32_t, int32_t> packs;  // how many were bought today, by pack
        std::set<int32_t> offers;
    };

    void onOpen() override;

    int32_t quota(const Role& role) const;  // in tokens a day; privileges raise it
    static int32_t spent(const Role& role) { return role.state<Spending>().today; }

private:
    bool spend(Session& session, int64_t tokens) const;

    void listGoods(Session& session);
    void sellGoods(Session& session, const GMShop::C_S_BuyItem& order);
    void sellOfMall(Session& session, const GMShop::C_S_BuyItem& order);
    void listPacks(Session& session, const GMRecharge::C_S_OpenGMRechargePanel& page);
    void sellPack(Session& session, const GMRecharge::C_S_BuyRecharge& order);
    void listOffers(Session& session);
    void sellOffer(Session& session, const GMFirstRecharge::C_S_BuyRecharge& order);
};

}
