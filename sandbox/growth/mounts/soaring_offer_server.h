#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Sells each role a few packages of materials for its mount.
class SoaringOfferServer : public ServerPart {
public:
    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;

private:
    void show(Session& session);
    void claim(Session& session);
};

}
