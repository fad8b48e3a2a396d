#pragma once

#include "sandbox/server/server_part.h"

namespace genius {
struct C_S_Genius_Upgrade;
}

namespace sandbox {

// The levels of a role's innate skills. An unlocked skill that was never raised is at level 1.
struct InnateSkills {
    std::map<int32_t, int32_t> levels;
};

// Each floor of the tower unlocks an innate skill, which can then be raised.
class InnateSkillServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    static int32_t levelOf(const Role& role, int32_t skill);  // 0 while it is locked
    static bool hasWork(const Role& role);                    // whether the page needs a red point
    void tellPower(Session& session);

private:
    void list(Session& session);
    void raise(Session& session, const genius::C_S_Genius_Upgrade& request);
};

}
