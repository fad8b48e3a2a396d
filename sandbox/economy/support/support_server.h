#pragma once

#include "messages/InfiniteResourse.h"
#include "messages/SupporResPavilion.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The infinite gifts, which a player activates one after the other. Each is a star, and the stars
// open the goods of the support pavilion.
class SupportServer : public ServerPart {
public:
    struct Support {
        // The gifts; `claimed` holds those whose award was claimed today.
        std::set<int32_t> active, claimed;
        // How many were bought in the pavilion, by the id of the goods.
        std::map<int32_t, int32_t> bought;
    };

    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void listGifts(Session& session);
    void claim(Session& session, const InfiniteResourse::ReceiveDailyReward& request);
    void activateFree(Session& session);
    void activate(Session& session, int32_t gift);
    void tellGift(Session& session, int32_t gift);
    void listGoods(Session& session);
    void sell(Session& session, const SupporResPavilion::C_S_BuyItem& order);
};

}
