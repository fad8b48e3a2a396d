#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity {
struct Msg_C2S_Activity_Fashion_Buy_Item;
struct NotifyPanelInfo;
}

namespace sandbox {

// Sells a few pieces of fashion for diamonds, a limited number of each to a player.
class FashionSaleServer : public ServerPart {
public:
    struct Bought {
        std::map<int32_t, int32_t> times;  // how many were bought, by the id of the goods
    };

    void onOpen() override;
    static Ref<GameActivity::NotifyPanelInfo> goodsFor(const Role& role);

private:
    void sell(Session& session, const GameActivity::Msg_C2S_Activity_Fashion_Buy_Item& order);
};

}
