#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Lists the grades of the recharge window, and gives the diamonds of those that are paid.
class RechargeServer : public ServerPart {
public:
    struct Purchases {
        std::set<int32_t> grades;  // grades bought before; the first purchase of each brings more
    };

    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;
    static int32_t diamondsOf(int32_t grade);  // 0 if the grade sells other goods

private:
    void list(Session& session);
};

}
