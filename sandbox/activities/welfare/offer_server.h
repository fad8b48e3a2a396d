#pragma once

#include "sandbox/activities/window/activity_server.h"

#include <set>

namespace GameActivity {
struct C2S_BuyItem;
}
namespace GameActivity2 {
struct C_S_ClickButton;
}

namespace sandbox {

// Sells a suit of fashion for money, and gives a box for nothing.
class SuitOfferServer : public ServerPart {
public:
    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;
    static bool hasWork(const Role& role);

private:
    void show(Session& session);
    void claim(Session& session, const GameActivity2::C_S_ClickButton& click);
};

// The red packets of seven days. Each holds some diamonds if the player has spent something in the
// mall on its day. He claims them all after the last day.
class RedPacketServer : public ServerPart {
public:
    struct Packets {
        std::vector<int32_t> diamonds = {0};  // by day, up to today; -1 for a day without spending
        bool isOver = false;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void noteSpending(Session& session);  // after each purchase in the mall

private:
    void beginDay(Session& session);
    void show(Session& session);
    void claim(Session& session);
};

// Sells cheap goods, a limited number of each.
class RushServer : public ServerPart {
public:
    struct Purchases {
        std::map<int32_t, int32_t> counts;  // how many were bought, by the number of the goods
    };

    void onOpen() override;

private:
    static Activity::Page goodsFor(const Role& role);
    void sell(Session& session, const GameActivity::C2S_BuyItem& order);
};

// If the client leaves that to the server, welcomes each new character until he has taken his first
// gift. Every player also has an icon for an exclusive gift, until that comes by mail on the next
// day.
class GreetingServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;

private:
    void greet(Session& session);
    void giveFirstGift(Session& session);
    void sendExclusiveGift(Session& session);
    static void tellExclusiveGift(Session& session);
};

}
