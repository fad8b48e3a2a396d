#pragma once

#include "sandbox/server/server_part.h"

namespace Slave {
struct C_S_Fetter_Upgrade;
struct C_S_Get_Fetter_Race_Data;
struct FetterStarNode;
}
namespace SlaveSoulSkill {
struct C_S_SoulSkillUpLevel;
}
struct pet_fetterDB;

namespace sandbox {

// What a role's pets give together: fetters among pets of one race, and skills for the player.
struct PetBonds {
    std::map<std::pair<int32_t, int32_t>, int32_t> fetters;  // levels, by race and star
    std::map<int32_t, int32_t> skills;                       // levels, by skill
};

class PetBondsServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    static bool canRaiseFetter(const Role& role);
    static bool canRaiseSkill(const Role& role);

private:
    void showFetters(Session& session, const Slave::C_S_Get_Fetter_Race_Data& wish);
    void raiseFetter(Session& session, const Slave::C_S_Fetter_Upgrade& wish);
    void showSkills(Session& session);
    void raiseSkill(Session& session, const SlaveSoulSkill::C_S_SoulSkillUpLevel& wish);
    // Learns the skills for which the player has enough pets by now.
    void learnSkills(Session& session);
};

}
