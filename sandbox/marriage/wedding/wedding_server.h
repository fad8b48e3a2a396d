#pragma once

#include "sandbox/server/server_part.h"

namespace MarrySystem {
struct C_S_BookWedding;
struct C_S_ClickBook;
}

namespace sandbox {

struct Wedding {
    int64_t begins;  // in seconds since 1970
    int32_t kind;    // a row of wedding_bookDB
    Role husband, wife;
    int64_t payer;
};

// Books weddings, and invites all players shortly before one begins. The party itself belongs to
// WeddingPartyServer, and always takes place on the home server.
class WeddingServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void hurry();  // lets the next booked wedding begin at once
    // Cancels the player's booked wedding. Its price comes back after a while.
    void cancel(Session& session);

private:
    static constexpr int32_t marriageWindow = 102;

    struct Refund {
        int64_t role;
        int32_t money, amount;
        double secondsLeft;
    };

    void tellRefund(Session& session);
    void listTimes(Session& session, const MarrySystem::C_S_BookWedding& day);
    void book(Session& session, const MarrySystem::C_S_ClickBook& wish);
    void tellCard(Session& session);

    std::vector<int64_t> timesOf(const Text& date) const;
    const Wedding* at(int64_t time) const;
    const Wedding* next() const;
    void invite(Session& session);

    std::vector<Wedding>& booked() const { return atHome<WeddingServer>().booked_; }
    std::vector<Refund>& refunds() const { return atHome<WeddingServer>().refunds_; }

    // The part at home keeps these for all servers.
    std::vector<Wedding> booked_;  // the next one first
    std::vector<Refund> refunds_;
    int64_t invited_ = 0;  // when the wedding begins to which all are invited now, or 0
};

}
