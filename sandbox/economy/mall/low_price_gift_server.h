#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Sells each player one gift at a low price.
class LowPriceGiftServer : public ServerPart {
public:
    struct Gift {
        bool isSold = false;
    };

    void onOpen() override;

private:
    void offer(Session& session);
    void sell(Session& session);
};

}
