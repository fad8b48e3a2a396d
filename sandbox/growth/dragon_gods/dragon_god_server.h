#pragma once

#include "sandbox/server/server_part.h"

namespace DragonGod {
struct C_S_ActDragonGod;
struct C_S_DragonGodDressModel;
struct C_S_DragonGodUpStar;
}

namespace sandbox {

// The dragon gods of a role.
struct DragonGods {
    struct Growth {
        std::map<int32_t, int32_t> stars;  // by part
        bool isAwake = false;
    };
    std::map<int32_t, Growth> byGod;
    int32_t worn = 0;  // the god whose look the player shows; 0 for none
};

// Lets players light and raise the parts of dragon gods, awaken them, and wear their looks.
class DragonGodServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool canRaise(const Role& role);   // whether a lit part can gain a star
    static bool canAwaken(const Role& role);  // whether a god can be awakened, or a part be lit
    // Returns what the awakened gods add to worn equipment, in hundredths of a percent.
    static int32_t shareOfEquipment(const Role& role);

private:
    void list(Session& session);
    void raise(Session& session, const DragonGod::C_S_DragonGodUpStar& wish);
    void awaken(Session& session, const DragonGod::C_S_ActDragonGod& wish);
    void changeLook(Session& session, const DragonGod::C_S_DragonGodDressModel& wish);
    void tellPower(Session& session);
};

}
