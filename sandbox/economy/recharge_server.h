#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The grades of the recharge window, which give diamonds.
class RechargeServer : public ServerPart {
public:
    struct Purchases {
        std::set<int32_t> grades;  // each gives more the first time
    };

    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;
    static int32_t diamondsOf(int32_t grade);  // that are bought with it; 0 for other goods

private:
    void list(Session& session);
};

}
