#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The body of a role. These values follow from its level alone; Strength adds what fight power and
// bonuses give.
struct Character {
    static int64_t experienceToLeave(int32_t level) { return int64_t(100) * level * level; }
    static int64_t fullHealth(int32_t level) { return 900 + 100 * level; }
    static int64_t fullMana(int32_t level) { return 180 + 20 * level; }
    static int32_t attack(int32_t level) { return 40 + 10 * level; }
    static int32_t defence(int32_t level) { return 5 * level; }

    int64_t experience = 0;  // since the last new level
    int64_t wounds = 0;      // the health that the role has lost
    int32_t vipLevel = 0;
};

// The fight power that features add to that of the body and its equipment. A feature writes its own
// entry, and then calls CharacterServer::tellAttributes.
struct FeaturePowers {
    int64_t sum() const;

    std::map<Text, int64_t> byFeature;
};

// Tells a client about its own character, and gives the character experience and levels.
class CharacterServer : public ServerPart {
public:
    static constexpr int32_t veteranLevel = 300, highestLevel = 999;

    Turn turn() const override { return Turn::Character; }
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    void gainExperience(Session& session, int64_t amount);
    void setLevel(Session& session, int32_t level);
    void tellAttributes(Session& session);
    // Counts the body, the equipment, the gems and all features.
    static int64_t fightPower(const Role& role);

private:
    void tellExperience(Session& session, int64_t gain);
};

}
