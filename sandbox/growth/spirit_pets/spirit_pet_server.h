#pragma once

#include "sandbox/server/server_part.h"

namespace spiritPet {
struct C_S_ReqActivateSpiritPet;
struct C_S_ReqChangeSpiritPetAppearance;
struct SpiritPetInfo;
}

namespace sandbox {

// The spirit pets of a role. They are rings of light that its pet can wear.
struct SpiritPets {
    std::map<int32_t, int64_t> ends;  // when each one ends, in seconds since 1970; 0 for never
    int32_t worn = 0;
};

// Activates spirit pets, shows them to all, and takes back those whose time is over.
class SpiritPetServer : public ServerPart {
public:
    void onOpen() override;
    void onTick(double seconds) override;

    static bool hasWork(const Role& role);  // whether the player can activate one

private:
    void list(Session& session);
    void activate(Session& session, const spiritPet::C_S_ReqActivateSpiritPet& request);
    void changeLook(Session& session, const spiritPet::C_S_ReqChangeSpiritPetAppearance& request);
    void takeBack(Session& session, int32_t pet);
    void wear(Session& session, int32_t pet);  // 0 takes it off
    void tell(Session& session, int32_t talk, const List<int32_t>& pets);
    void tellPower(Session& session);
};

}
