#pragma once

#include "sandbox/server/server_part.h"

namespace GodSkill {
struct C2S_GodSkill_Appearance_Upgrade;
struct C2S_GodSkill_Appearance_Wear;
struct Msg_C2S_God_Notify_Break;
struct Msg_C2S_God_Notify_LearnPassivekill;
struct Msg_C2S_God_Notify_practice;
}

namespace sandbox {

// The god skills of a role.
struct GodSkillState {
    struct Growth {
        int32_t level = 0, experience = 0;
        bool hasBroken = false;  // whether the role has broken through the wall at this level
    };
    std::map<int32_t, Growth> skills;
    std::map<int32_t, int32_t> looks;  // the stage of each look
    int32_t worn = 1;
    std::set<int32_t> steps;  // the finished steps towards the god skills
};

// Lets players practise god skills, change their looks, and go the steps that lead to them.
class GodSkillServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void list(Session& session);
    static int32_t practisedLevels(const Role& role);  // the levels of all holes together
    // Returns what the holes add to the damage of the god skill, in hundredths of a percent.
    static int32_t damageByPractice(const Role& role);

private:
    void showTaskBar(Session& session);
    void practise(Session& session, const GodSkill::Msg_C2S_God_Notify_practice& wish);
    void learn(Session& session, const GodSkill::Msg_C2S_God_Notify_LearnPassivekill& wish);
    void breakThrough(Session& session, const GodSkill::Msg_C2S_God_Notify_Break& wish);
    void raiseLook(Session& session, const GodSkill::C2S_GodSkill_Appearance_Upgrade& wish);
    void wear(Session& session, const GodSkill::C2S_GodSkill_Appearance_Wear& wish);
    void tellSteps(Session& session);
    void enterStep(Session& session, const Text& step);

    void tell(Session& session, int32_t skill);
    void tellLook(Session& session);
    void tellPower(Session& session);
};

}
