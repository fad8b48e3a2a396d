#pragma once

#include "messages/shopsystem.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Sells the offers of shop_itemDB.
class ShopServer : public ServerPart {
public:
    void onOpen() override;

private:
    void sell(Session& session, const shopsystem::C2S_ReqBuyItem& order);
};

}
