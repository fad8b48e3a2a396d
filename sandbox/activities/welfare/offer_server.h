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

// A fashion suit for money, with a box for nothing.
class SuitOfferServer : public ServerPart {
public:
    void onOpen() override;
    void onPayment(Session& session, int32_t grade) override;
    static bool hasWork(const Role& role);

private:
    void show(Session& session);
    void claim(Session& session, const GameActivity2::C_S_ClickButton& click);
};

// Gathers diamonds on each of seven days on which he spends in the mall, and then gives them.
class RedPacketServer : public ServerPart {
public:
    struct Packets {
        std::vector<int32_t> diamonds = {0};  // by day, up to today; -1 for one that he missed
        bool isOver = false;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void noteSpending(Session& session);  // in the mall

private:
    void beginDay(Session& session);
    void show(Session& session);
    void claim(Session& session);
};

// The rush for cheap goods.
class RushServer : public ServerPart {
public:
    struct Purchases {
        std::map<int32_t, int32_t> counts;  // by goods
    };

    void onOpen() override;

private:
    static Activity::Page goodsFor(const Role& role);
    void sell(Session& session, const GameActivity::C2S_BuyItem& order);
};

// Welcomes each new character until he has his first gift, where the client leaves that to the
// server. Everybody has the icon of the exclusive gift, until its mail comes the next day.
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
