#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The VIP grade, which grows with what is paid, and the kinds of membership.
class VipServer : public ServerPart {
public:
    struct Vip {
        int32_t experience = 0;
        std::map<int32_t, int32_t> days;  // left, by kind of membership; -1 for good
    };

    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;

    void tell(Session& session);  // what a panel shows of all this

private:
    void gainExperience(Session& session, int32_t amount);
};

}
