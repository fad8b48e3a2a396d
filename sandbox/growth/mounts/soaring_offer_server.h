#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Sells what lets a mount soar, a few times to each role.
class SoaringOfferServer : public ServerPart {
public:
    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void show(Session& session);
    void claim(Session& session);
};

}
