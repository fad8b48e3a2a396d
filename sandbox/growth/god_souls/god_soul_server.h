#pragma once

#include "sandbox/server/server_part.h"

namespace godhoodsystem {
struct posInfo;
}

namespace sandbox {

// The souls of a role, by area and position.
struct GodSouls {
    struct Soul {
        int32_t item = 0, level = 1, experience = 0;
    };
    using Place = std::pair<int32_t, int32_t>;

    std::map<Place, Soul> all;
    // How many goods of the exchange were bought today, by their id.
    std::map<int32_t, int32_t> bought;
};

// Lets players hunt souls, wear them, and have them devour one another.
class GodSoulServer : public ServerPart {
public:
    void onOpen() override;

    static bool hasWork(const Role& role);  // whether the player has the crystals to hunt
    static bool canWearBetter(const Role& role);

private:
    void openGround(Session& session);
    void openHouse(Session& session);
    void huntForDiamonds(Session& session);
    void huntForCrystal(Session& session);
    void huntTen(Session& session);
    void pickUp(Session& session, const Text& position);
    void pickUpAll(Session& session);
    void devour(Session& session, const Text& places);
    void devourAll(Session& session, const Text& area);
    void wear(Session& session, const Text& place);
    void takeOff(Session& session, const Text& slot);
    void move(Session& session, const Text& place);
    void openShop(Session& session, const Text& shop);
    void buy(Session& session, const Text& order);

    void hunt(Session& session, int32_t times);
    bool shift(Session& session, GodSouls::Place from, GodSouls::Place to);
    bool carry(Session& session, GodSouls::Place from, std::set<GodSouls::Place>& changed);
    bool feed(Session& session, GodSouls::Place eaten, GodSouls::Place eater);
    void tell(Session& session, const std::set<GodSouls::Place>& changed);
    int64_t tellPower(Session& session);
};

}
