#pragma once

#include "messages/NewGMShop.h"
#include "sandbox/server/server_part.h"

struct NewGMShopItemCfgDB;

namespace sandbox {

// The premium level, which rises with what a player pays, and the shops that open with it.
class LevelShopServer : public ServerPart {
public:
    struct Standing {
        int32_t level = 1, experience = 0;
        std::map<int32_t, int32_t> bought;  // how many were bought today, by the id of the goods
    };

    void onOpen() override;
    void makeVeteran(Role& role) override { role.state<Standing>().level = 3; }
    void onPayment(Session& session, int32_t grade) override;

private:
    void listShops(Session& session);
    void listGoods(Session& session, const NewGMShop::C_S_ReqShopData& request);
    void sell(Session& session, const NewGMShop::C_S_ReqBuy& order);
    void sellAll(Session& session, const NewGMShop::C_S_OneKeyBuy& order);
    bool sell(Session& session, const NewGMShopItemCfgDB& goods, int32_t count);
};

}
