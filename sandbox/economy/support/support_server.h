#pragma once

#include "messages/InfiniteResourse.h"
#include "messages/SupporResPavilion.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// The infinite gifts, activated one after the other, and the pavilion that opens with their stars.
class SupportServer : public ServerPart {
public:
    struct Support {
        std::set<int32_t> active, claimed;  // gifts; claimed today
        std::map<int32_t, int32_t> bought;  // in the pavilion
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
