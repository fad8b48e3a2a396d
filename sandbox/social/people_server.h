#pragma once

#include "sandbox/server/server_part.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}

namespace sandbox {

// Everybody whom a player can name: those who are in the game, those who were, and a few stand-ins.
// These are always online, on no map, and say yes to everything.
class PeopleServer : public ServerPart {
public:
    enum StandIn : int64_t { Swordsman = 901, Mage, Archer, Dancer, Veteran, Novice };

    Turn turn() const override { return Turn::Character; }  // features count on these people
    void onOpen() override;
    void onLeave(Session& session) override;

    static bool isStandIn(int64_t role);
    static bool isInvented(int64_t role);  // a stand-in, or one who is only talked of
    const Role* find(int64_t role) const;
    std::vector<const Role*> online() const;
    std::vector<const Role*> all() const;
    bool isOnline(int64_t role) const;
    Session* sessionOf(int64_t role) const;        // on this server
    Session* sessionAnywhere(int64_t role) const;  // on whichever he plays
    static Ref<CommonSpace::PlayerFacadeInfo> facadeOf(const Role& role);
    void tell(int64_t role, const Bytes& messages) const;  // if he has a client here to hear them
    void tellAnywhere(int64_t role, const Bytes& messages) const;  // or on another server

private:
    static constexpr int64_t firstTraveller = 911, lastTraveller = 928;
    void addTravellers();
    Role dressed(const Role& person) const;  // in what suits his job and level
    void describe(Session& session, int64_t role);

    std::map<int64_t, Role>& absent() const { return atHome<PeopleServer>().absent_; }

    std::map<int64_t, Role> absent_;  // with the stand-ins
};

}
