#pragma once

#include "sandbox/server/server_part.h"

namespace GameActivity {
struct Msg_C2S_Activity_Fashion_Buy_Item;
struct NotifyPanelInfo;
}

namespace sandbox {

// Sells a few fashions for diamonds, each of them so many times to a player.
class FashionSaleServer : public ServerPart {
public:
    struct Bought {
        std::map<int32_t, int32_t> times;  // by the goods' id
    };

    void onOpen() override;
    static Ref<GameActivity::NotifyPanelInfo> goodsFor(const Role& role);

private:
    void sell(Session& session, const GameActivity::Msg_C2S_Activity_Fashion_Buy_Item& order);
};

}
