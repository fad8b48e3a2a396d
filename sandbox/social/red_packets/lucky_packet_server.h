#pragma once

#include "messages/RedPacket.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps the red packets that players and the world have put up, and deals out their shares.
class LuckyPacketServer : public ServerPart {
public:
    enum Kind : int32_t { OfGuild = 1, OfWorld, OfActivity, OfSystem };
    // What a player has given and won by red packets.
    struct Luck {
        int32_t sent = 0, won = 0, best = 0;  // in diamonds
        int32_t worldShares = 0;  // the shares of the world's packets that he has taken today
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    // Puts up a packet of the sender, or of the world if there is none. Returns the packet's id.
    int32_t put(Kind kind, int32_t diamonds, int32_t shares, const Text& greeting = {},
                const Role* sender = nullptr);
    int32_t draw(int32_t packet, const Role& player);  // returns the diamonds that he wins, or 0
    // Counts the packets that have a share for him.
    int32_t countFor(const Role& role, Kind kind) const;

private:
    struct Share {
        int64_t role;
        int32_t diamonds;
    };
    struct Packet {
        int32_t id;
        Kind kind;
        int32_t diamonds, shares;  // what is left of them
        Text greeting, guild;
        int64_t sender;  // a role, or 0 for the world
        int32_t time;
        std::vector<Share> taken = {};

        int32_t wonBy(int64_t role) const;
    };

    void putOfToday();
    Packet* find(int32_t id);
    Ref<RedPacket::sRedPacketPlayerInfo> describe(int64_t role) const;
    bool sees(const Role& role, const Packet& packet) const;
    static int32_t worldSharesLeft(const Role& role);
    void announce(const Packet& packet, const Role& sender);
    void tellIcons(Session& session);
    void tellAll();

    void list(Session& session, const Text& kind);
    void tellExperts(Session& session);
    void add(Session& session, const RedPacket::Msg_C2S_RedPacket_Notify_Add& wish);
    void grab(Session& session, const RedPacket::Msg_C2S_RedPacket_Notify_Get& wish);
    void tellShares(Session& session, const RedPacket::Msg_C2S_RedPacket_Notify_History& wish);

    std::vector<Packet>& packets() const { return atHome<LuckyPacketServer>().packets_; }

    std::vector<Packet> packets_;         // only filled at home, for all servers
    int32_t lastId_ = 0, lastGift_ = -1;  // `lastGift_` is the day of the world's last packet.
};

}
