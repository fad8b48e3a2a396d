#pragma once

#include "sandbox/server/server_part.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}

namespace sandbox {

// Everybody whom a player can name: those who are in the game, those who were, and invented
// players. Six of these are stand-ins, who are always online, on no map, and say yes to everything.
class PeopleServer : public ServerPart {
public:
    enum StandIn : int64_t { Swordsman = 901, Mage, Archer, Dancer, Veteran, Novice };

    // Features already use these people in their onOpen.
    Turn turn() const override { return Turn::Character; }
    void onOpen() override;
    void onLeave(Session& session) override;

    static bool isStandIn(int64_t role);
    static bool isInvented(int64_t role);  // a stand-in, or an invented player who is never online
    const Role* find(int64_t role) const;
    std::vector<const Role*> online() const;
    std::vector<const Role*> all() const;
    bool isOnline(int64_t role) const;
    Session* sessionOf(int64_t role) const;        // none if he isn't on this server
    Session* sessionAnywhere(int64_t role) const;  // on any server of the world
    static Ref<CommonSpace::PlayerFacadeInfo> facadeOf(const Role& role);
    void tell(int64_t role, const Bytes& messages) const;  // reaches him only on this server
    void tellAnywhere(int64_t role, const Bytes& messages) const;  // reaches him on any server

private:
    static constexpr int64_t firstTraveller = 911, lastTraveller = 928;
    void addTravellers();
    // Returns a role that wears the pieces for this person's job and level.
    Role dressed(const Role& person) const;
    void describe(Session& session, int64_t role);

    std::map<int64_t, Role>& absent() const { return atHome<PeopleServer>().absent_; }

    std::map<int64_t, Role> absent_;  // everybody who isn't in the game, and the stand-ins
};

}
