#pragma once

#include "sandbox/bosses/lairs.h"
#include "sandbox/server/server_part.h"

namespace MountBoss {
struct Msg_C2S_Get_Base_Info;
}
namespace SupremeBoss {
struct c_s_supremeBoss_relive;
}
namespace WorldBoss {
struct sWorldBossInfo;
}

namespace sandbox {

// Leads players to the field bosses, and tells them which bosses are there and when the others come
// back. A kill costs strength with some kinds of bosses.
class BossServer : public ServerPart {
public:
    struct Hunter {
        static constexpr int32_t mostStrength = 5;
        // The strength that he has lost today, by the bosses' followType.
        std::map<int32_t, int32_t> fatigue;
        Text map;              // the map about whose bosses he was told, or soon will be
        double untilTold = 0;  // in seconds
    };

    // This part hears of a kill after DropServer, so that the last strength still brings drops.
    Turn turn() const override { return Turn::Map; }
    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    void tellMap(Session& session);  // tells him about the bosses on his map
    // Returns how often each of the monster's drops is drawn for him. It is 0 if he has no strength
    // or energy left.
    static int32_t timesToDrop(const Session& session, const Thing& monster);

private:
    void tellAll(Session& session, const Request& request);
    void tellMirage(Session& session, const MountBoss::Msg_C2S_Get_Base_Info& wish);
    void enter(Session& session, const Request& request);
    bool admits(Session& session, const Lair& lair) const;
    bool paysFee(Session& session, const Lair& lair);
    void releaseHunters(const Lair& lair);
    void revive(Session& session, const SupremeBoss::c_s_supremeBoss_relive& wish);
    void tellFallen(Session& session);
    void rest(Session& session, int32_t position, int32_t type, int32_t count);

    Ref<WorldBoss::sWorldBossInfo> stateOf(const Lair& lair) const;
    void tellChange(const Lair& lair);
    static int32_t strengthLeft(const BossKind& kind, const Session& session);
    // Returns his strength as "3/5", or as "3;5" for the mount bosses.
    static Text strengthFor(const BossKind& kind, const Session& session);
    void tellStrength(const BossKind& kind, Session& session);

    // The roles that have paid for a boss who hasn't fallen since, by his monster.
    std::map<int32_t, std::set<int64_t>> paid_;
    std::set<int32_t> fallen_;  // the monsters of the bosses that are away now
    double sinceLook_ = 0;      // in seconds
};

}
